#include "Classes/Land/DressUp.h"

#include <algorithm>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/Widgets/RowList.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kHoldFrames = 31;
constexpr unsigned kDresserWeapon = 2;  // image number

// On the stage
constexpr Cast kDressedPair[] = {{.id = Cast::kHero, .slot = 1, .at = {-110, 6}, .z = 2},
                                 {.id = attendant::kDresser,
                                  .slot = 2,
                                  .at = {-15, 6},
                                  .z = 2,
                                  .facesLeft = true,
                                  .weapon = kDresserWeapon}};
constexpr Vec kModelPlace{-60, 6};

// On a row; offsets count from its middle.
constexpr float kRowIconX = 35;
constexpr Vec kWornOffset{0, -18};
constexpr Vec kStarsOffset{130, -14};

// On the confirmation
constexpr Vec kPopupIconPlace{44, 138};
constexpr Vec kPopupNamePlace{148, 138};
constexpr float kPopupNameWidth = 150;
constexpr Vec kPopupFactsPlace{36, 96};
constexpr float kPopupValuesX = 120;
constexpr Vec kPopupQuestionPart{0.5f, 0.18f};

// On the details' frame
constexpr float kFrameBelowMiddle = 65;
constexpr Vec kDetailIconPlace{47, 168};
constexpr Vec kDetailFactsPlace{90, 186};
constexpr float kDetailValuesX = 167;
constexpr Rect kExplanationSpace{14, 25, 276, 80};
constexpr float kExplanationLineHeight = 18;

constexpr float kFactLineHeight = 18;

void addAvatarIcon(Node& parent, unsigned avatarId, Vec place)
{
    if (const Ref<Sprite> icon = createAvatarIcon(avatarId)) addAt(parent, icon, place);
}

// Rarity, charge skill and charge time, in three lines from `place` downwards.
void addFacts(Node& panel, const _AvatarData& avatar, Vec place, float valuesX, const char* colon)
{
    const std::pair<const char*, Ref<ExLabel>> facts[] = {
        {"Rarity", ExLabel::create(createRarityStar(avatar.rarity), yellowText(11))},
        {"ChargeName", createSkillNameLabel(avatar)},
        {"ChargeTime",
         ExLabel::create(CPPMyStd::createNumberWithComma(avatar.chargeSeconds), yellowText(11))}};
    for (const auto& [caption, value] : facts) {
        addLabel(panel, generalText(caption), whiteText(11), place, pivot::kLeft);
        addLabel(panel, colon, whiteText(11), {valuesX, place.y}, pivot::kRight);
        addAt(panel, value, {valuesX, place.y})->setAnchor(pivot::kLeft);
        place.y -= kFactLineHeight;
    }
}

}  // namespace

// --- DressUp

void DressUp::init()
{
    _avatars.assign(_user.avatars.records().begin(), _user.avatars.records().end());
    _stage->addHeadline(generalText("DressUp"));
    _stage->addCharacterFaceUp({attendant::kDresser, serifText("DressUp")});
    walkIn(*_stage, {.attendant = attendant::kDresser, .z = 2, .weapon = kDresserWeapon});

    _list = add(RowList::create(
        this,
        {.count = [this] { return _avatars.size(); },
         .create = [this](std::size_t index) { return createRow(_avatars[index]); },
         .chosen = [this](std::size_t index) { viewSelectAvatar(_avatars[index]); },
         .isEnabled = [this](std::size_t index) { return _avatars[index] != _user.me.avatarId; },
         .held =
             [this](std::size_t index) {
                 _user.land.avatar = _avatars[index];
                 openScreen(place::kAvatarDetail);
             },
         .holdFrames = kHoldFrames}));
    addReturnButton(place::kLandMenu);
}

void DressUp::leave()
{
    _stage->removeCharacterFaceUp();
    _stage->removeHeadLine();
}

Ref<Node> DressUp::createRow(unsigned avatarId) const
{
    const _AvatarData& avatar = _master.avatars.find(avatarId);
    const Ref<Sprite> row = createPicture("cellBg.png");
    const Vec middle = middleOf(*row);
    const Vec icon{kRowIconX, middle.y};
    addAt(*row, createNameLabel(avatar), middle);
    addAvatarIcon(*row, avatarId, icon);
    addLabel(*row, createRarityStar(avatar.rarity), yellowText(11), middle + kStarsOffset,
             pivot::kRight);
    if (avatarId == _user.me.avatarId) {
        addPicture(*row, "cellMask.png", middle);
        addLabel(*row, generalText("Equip"), whiteText(11), icon + kWornOffset);
    }
    return row;
}

void DressUp::viewSelectAvatar(unsigned avatarId)
{
    playSound(sound::kPress);
    const _AvatarData& avatar = _master.avatars.find(avatarId);
    Node& page = openPopupPage();
    addAvatarIcon(page, avatarId, kPopupIconPlace);
    LayoutUtility::fitWidth(*addAt(page, createNameLabel(avatar), kPopupNamePlace),
                            kPopupNameWidth);
    addFacts(page, avatar, kPopupFactsPlace, kPopupValuesX, "：");
    addLines(page, popupText("DressUp"), placeOn(page, kPopupQuestionPart));
    awaitYesNo({.yes = {this, [this, avatarId] { dressUpdate(avatarId); }},
                .yesButton = PopUpButton::Equipment});
}

void DressUp::dressUpdate(unsigned avatarId)
{
    _user.charaUpdate.send({{CharaColumn::Avatar, std::to_string(avatarId)}});
    _user.me.avatarId = avatarId;
    _list->reload();
    _stage->removeCharacter(kEverybody);
    for (const Cast& cast : kDressedPair) {
        Character* const character = _stage->addCharacter(cast);
        character->run(sequence(
            wait(0.3f), call(character, [character] { character->runRandActionWithoutMove(); })));
    }
}

// --- AvatarDetail

void AvatarDetail::init()
{
    const _AvatarData& avatar = _master.avatars.find(_user.land.avatar);
    _stage->addHeadline(avatar.name);
    Character* const hero = _stage->addCharacter(
        {.id = Cast::kHero, .slot = 1, .at = kModelPlace, .z = 2, .avatar = avatar.id});
    hero->run(sequence(wait(1), call(hero, [hero] { hero->runRandAction(); })));

    Sprite* const frame =
        addPicture(*this, "monsterStatusFrame.png", middleOf(*this) - Vec{0, kFrameBelowMiddle});
    addAvatarIcon(*frame, avatar.id, kDetailIconPlace);
    addFacts(*frame, avatar, kDetailFactsPlace, kDetailValuesX, ":");
    addLabel(*frame, "【" + generalText("ExplanationSentence") + "】", scarletText(11),
             middleOf(*frame));

    const std::string text = avatar.text;
    const auto lines = static_cast<float>(std::ranges::count(text, '\n') + 1);
    frame
        ->add(RowList::create(
            this, {.count = [] { return 1; },
                   .create = [text](std::size_t) { return ExLabel::create(text, whiteText(14)); },
                   .rowHeight = lines * kExplanationLineHeight,
                   .space = kExplanationSpace,
                   .align = RowList::Align::Top}))
        ->setTouchedScale(1);
    addReturnButton(place::kDressUp);
}
