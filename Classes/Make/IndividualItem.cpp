#include "Classes/Make/IndividualItem.h"

#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kTabInset = 8;  // from the frame's left edge
constexpr TextStyle kIdleTabText{11, {150, 150, 150}};

// On a tab's frame, as parts of its size.
constexpr float kLeft = 0.06f;
constexpr float kRight = 0.94f;
constexpr float kWeaponSummaryHeight = 0.59f;
constexpr float kMaterialSummaryHeight = 0.77f;
constexpr float kDescriptionHeight = 0.52f;
constexpr float kMaterialRows = 8;  // the frame's height in rows
constexpr Vec kCommandPart{0.25f, 0.86f};
constexpr float kCommandTextHeight = 0.72f;
constexpr float kTribesHeadingHeight = 0.28f;
constexpr float kTribesHeight = 0.15f;
constexpr Vec kPricePart{0.27f, 0.13f};
constexpr Vec kTimePart{0.72f, 0.13f};

constexpr Vec kReasonPart{0.5f, 0.8f};  // on the button

// Writes "【heading】" with a wrapped text below it. `end`: the height of the next line, up to
// which the text has room.
void addParagraph(Node& frame, const char* headingKey, const std::string& text, float height,
                  float end)
{
    const Vec place = placeOn(frame, {kLeft, height});
    const ExLabel* const heading =
        addLabel(frame, "【" + generalText(headingKey) + "】", yellowText(11), place, pivot::kLeft);
    addLabel(frame, text, whiteText(11), place - Vec{0, heading->size().height / 2},
             pivot::kTopLeft)
        ->fitDimensions({(kRight - kLeft) * frame.size().width,
                         (height - end) * frame.size().height - heading->size().height});
}

std::string twoColumns(int number)
{
    return (number <= 9 ? " " : "") + std::to_string(number);
}

const char* reasonKey(MakeObstacle obstacle)
{
    return obstacle == MakeObstacle::Materials ? "ReasonMaterialEnough"
           : obstacle == MakeObstacle::Gold    ? "ReasonMoneyEnough"
                                               : "ReasonitemOver";
}

}  // namespace

void IndividualItem::init()
{
    if (!hasChoices()) return openScreen(place::kSelectMakeSlot);
    const _ItemData& product = _master.items.find(_recipe.productId);
    greet(product.name);
    addWayBack(place::kSelectItem);

    _menu = add(make<Menu>());
    createTabEfficient(product);
    createTabMaterial();
    if (_recipe.kind != _ItemData::Material) createTabProperty(product);
    switchTabImage(0);
    addCreateButton();
}

// --- The tabs

Node& IndividualItem::createTabMenu(const std::string& title)
{
    Sprite* const frame = add(createPicture("makePopFrame.png"));
    frame->setPosition(panelPlace(frame->size().height));

    const auto createFace = [&title](const TextStyle& style) {
        const Ref<Sprite> face = createPicture("clauseTab.png");
        addLabel(*face, title, style, middleOf(*face));
        return face;
    };
    const std::size_t index = _tabs.size();
    const auto push = [this, index] {
        playSound(sound::kPress);
        switchTabImage(index);
    };
    // The selected tab is the disabled one.
    const MenuItem::Look look{createFace(kIdleTabText), createFace(kIdleTabText),
                              createFace(whiteText(11))};
    look.normal->setColor(kIdleTabText.color);
    MenuItem* const button = _menu->add(make<MenuItem>(look, Call<>{this, push}));
    const auto [width, height] = button->size();
    const Vec topLeft = frame->position() + placeOn(*frame, {-0.5f, 0.5f});
    button->setPosition(topLeft +
                        Vec{kTabInset + width * (static_cast<float>(index) + 0.5f), height / 2});
    _tabs.push_back({button, frame});
    return *frame;
}

void IndividualItem::switchTabImage(std::size_t selected)
{
    for (std::size_t i = 0; i < _tabs.size(); ++i) {
        _tabs[i].button->setEnabled(i != selected);
        _tabs[i].frame->setVisible(i == selected);
    }
}

