#include "GameLibs/Common/AdventureUtility.h"

#include <optional>
#include <string>
#include <utility>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using namespace AdventureUtility;
using LayoutUtility::placeOn;

namespace {

// By the music kinds of the dungeon master, from 1.
constexpr struct
{
    const char* logLine;
    const char* tune;
} kTunes[] = {
    {"BGM_FLAG_NORMAL", music::kFieldBattle},
    {"BGM_FLAG_CASTLE", music::kCastleBattle},
    {"BGM_FLAG_BOSS", music::kBossBattle},
    {"BGM_FLAG_HERO", music::kHeroBattle},
    {"BGM_FLAG_LARGE_BOSS", music::kLargeBossBattle},
};

constexpr TextStyle kRestrictStyle{30, {38, 134, 221}, kWhite, 1.5f, 8};
constexpr TextStyle kRestrictValueStyle{30, {249, 255, 83}, {80, 80, 0}, 1.5f, 8};
// In parts of the window's size.
constexpr Vec kRestrictPart{0.5f, 0.8f};
constexpr Vec kLevelPart{0.475f, 0.78f};
constexpr Vec kTribePart{0.365f, 0.8f};
constexpr Vec kMemberCountPart{0.28f, 0.8f};
constexpr Vec kRarityPart{0.45f, 0.8f};
constexpr Vec kRarityOffset{-4, 0};  // points

constexpr Vec kReleaseTextPlace{0, 30};
constexpr float kMonsterOverHeightPart = 0.75f;  // of the window's height
constexpr Vec kExcessPlace{55, 74};
constexpr TextStyle kExcessStyle{11, {255, 43, 43}};

// A restriction's notice: a line with a gap of spaces, and the value that stands in the gap.
struct RestrictNotice
{
    std::string line;
    std::string value;
    Vec valuePlace;  // in the window
    Vec valueAnchor = pivot::kMiddle;
};

std::optional<RestrictNotice> findRestrictNotice(const Node& screen, const _AreaData& area)
{
    const int kind = area.restrictionKind;
    const std::string number = std::to_string(area.restriction);
    const auto gap = [](std::size_t spaces) { return std::string(spaces, ' '); };
    if (kind == define("MEMBER_RESTRICT_TYPE_LEVEL"))
        return {{"〜" + generalText("Level") + gap(3) + generalText("OnlyMore") + "〜　", number,
                 placeOn(screen, kLevelPart), pivot::kBottom}};
    if (kind == define("MEMBER_RESTRICT_TYPE_CHARA_TYPE"))
        return {{"〜" + gap(5) + generalText("TypeOnly") + " 〜",
                 generalText("MonsterType" + number), placeOn(screen, kTribePart)}};
    if (kind == define("MEMBER_RESTRICT_TYPE_MEMBER_NUM"))
        return {{"〜" + gap(2) + generalText("MemberNumOnly") + "〜", number,
                 placeOn(screen, kMemberCountPart)}};
    if (kind == define("MEMBER_RESTRICT_TYPE_RARITY"))
        return {{"〜" + gap(9) + generalText("Only") + "〜", generalText("MonsterRarity" + number),
                 placeOn(screen, kRarityPart) + kRarityOffset}};
    return std::nullopt;
}

int excessMonsters(const UserData& user)
{
    return static_cast<int>(user.monsters.records().size()) -
           user.extensionValue(ExtensionKind::MonsterBox);
}

void viewAreaReleasePopUp(Node& screen)
{
    playSound(sound::kPress);
    const auto closed = [&screen] {
        UserData::getInstance().adventure.adventureData.areaFinalClearFlag = false;
        viewEntryPopups(screen, EntryPopup::GuestReward);
    };
    showNotice(popupText("ReleaseArea"), {&screen, closed}, PopUpButton::Close, sound::kPress,
               {.place = kReleaseTextPlace});
}

// The server is sent the new sum, not the reward, so a repeated request pays nothing twice.
void collectGuestReward(Node& screen)
{
    UserData& user = UserData::getInstance();
    const auto send = [&user] {
        _UserBaseData& me = user.me;
        addGold(me, std::exchange(me.guestReward, 0));  // up to the limit
        user.dataUpdate.send(
            {{DataColumn::Gold, std::to_string(me.gold)}, {DataColumn::GuestReward, "0"}});
    };
    connecting(&screen)
        .reload(user.goldColumns)
        .then(send)
        .until([&user] { return user.dataUpdate.check(); })
        .then([&screen] { viewEntryPopups(screen, EntryPopup::MonsterOver); });
}

void viewGuestRewardPopup(Node& screen, int reward)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createGuestReward(reward);
    popup.onPress({&screen, [&screen](PopUpButton) {
                       playSound(sound::kPress);
                       collectGuestReward(screen);
                   }});
}

}  // namespace

