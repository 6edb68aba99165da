#include "Classes/Battle/Results/ResultPopups.h"

#include <string>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Titles count from the frame's middle, all other places from its lower left corner.

constexpr Vec kUserTitlePlace{0, 50};
constexpr Vec kFirstGainPlace{125, 110};
constexpr Vec kGainNumberOffset{-15, -5};  // the gain's text leaves a gap there
constexpr float kGainSpacing = 15;

constexpr Vec kMonsterTitlePlace{0, 60};
constexpr Vec kMonsterIconPlace{50, 100};
constexpr float kFirstFigureY = 98;
constexpr float kFigureSpacing = 14;
constexpr float kFigureNameX = 115;
constexpr float kFigureX = 120;

constexpr Vec kGuestIconPlace{40, 100};
constexpr float kGuestX = 125;
constexpr float kGuestNameY = 107;
constexpr float kGuestTitleY = 97;
constexpr float kFirstGuestFigureY = 85;
constexpr float kGuestFigureSpacing = 12;
constexpr float kGuestTextWidth = 105;  // at most

// Returns the popup's frame.
Node& openLevelUpPopup(Vec titlePlace, bool more, Call<> pressed)
{
    showNotice(popupText("LvUp"), std::move(pressed),
               more ? PopUpButton::Next : PopUpButton::Return, sound::kPress,
               {.place = titlePlace});
    return CommonPopUp::getInstance().frame();
}

}  // namespace

void viewUserLvUpPopUp(const UserData& user, bool more, Call<> pressed)
{
    playSound(sound::kPress);
    Node& frame = openLevelUpPopup(kUserTitlePlace, more, std::move(pressed));
    const EntrySnapshot& entry = user.adventure.adventureData.entrySnapshot;
    const std::pair<const char*, int> gains[] = {
        {"ActionValueUp", user.me.actionPointMax - entry.actionPointMax},
        {"UnionLimitUp", user.levels.unionRoom(user.me.level) - entry.unionRoom},
        {"ArdyGageUp", user.levels.heroGauge(user.me.level) - entry.heroGauge},
    };
    Vec place = kFirstGainPlace;
    const auto addLine = [&](const char* key) {
        addAt(frame, ExLabel::createWithStyle(popupText(key), whiteText(11)), place);
        place.y -= kGainSpacing;
    };
    for (const auto& [key, gain] : gains) {
        if (gain <= 0) continue;
        addNumber(frame, gain, yellowText(11), place + kGainNumberOffset);
        addLine(key);
    }
    addLine("ActionValueHeal");
}

void viewMonsterLvUp(const UserData& user, unsigned uniqueId, int levelAtEntry, bool more,
                     Call<> pressed)
{
    Node& frame = openLevelUpPopup(kMonsterTitlePlace, more, std::move(pressed));
    const _UserMonsterData& owned = user.monsters.find(uniqueId);
    const _CharacterData& monster = user.master.monsters.find(owned.monsterId);
    addAt(frame, createIcon(monster, owned.styleId), kMonsterIconPlace);

    float y = kFirstFigureY;
    const auto addFigure = [&](const char* key, int figure, int gain) {
        addLabel(frame, generalText(key) + ":", whiteText(11), {kFigureNameX, y}, pivot::kRight);
        addLabel(frame, std::to_string(figure) + "( +" + std::to_string(gain) + " )",
                 yellowText(11), {kFigureX, y}, pivot::kLeft);
        y -= kFigureSpacing;
    };
    const int attack = getMonsterAtk(monster, levelAtEntry, owned.plus);
    const int defence = getMonsterDef(monster, levelAtEntry, owned.plus);
    addFigure("Lv", owned.level, owned.level - levelAtEntry);
    addFigure("Atk", attack, getMonsterAtk(monster, owned.level, owned.plus) - attack);
    addFigure("Def", defence, getMonsterDef(monster, owned.level, owned.plus) - defence);
}

void viewUnionApplyPopUp(const UserData& user, const _GuestUserData& guest, Call<bool> answered)
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("UnionRequest"), {PopUpButton::Apply, PopUpButton::Cancel});
    popup.onPress({&popup, [answered = std::move(answered)](PopUpButton pressed) {
                       answered(pressed == PopUpButton::Apply);
                   }});

    Node& frame = popup.frame();
    const MasterData& master = user.master;
    const _UserMonsterData& leader = guest.leader;
    const _CharacterData& monster = master.monsters.find(leader.monsterId);
    addAt(frame, createIcon(monster, leader.styleId), kGuestIconPlace);
    for (const auto& [text, y] : {std::pair{guest.name, kGuestNameY},
                                  {master.titles.find(guest.titleId).name, kGuestTitleY}}) {
        LayoutUtility::fitWidth(*addLabel(frame, text, whiteText(11), {kGuestX, y}, pivot::kLeft),
                                kGuestTextWidth);
    }

    const int attack = getMonsterAtk(monster, leader.level, leader.plus) + guest.atkWeapon.attack +
                       guest.defWeapon.attack;
    const int defence = getMonsterDef(monster, leader.level, leader.plus) +
                        guest.atkWeapon.defence + guest.defWeapon.defence;
    Vec place{kGuestX, kFirstGuestFigureY};
    for (const int figure : {guest.level, attack, defence}) {
        addNumber(frame, figure, yellowText(11), place, pivot::kLeft);
        place.y -= kGuestFigureSpacing;
    }
}
