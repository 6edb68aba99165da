#include "Classes/PictureBook/ItemPages.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::fitWidth;
using LayoutUtility::placeOn;

namespace {

constexpr Background kSmithyBackground{101, Background::Land, true};
constexpr TextStyle kTextStyle = whiteText(11);

// The list. Parts are of a button's size.
constexpr float kRowHeight = 74;
constexpr Vec kIconPart{0.2f, 0.5f};
constexpr Vec kNamePart{0.65f, 0.5f};
constexpr float kNameScale = 0.75f;
constexpr float kNameWidthPart = 0.75f;  // at which a name wraps, before it is scaled
constexpr float kNameHeightPart = 0.9f;  // at most

// A material's page. Parts are of the frame's size.
constexpr float kFrameDrop = 65;  // below the window's middle
constexpr Vec kMaterialIconPart{0.25f, 0.8f};
constexpr Vec kRarityPart{0.5f, 0.8f};
constexpr Vec kHeadingPart{0.5f, 0.25f};
constexpr float kHeadingLift = 75;
constexpr float kTextBottom = 10;

// The page of a piece of equipment. The middles of its boxes count down from its top.
constexpr float kPageHeight = 350;
constexpr float kValuesDepth = 70;
constexpr float kTribesDepth = 165;
constexpr float kCommandDepth = 225;
constexpr float kDescriptionDepth = 305;
constexpr Vec kValuesPart{0.5f, 1 / 1.5f};
constexpr float kValuesSpacing = 2;
constexpr Vec kTribesCaptionInset{35, 13};  // from the box's upper left corner to its middle
constexpr float kTribesLeft = 8;
constexpr TextStyle kTribeStyle{11, kBlack, kWhite};
constexpr Vec kCaptionInset{10, 13};  // from a box's upper left corner to its left end
constexpr float kBoxMargin = 10;
constexpr float kBodyTop = 22;  // below the box's top: the text under a caption
constexpr float kBodyBottom = 4;

std::string explanationHeading()
{
    return "【" + generalText("ExplanationSentence") + "】";
}

ExLabel* addCaption(Node& box, const std::string& text)
{
    return addLabel(box, text, kTextStyle, {kCaptionInset.x, box.size().height - kCaptionInset.y},
                    pivot::kLeft);
}

// Hangs a text from the box's caption, and scales it down to the room that is left there.
void addBody(Node& box, const Ref<ExLabel>& text)
{
    const auto [width, height] = box.size();
    text->setHorizontalAlignment(Align::Center);
    addAt(box, text, {width / 2, height - kBodyTop})->setAnchor(pivot::kTop);
    const float scale = (height - kBodyTop - kBodyBottom) / text->size().height;
    fitWidth(*text, std::min(width - 2 * kBoxMargin, text->size().width * scale));
}

void fillValuesBox(Node& box, const _ItemData& item)
{
    createItemDetail(box, placeOn(box, kValuesPart), item, item.attack, item.defence,
                     kValuesSpacing);
    addAt(box, createItemIcon(item), placeOn(box, kIconPart));
}

void fillTribesBox(Node& box, const _ItemData& item)
{
    addLabel(box, generalText("TribeLimit") + "：", kTextStyle,
             {kTribesCaptionInset.x, box.size().height - kTribesCaptionInset.y});
    createTribeLimit(box, item, {kTribesLeft, middleOf(box).y}, kTribeStyle);
}

void fillCommandBox(Node& box, const _CommandData& command, bool hasCommand)
{
    const ExLabel* const caption = addCaption(box, generalText("Command") + "：");
    const Ref<ExLabel> name = hasCommand ? createCommandNameLabel(command)
                                         : ExLabel::create(generalText("None"), kTextStyle);
    addAt(box, name, caption->position() + Vec{caption->size().width, 0})->setAnchor(pivot::kLeft);
    if (hasCommand) addBody(box, createCommandDetailLabel(command));
}

void fillDescriptionBox(Node& box, const _ItemData& item)
{
    addCaption(box, explanationHeading());
    addBody(box, ExLabel::create(item.text, kTextStyle));
}

}  // namespace

// --- The list

void PictureBookItemList::init()
{
    if (_kind < _ItemData::Material || _kind > _ItemData::Guard)
        return openScreen(place::kBookMainList);

    const bool isEquipment = _kind != _ItemData::Material;
    if (isEquipment) _stage->resetBg(kSmithyBackground);
    addViewCharacter(isEquipment ? Characters::Smithy : Characters::Shop);
    _stage->addHeadline(generalText("PictureBookItemType" + std::to_string(_kind)));

    _items = _master.items.getItemSelectIDVector(_kind);
    _registered = findRegistered();
    RowList* const list =
        addList({.count = [this] { return _items.size(); },
                 .create = [this](std::size_t index) { return createButton(index); },
                 .chosen =
                     [this](std::size_t index) {
                         _book.selectId = _items[index];
                         openScreen(place::kBookItemDetail);
                     },
                 .isEnabled =
                     [this](std::size_t index) {
                         return hasButton(index) && _registered.contains(_items[index]);
                     },
                 .columns = 2,
                 .rowHeight = kRowHeight});
    scrollTakeOver(list, _book.itemListDepths[_kind]);
    addReturnButton(place::kBookMainList);
}

