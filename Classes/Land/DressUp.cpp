#include "Classes/Land/DressUp.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kHoldFrames = 31;

// On the stage
constexpr Cast kDressedPair[] = {{.id = Cast::kHero, .slot = 1, .at = {-110, 6}, .z = 2},
                                 {.id = attendant::kDresser,
                                  .slot = 2,
                                  .at = {-15, 6},
                                  .z = 2,
                                  .facesLeft = true,
                                  .weapon = attendant::kDresserWeapon}};
constexpr Vec kModelPlace{-60, 6};

// On a row; offsets count from its middle.
constexpr float kRowIconX = 35;
constexpr float kRowNameWidth = 160;
constexpr Vec kWornOffset{0, -18};
constexpr Vec kStarsOffset{130, -10};

// On the confirmation. Offsets count from its middle, parts are of its size.
constexpr Vec kPopupIconOffset{-80, 50};
constexpr Vec kPopupNameOffset{24, 50};
constexpr float kPopupNameWidth = 160;
constexpr Vec kPopupFactsPart{0.15f, 0.5f};
constexpr float kPopupValuesPart = 0.5f;
constexpr Vec kPopupQuestionPart{0.5f, 0.2f};

// On the details' frame, likewise
constexpr float kFrameBelowMiddle = 65;
constexpr Vec kDetailIconOffset{-115, 53};
constexpr Vec kDetailFactsOffset{54, 13.5f};  // from the icon's middle
constexpr float kDetailValuesPart = 0.55f;
constexpr Vec kExplanationInset{14, 25};  // from the lower left corner
constexpr float kExplanationHeightPart = 0.35f;
constexpr TextStyle kExplanationText{14, kBlack, kWhite};

constexpr float kFactGap = 4;
constexpr float kFactMargin = 12;  // right of a value
constexpr float kIdleDelaySeconds = 0.3f;

void addAvatarIcon(Node& parent, unsigned avatarId, Vec place)
{
    if (const Ref<Sprite> icon = createAvatarIcon(avatarId)) addAt(parent, icon, place);
}

// Rarity, charge skill and charge time, in three lines from `place` downwards. The values begin at
// `valuesPart` of the panel's width.
void addFacts(Node& panel, const _AvatarData& avatar, Vec place, float valuesPart,
              const char* colon)
{
    const float valuesX = valuesPart * panel.size().width;
    const std::pair<const char*, Ref<ExLabel>> facts[] = {
        {"Rarity", ExLabel::create(createRarityStar(avatar.rarity), yellowText(11))},
        {"ChargeName", createSkillNameLabel(avatar)},
        {"ChargeTime",
         ExLabel::create(CPPMyStd::createNumberWithComma(avatar.chargeSeconds), yellowText(11))}};
    for (const auto& [caption, value] : facts) {
        addLabel(panel, generalText(caption), whiteText(11), place, pivot::kLeft);
        addLabel(panel, colon, whiteText(11), {valuesX, place.y}, pivot::kRight);
        addAt(panel, value, {valuesX, place.y})->setAnchor(pivot::kLeft);
        LayoutUtility::fitWidth(*value, panel.size().width - valuesX - kFactMargin);
        place.y -= value->size().height + kFactGap;
    }
}

}  // namespace

// --- DressUp

void DressUp::init()
{
    _avatars.assign(_user.avatars.records().begin(), _user.avatars.records().end());
    _stage->addHeadline(generalText("DressUp"));
    _stage->addCharacterFaceUp({attendant::kDresser, serifText("DressUp")});
    walkIn(*_stage,
           {.attendant = attendant::kDresser, .z = 2, .weapon = attendant::kDresserWeapon});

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
    scrollTakeOver(_list);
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
    const Ref<Sprite> row = createPicture(picture::kRow);
    const Vec middle = middleOf(*row);
    const Vec icon{kRowIconX, middle.y};
    LayoutUtility::fitWidth(*addAt(*row, createNameLabel(avatar), middle), kRowNameWidth);
    addAvatarIcon(*row, avatarId, icon);
    addLabel(*row, createRarityStar(avatar.rarity), yellowText(11), middle + kStarsOffset,
             pivot::kRight);
    if (avatarId == _user.me.avatarId) {
        listRow::addMask(*row);
        addLabel(*row, generalText("Equip"), whiteText(11), icon + kWornOffset);
    }
    return row;
}

void DressUp::viewSelectAvatar(unsigned avatarId)
{
    playSound(sound::kPress);
    const _AvatarData& avatar = _master.avatars.find(avatarId);
    Node& page = openPopupPage();
    addAvatarIcon(page, avatarId, middleOf(page) + kPopupIconOffset);
    LayoutUtility::fitWidth(
        *addAt(page, createNameLabel(avatar), middleOf(page) + kPopupNameOffset), kPopupNameWidth);
    addFacts(page, avatar, placeOn(page, kPopupFactsPart), kPopupValuesPart, "：");
    addCentredText(page, popupText("DressUp"), placeOn(page, kPopupQuestionPart));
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
        character->run(sequence(wait(kIdleDelaySeconds), call(character, [character] {
                                    character->runRandActionWithoutMove();
                                })));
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
    const Vec iconPlace = middleOf(*frame) + kDetailIconOffset;
    addAvatarIcon(*frame, avatar.id, iconPlace);
    addFacts(*frame, avatar, iconPlace + kDetailFactsOffset, kDetailValuesPart, ":");
    addLabel(*frame, "【" + generalText("ExplanationSentence") + "】", scarletText(11),
             middleOf(*frame));

    const auto [width, height] = frame->size();
    const Rect space{kExplanationInset.x, kExplanationInset.y, width - 2 * kExplanationInset.x,
                     kExplanationHeightPart * height};
    const auto text = ExLabel::create(avatar.text, kExplanationText);
    LayoutUtility::fitWidth(*text, space.width);
    frame->add(RowList::createPane(text, RowList::Align::Top, space));
    addReturnButton(place::kDressUp);
}
