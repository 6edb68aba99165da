#include "Classes/Land/Extension.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/StonePrice.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/ExtensionRules.h"
#include "GameLibs/Widgets/RowList.h"

using namespace engine;
using LayoutUtility::placeOn;

struct Extension::Offer
{
    ExtensionKind kind;
    const char* key;  // of its general text
    float nameScale = 1;
};

namespace {

// From the top. The server numbers them in this order, from 1.
constexpr Extension::Offer kOffers[kExtensions] = {
    {ExtensionKind::MakeSlots, "Forge"},   // the workshop's slots
    {ExtensionKind::MakeTime, "Shorten"},  // its speed
    {ExtensionKind::Gauge, "ArdyGauge"},   // the hero's
    {ExtensionKind::MonsterBox, "MonsterBoxExtend", 0.9f},
    {ExtensionKind::Union, "UnionExtension"},
};

constexpr int kFirstMemberSlot = 100;

// On a row; parts are of its size.
constexpr float kNameWidth = 146;  // points between level and price
constexpr Vec kLevelPart{0.125f, 0.5f};
constexpr Vec kPricePart{0.8f, 0.5f};
constexpr TextStyle kLevelStyle = yellowText(13);
constexpr float kPriceScale = 1.2f;
constexpr int kShines = 5;
constexpr float kShineSeconds = 0.2f;

// On the confirmation; parts are of its size.
constexpr Vec kQuestionPart{0.5f, 0.9f};
constexpr Vec kLevelCaptionPart{0.2f, 0.725f};
constexpr float kNextLevelX = 58;
constexpr float kNameGap = 10;  // behind the level
constexpr float kPopupMargin = 16;
constexpr Vec kPopupPricePart{0.45f, 0.5f};
constexpr Vec kEffectCaptionPlace{120, 65};
constexpr Vec kEffectPlace{125, 40};

}  // namespace

void Extension::init()
{
    prepareSmoke();
    _stage->addCharacterFaceUp({attendant::kSteward, serifText("WelcomebackArdy")});
    if (walkIn(*_stage,
               {.attendant = attendant::kSteward, .z = 2, .weapon = attendant::kStewardWeapon}))
        walkInParty(*_stage, kFirstMemberSlot);
    _stage->addHeadline(generalText("Extension"));

    const auto choose = [this](std::size_t index) {
        if (_isPresenting) return;
        playSound(sound::kPress);
        if (!isAtMaximum(_user, kOffers[index].kind)) viewCheckPopUp(index);
    };
    _list =
        add(RowList::create(this, {.count = [] { return std::size(kOffers); },
                                   .create = [this](std::size_t index) { return createRow(index); },
                                   .chosen = choose,
                                   .align = RowList::Align::ExactMiddle}));
    _list->setBounces(false);
    const auto back = [this] {
        _stage->removeCharacter(kEverybody);
        returnScene(place::kLandMenu);
    };
    addReturnButton({this, back});
}

Ref<Node> Extension::createRow(std::size_t index)
{
    const Offer& offer = kOffers[index];
    const Ref<Sprite> row = createPicture(picture::kRow);
    _rows[index] = row.get();
    ExLabel* const name = addLabel(*row, generalText(offer.key), purpleText(18), middleOf(*row));
    name->setScale(offer.nameScale);
    LayoutUtility::fitWidth(*name, kNameWidth);
    createStoneNumIcon(*row, placeOn(*row, kPricePart), extensionPrice(_user, offer.kind),
                       kPriceScale);
    const int level = _user.me.extension(offer.kind);
    if (isAtMaximum(_user, offer.kind)) {
        listRow::addMask(*row);
        addLabel(*row, generalText("MAX"), redText(kLevelStyle.size), placeOn(*row, kLevelPart));
    } else {
        addLabel(
            *row,
            generalText("Lv") + (level < 10 ? ". " : ".") + CPPMyStd::createNumberWithComma(level),
            kLevelStyle, placeOn(*row, kLevelPart));
    }
    return row;
}

// --- The purchase

void Extension::viewCheckPopUp(std::size_t index)
{
    const Offer& offer = kOffers[index];
    Node& page = openPopupPage();
    addLabel(page, "※" + generalText("ExtensionCheck") + "※", scarletText(11),
             placeOn(page, kQuestionPart));
    const Vec line = placeOn(page, kLevelCaptionPart);
    addLabel(page, generalText("Lv") + "：", whiteText(11), line);
    const ExLabel* const level = addLabel(page, std::to_string(_user.me.extension(offer.kind) + 1),
                                          yellowText(11), {kNextLevelX, line.y}, pivot::kLeft);
    const float nameLeft = kNextLevelX + level->size().width + kNameGap;
    LayoutUtility::fitWidth(
        *addLabel(page, generalText(offer.key), whiteText(11), {nameLeft, line.y}, pivot::kLeft),
        page.size().width - nameLeft - kPopupMargin);
    createStoneNumIcon(page, placeOn(page, kPopupPricePart), extensionPrice(_user, offer.kind),
                       kPriceScale);
    addCentredText(page, "【" + generalText("Effect") + "】", kEffectCaptionPlace);
    addCentredText(page, generalText("Extension" + std::string(offer.key) + "Detail"),
                   kEffectPlace);
    if (_user.me.stones() < extensionPrice(_user, offer.kind))
        return offerStoneShop(*this,
                              _user.tutorial.isDone() ? place::kStoneBuy : place::kMarketMenu);
    awaitYesNo({.yes = {this, [this, index] { connectExtension(index); }}});
}

// Books before the reply: a refusal leaves only Retry, or the title, which loads everything anew.
void Extension::connectExtension(std::size_t index)
{
    const Offer& offer = kOffers[index];
    extend(_user, offer.kind);
    directionSmoke(index);
    const auto reload = [this](const Reply& reply) {
        if (!reply.isBookable())
            _user.selectDataLoad({&_user.dataColumns, &_user.charaColumns, &_user.make});
    };
    connecting(this)
        .ask({.path = "/user_chara/extension.php",
              .tag = "Extension",
              .reply = Content::none(),
              .fields = "&param=" + std::to_string(index + 1),
              .pays = true},
             reload)
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this, index] { presentLevel(index); });
}

// --- Smoke and sparkles. The row may be scrolled out of sight meanwhile.

void Extension::directionSmoke(std::size_t index)
{
    _isPresenting = true;
    playSound(sound::kSmoke);
    if (Node* const row = _rows[index].get()) _smoke = addSmoke(*row, middleOf(*row));
}

void Extension::presentLevel(std::size_t index)
{
    if (_smoke) blowSmoke(*_smoke.get());
    run(sequence(wait(kSmokeSeconds), call(this, [this] { _list->reload(); }),
                 repeat(kShines, sequence(call(this, [this, index] { createShine(index); }),
                                          wait(kShineSeconds))),
                 call(this, [this] { _isPresenting = false; })));
}

void Extension::createShine(std::size_t index)
{
    Node* const row = _rows[index].get();
    if (!row) return;
    addPicture(*row, "shine.png", placeOn(*row, {CPPMyStd::randFloat(), CPPMyStd::randFloat()}))
        ->run(
            sequence(together(scaleBy(kShineSeconds, 0.1f), fadeOut(kShineSeconds)), removeSelf()));
}
