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
#include "GameLibs/UserData/PlayerRules.h"
#include "GameLibs/UserData/TutorialData.h"
#include "GameLibs/UserData/UserBaseData.h"
#include "GameLibs/Widgets/RowList.h"

using namespace engine;
using LayoutUtility::placeOn;

struct Extension::Offer
{
    ExtensionKind kind;
    const char* key;      // of its general text
    const char* maximum;  // the define of its last level
    float nameScale = 1;
};

namespace {

// From the top. The server numbers them in this order, from 1.
constexpr Extension::Offer kOffers[kExtensions] = {
    {ExtensionKind::MakeSlots, "Forge", "USER_CHARA_MAKE_LV_MAX"},
    {ExtensionKind::MakeTime, "Shorten", "USER_CHARA_SHORTEN_LV_MAX"},
    {ExtensionKind::Gauge, "ArdyGauge", "USER_CHARA_ARDYGAUGE_LV_MAX"},
    {ExtensionKind::MonsterBox, "MonsterBoxExtend", "USER_CHARA_MONSTER_LV_MAX", 0.9f},
    {ExtensionKind::Union, "UnionExtension", "USER_CHARA_UNION_LV_MAX"},
};

constexpr int kLockedMakeSlot = -1;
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
        if (!isAtMaximum(kOffers[index])) viewCheckPopUp(index);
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

int Extension::levelOf(const Offer& offer) const
{
    return _user.me.extension(offer.kind);
}

int Extension::priceOf(const Offer& offer) const
{
    return _master.extension(offer.kind).at(levelOf(offer)).price;
}

// A level that the table lacks can't be raised either, nor one whose next value it lacks.
bool Extension::isAtMaximum(const Offer& offer) const
{
    const int level = levelOf(offer);
    const bool needsNextValue =
        offer.kind == ExtensionKind::MakeTime || offer.kind == ExtensionKind::MonsterBox;
    return level < 1 || level >= define(offer.maximum) ||
           level + (needsNextValue ? 1 : 0) > _master.extension(offer.kind).maxLevel();
}

Ref<Node> Extension::createRow(std::size_t index)
{
    const Offer& offer = kOffers[index];
    const Ref<Sprite> row = createPicture(picture::kRow);
    _rows[index] = row.get();
    ExLabel* const name = addLabel(*row, generalText(offer.key), purpleText(18), middleOf(*row));
    name->setScale(offer.nameScale);
    LayoutUtility::fitWidth(*name, kNameWidth);
    createStoneNumIcon(*row, placeOn(*row, kPricePart), priceOf(offer), kPriceScale);
    const int level = levelOf(offer);
    if (isAtMaximum(offer)) {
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
    const ExLabel* const level = addLabel(page, std::to_string(levelOf(offer) + 1), yellowText(11),
                                          {kNextLevelX, line.y}, pivot::kLeft);
    const float nameLeft = kNextLevelX + level->size().width + kNameGap;
    LayoutUtility::fitWidth(
        *addLabel(page, generalText(offer.key), whiteText(11), {nameLeft, line.y}, pivot::kLeft),
        page.size().width - nameLeft - kPopupMargin);
    createStoneNumIcon(page, placeOn(page, kPopupPricePart), priceOf(offer), kPriceScale);
    addCentredText(page, "【" + generalText("Effect") + "】", kEffectCaptionPlace);
    addCentredText(page, generalText("Extension" + std::string(offer.key) + "Detail"),
                   kEffectPlace);
    if (_user.me.stones() < priceOf(offer))
        return offerStoneShop(*this,
                              _user.tutorial.isDone() ? place::kStoneBuy : place::kMarketMenu);
    awaitYesNo({.yes = {this, [this, index] { connectExtension(index); }}});
}

// Books before the reply: a refusal leaves only Retry, or the title, which loads everything anew.
void Extension::connectExtension(std::size_t index)
{
    const Offer& offer = kOffers[index];
    const int level = levelOf(offer) + 1;
    addStoneNum(_user.me, -priceOf(offer));
    _user.setExtensionData(offer.kind, level);
    if (offer.kind == ExtensionKind::MakeSlots) openMakeSlots(level);
    directionSmoke(index);
    connecting(this)
        .ask({.path = "/user_chara/extension.php",
              .tag = "Extension",
              .fields = "&param=" + std::to_string(index + 1)})
        .then([this, index] { presentLevel(index); });
}

void Extension::openMakeSlots(int count)
{
    for (int index = 0; index < std::ssize(_user.make.slots()); ++index) {
        _MakeSlotData slot = _user.make.slots()[static_cast<std::size_t>(index)];
        if (index >= count) {
            slot.recipeId = kLockedMakeSlot;
        } else if (slot.recipeId == kLockedMakeSlot) {
            slot.recipeId = 0;
        }
        _user.make.setMakeSlot(index, slot, false);
    }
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
    const auto showLevel = [this] {
        _list->reload();
        _list->setBounces(false);
    };
    run(sequence(wait(kSmokeSeconds), call(this, showLevel),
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