std::set<unsigned> PictureBookItemList::findRegistered() const
{
    if (_kind == _ItemData::Weapon) return _user.pictureBook.obtainedWeapons();
    if (_kind == _ItemData::Guard) return _user.pictureBook.obtainedItems();
    std::set<unsigned> held;
    for (const auto& [id, count] : _user.items.getHaveItemDataMap(_kind)) {
        held.insert(id);
    }
    return held;
}

// An item without a name leaves its place empty, unless it begins a row.
bool PictureBookItemList::hasButton(std::size_t index) const
{
    return index % 2 == 0 || !_master.items.find(_items[index]).name.empty();
}

Ref<Node> PictureBookItemList::createButton(std::size_t index) const
{
    if (!hasButton(index)) return nullptr;
    const _ItemData& item = _master.items.find(_items[index]);
    const bool isKnown = _registered.contains(item.id);
    const Ref<Sprite> button = createPicture(picture::kHalfButton);
    addAt(*button, isKnown ? createItemIcon(item) : createPicture(picture::kEmptyIcon),
          placeOn(*button, kIconPart));
    ExLabel* const name = addLabel(*button, isKnown ? item.name : generalText("QuestionMarks"),
                                   purpleText(18), placeOn(*button, kNamePart));
    name->setHorizontalAlignment(Align::Center);
    name->setDimensions({kNameWidthPart * button->size().width, 0});
    name->setScale(
        std::min(kNameScale, kNameHeightPart * button->size().height / name->size().height));
    if (!isKnown) addPicture(*button, kHalfButtonMask, middleOf(*button));
    return button;
}

// --- One item

void PictureBookItemDetail::init()
{
    if (_item.id == 0) return openScreen(place::kBookItemList);

    if (_item.kind == _ItemData::Material) {
        addMaterialPage();
    } else {
        const bool isWeapon = _item.kind == _ItemData::Weapon;
        addViewCharacter(isWeapon ? Characters::HeroWithWeapon : Characters::HeroStrolling,
                         isWeapon ? _item.image : 0);
        add(RowList::createPane(createEquipmentPage(), RowList::Align::Middle, listSpace(),
                                kPageHeight));
    }
    _stage->addHeadline(ExLabel::create(_item.name, yellowText(11)));
    addReturnButton(place::kBookItemList);
}

void PictureBookItemDetail::addMaterialPage()
{
    Sprite& frame =
        *addPicture(*this, "monsterStatusFrame.png", middleOf(*this) - Vec{0, kFrameDrop});
    addAt(frame, createItemIcon(_item), placeOn(frame, kMaterialIconPart));
    const Vec rarity = placeOn(frame, kRarityPart);
    addLabel(frame, generalText("Rarity") + "：", kTextStyle, rarity, pivot::kRight);
    addLabel(frame, createRarityStar(_item.rarity), yellowText(11), rarity, pivot::kLeft);
    addLabel(frame, explanationHeading(), kTextStyle,
             placeOn(frame, kHeadingPart) + Vec{0, kHeadingLift});

    const Rect space{0, kTextBottom, frame.size().width, frame.size().height / 2};
    const Ref<ExLabel> text = ExLabel::create(_item.text, kTextStyle);
    text->setHorizontalAlignment(Align::Center);
    fitWidth(*text, space.width - 4 * kBoxMargin);
    frame.add(RowList::createPane(text, RowList::Align::Top, space));
}

Ref<Node> PictureBookItemDetail::createEquipmentPage() const
{
    const Ref<Node> page = make<Node>();
    const auto addBox = [&page](const char* picture, float depth) -> Node& {
        return *addPicture(*page, picture, {0, kPageHeight / 2 - depth});
    };
    fillValuesBox(addBox("monsterDetailBoxEquip.png", kValuesDepth), _item);
    fillTribesBox(addBox("itemDetailBoxTribe.png", kTribesDepth), _item);
    fillCommandBox(addBox("monsterDetailBoxCommand.png", kCommandDepth),
                   _master.commands.find(static_cast<unsigned>(_item.commandId)),
                   _item.commandId > 0);
    fillDescriptionBox(addBox("itemDetailBoxDescription.png", kDescriptionDepth), _item);
    return page;
}