void IndividualItem::createTabEfficient(const _ItemData& product)
{
    const bool isMaterial = _recipe.kind == _ItemData::Material;
    Node& frame = createTabMenu(generalText(isMaterial ? "Explanation" : "Efficiency"));
    addItemSummary(frame, {product, productCountText(_recipe.productCount)},
                   isMaterial ? kMaterialSummaryHeight : kWeaponSummaryHeight);
    if (isMaterial) {
        addParagraph(frame, "ExplanationSentence", product.text, kDescriptionHeight, kPricePart.y);
    }
    createPopFooter(frame);
}

void IndividualItem::createTabMaterial()
{
    Node& frame = createTabMenu(generalText("Material"));
    float row = kMaterialRows;
    for (const _MaterialData& material : _recipe.materials) {
        const float height = --row / kMaterialRows;
        const auto [held, isMissing] = materialStock(_user, material);
        ExLabel* const name = addLabel(frame, _master.items.find(material.itemId).name,
                                       isMissing ? scarletText(11) : purpleText(11),
                                       placeOn(frame, {kLeft, height}), pivot::kLeft);
        const ExLabel* const count = addLabel(
            frame,
            twoColumns(held) + " / " + twoColumns(material.count) + "　" + generalText("NumUnit"),
            isMissing ? scarletText(11) : whiteText(11), placeOn(frame, {kRight, height}),
            pivot::kRight);
        LayoutUtility::fitWidth(*name, (kRight - kLeft) * frame.size().width - count->size().width);
    }
    createPopFooter(frame);
}

void IndividualItem::createTabProperty(const _ItemData& product)
{
    Node& frame = createTabMenu(generalText("Property"));
    const bool hasCommand = product.commandId >= 1;
    const _CommandData& command = _master.commands.find(static_cast<unsigned>(product.commandId));
    addCaptionedFigure(frame, generalText("CommandName"),
                       hasCommand ? command.name : generalText("None"),
                       placeOn(frame, kCommandPart));
    addParagraph(frame, "Explanation", hasCommand ? command.detail : generalText("None"),
                 kCommandTextHeight, kTribesHeadingHeight);
    addLabel(frame, generalText("TribeLimit") + "：", whiteText(11),
             placeOn(frame, {kLeft, kTribesHeadingHeight}), pivot::kLeft);
    createTribeLimit(frame, product, placeOn(frame, {kLeft, kTribesHeight}));
}

void IndividualItem::createPopFooter(Node& frame) const
{
    addCaptionedFigure(frame, generalText("CreationPrice"),
                       CPPMyStd::createNumberWithComma(_recipe.price), placeOn(frame, kPricePart));
    addCaptionedFigure(frame, generalText("CreationTime"), durationText(duration()),
                       placeOn(frame, kTimePart));
}

// --- The button

void IndividualItem::addCreateButton()
{
    const bool usesWeapons = !requiredWeapons(_user, _recipe).empty();
    _create = addButton(*_menu, {picture::kRow, generalText(usesWeapons ? "Next" : "Creation")},
                        panelButtonPlace(),
                        {this, [this, usesWeapons] { usesWeapons ? pushNext() : pushCreate(); }});

    const MakeObstacle obstacle = findObstacle(_user, _recipe);
    if (obstacle == MakeObstacle::None) return;
    _create->setEnabled(false);
    addLabel(*_create, generalText(reasonKey(obstacle)) + generalText("CanNotMake"), yellowText(11),
             placeOn(*_create, kReasonPart), pivot::kMiddle, 1);
}

void IndividualItem::pushCreate()
{
    if (!takesInput()) return;
    _create->setEnabled(false);
    startMaking({.skippable = true});
}

void IndividualItem::pushNext()
{
    playSound(sound::kCancel);
    openScreen(place::kSelectMaterialWeapon);
}