void AdventureUtility::callDefaultSound(const DungeonData& dungeon, bool isBoss, bool isHeroBattle)
{
    enum Column : std::size_t { kOrdinary, kBoss, kHero };
    const auto kindAt = [&dungeon](Column column) {
        return column < dungeon.music.size() ? dungeon.music[column] : 0;
    };
    int kind = isHeroBattle ? kindAt(kHero) : 0;
    if (kind == 0 && isBoss) kind = kindAt(kBoss);
    if (kind == 0) kind = kindAt(kOrdinary);
    if (kind < 1 || kind > std::ssize(kTunes)) return;
    log("%s", kTunes[kind - 1].logLine);
    Sound::getInstance().playBackgroundMusic(kTunes[kind - 1].tune, true);
}

// --- Action points

AppPackData AdventureUtility::activePack()
{
    const GameData& game = GameData::getInstance();
    return AppPackUtility::userActivePack(
        game.settlement.packs(), UserData::getInstance().appPacks.records(), game.getSystemTime());
}

int AdventureUtility::calculateUseActpt(unsigned areaId, int cost)
{
    const AdventureSetting& campaigns = GameData::getInstance().settings.adventureSetting;
    return ::calculateUseActpt(campaigns.find(AreaCampaign::ActionPoints, areaId),
                               activePack().actptRate, cost);
}

int AdventureUtility::runCost(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    const int cost = user.master.dungeons.find(run.selectDungeonId).actionPoints;
    return run.monstersQuestFlag ? cost : calculateUseActpt(run.selectAreaId, cost);
}

// --- After a run

Place AdventureUtility::getReturnSelectScene(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    if (run.monstersQuestFlag) return place::kMonstersQuestSelect;
    if (!run.areaFinalClearFlag) return place::kDungeonSelect;
    return run.eventDungeonFlag ? place::kEventAreaSelect : place::kAreaSelect;
}

const std::vector<_DialogData>& AdventureUtility::afterDungeonLines(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    if (run.monstersQuestFlag) return valueAt(user.master.monstersQuests.talks, talkScene::kClear);

    const EventAdventure& events = GameData::getInstance().events;
    unsigned talk = run.selectAreaId;
    if (const auto series = static_cast<unsigned>(user.master.areas.find(talk).seriesParent)) {
        const auto group =
            static_cast<unsigned>(user.master.dungeons.find(run.selectDungeonId).series);
        talk = findSeriesTalk(events.getEventData(series), group,
                              valueAt(valueAt(user.adventure.eventSeries.clears, series), group));
    }
    return events.getEventDialogData(talk, talkScene::kClear);
}

// --- The stage

void AdventureUtility::showPartyAndHero(ViewAnime& stage)
{
    addPartyCharacter(stage, true);
    stage.addCharacter(kHeroOfParty)->runRandAction();
}

void AdventureUtility::createMemberRestrictView(Node& screen, const _AreaData& area)
{
    if (!hasMemberRestrict(area)) return;
    const auto notice = findRestrictNotice(screen, area);
    if (!notice) return;
    addLabel(screen, notice->line, kRestrictStyle, placeOn(screen, kRestrictPart));
    addLabel(screen, notice->value, kRestrictValueStyle, notice->valuePlace, notice->valueAnchor);
}

// --- Popups

bool AdventureUtility::checkMonsterOver(const UserData& user)
{
    return excessMonsters(user) > 0;
}

void AdventureUtility::viewMonsterOverPopUp()
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("MonsterOver"), {});
    popup.setFramePosition(popup.size().width / 2, popup.size().height * kMonsterOverHeightPart);
    const auto excess =
        ExLabelNumber::create(excessMonsters(UserData::getInstance()), kExcessStyle);
    excess->setAnchor(pivot::kRight);
    popup.addChildEx(excess, kExcessPlace, false);
    popup.createButton({PopUpButton::Compose, PopUpButton::Sale, PopUpButton::MonsterBoxExtend});
    popup.onPress({&popup, [](PopUpButton pressed) {
                       playSound(sound::kPress);
                       GameData& game = GameData::getInstance();
                       game.requestScene(pressed == PopUpButton::Compose ? place::kCompose
                                         : pressed == PopUpButton::Sale  ? place::kSellMonster
                                                                         : place::kExtension);
                   }});
}

bool AdventureUtility::viewEntryPopups(Node& screen, EntryPopup first)
{
    const UserData& user = UserData::getInstance();
    const bool hasReward = user.me.guestReward > 0 && user.me.loginStamp == 0;
    if (first <= EntryPopup::AreaRelease && user.adventure.adventureData.areaFinalClearFlag) {
        viewAreaReleasePopUp(screen);
    } else if (first <= EntryPopup::GuestReward && hasReward) {
        viewGuestRewardPopup(screen, user.me.guestReward);
    } else if (checkMonsterOver(user)) {
        viewMonsterOverPopUp();
    } else {
        return false;
    }
    return true;
}
