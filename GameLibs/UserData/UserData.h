#pragma once

#include <ctime>
#include <memory>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/UserData/ColumnUpdate.h"
#include "GameLibs/UserData/GachaReleaseData.h"
#include "GameLibs/UserData/Records/RareFeed.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserSetting.h"
#include "GameLibs/UserData/UserAdventure.h"
#include "GameLibs/UserData/UserAppPack.h"
#include "GameLibs/UserData/UserAvatar.h"
#include "GameLibs/UserData/UserColumns.h"
#include "GameLibs/UserData/UserGachaPoint.h"
#include "GameLibs/UserData/UserInvite.h"
#include "GameLibs/UserData/UserItem.h"
#include "GameLibs/UserData/UserLand.h"
#include "GameLibs/UserData/UserLoginBonus.h"
#include "GameLibs/UserData/UserLvData.h"
#include "GameLibs/UserData/UserMail.h"
#include "GameLibs/UserData/UserMake.h"
#include "GameLibs/UserData/UserMonster.h"
#include "GameLibs/UserData/UserMonstersQuest.h"
#include "GameLibs/UserData/UserParty.h"
#include "GameLibs/UserData/UserPictureBook.h"
#include "GameLibs/UserData/UserPresent.h"
#include "GameLibs/UserData/UserPresentBox.h"
#include "GameLibs/UserData/UserRareCharacter.h"
#include "GameLibs/UserData/UserShop.h"
#include "GameLibs/UserData/UserSoulShop.h"
#include "GameLibs/UserData/UserStoneBuyBonus.h"
#include "GameLibs/UserData/UserTitle.h"
#include "GameLibs/UserData/UserUnion.h"
#include "GameLibs/UserData/UserWeapon.h"

struct Beginner;
struct _UserBaseData;

// The player's data as the server keeps it: user.monsters.find(uniqueId).level.
class UserData
{
    const std::unique_ptr<_UserBaseData> _me;  // first, for the tables below may read it

public:
    // Created on first use. The root layer deletes it, before the master data, on the way to the
    // title.
    static UserData& getInstance();
    static void delInstance();

    explicit UserData(MasterData& master);
    ~UserData();

    MasterData& master;

    // --- The player's own record

    // By reference: a new value in it recompiles only the files that include UserBaseData.h.
    _UserBaseData& me;
    TutorialData tutorial;
    _UserSetting settings;

    UserDataColumns dataColumns{*this};
    // What the server changes as a side effect of many other requests.
    UserDataColumns stampColumns{*this, "UserDataSelectStamp", {16, 17, 18, 21, 22, 0}, 1};
    UserDataColumns stoneColumns{*this, "UserDataSelectStones", {2, 23}};
    // The player's gold, and the reward earned as another player's guest. Load them before an
    // update of the gold, which replaces the server's sum: a late purchase or another player may
    // have added to it.
    UserDataColumns goldColumns{*this, "UserDataSelectGold", {3, 4}};
    // That reward alone. For none the server may reply with nothing.
    UserDataColumns guestRewardColumn{*this, "SelectUserDataGuestReward", {4}, 1};
    UserCharaColumns charaColumns{*this};
    UserCharaColumns actionPointColumns{*this, "SelectUserCharaActpt", {12, 14}};
    UserSettingColumns settingColumns{*this};
    ColumnUpdate dataUpdate;
    ColumnUpdate charaUpdate;
    ColumnUpdate settingUpdate;

    // The value of the player's level of an extension: box size, percent or points.
    int extensionValue(ExtensionKind kind) const;
    void setExtensionData(ExtensionKind kind, int level, bool tellServer = false);
    // The most members that the player's union can have.
    int unionLimit() const;
    // True when members and sent applications together have reached unionLimit().
    bool isUnionFull() const;
    // The player, for Campaign::getCampaignData().
    Beginner beginner() const;

    // --- The player's actions. Rules that change only the record are in PlayerRules.h.

    // Returns the levels gained. A new level fills the action points, and may bring a title.
    int addExp(int gain);
    // Sets the number of items sold in the workshop, and grants the titles for it.
    void setBuyCnt(int count);

    // Refills the action points for stones, or for an item. Poll the check once a frame.
    void connectHealActpt(unsigned itemId = 0);
    bool checkConnectHealActpt();

    // Whether a log-in stamp is due, or may come with a day that has begun.
    bool expectsLoginStamp() const;
    // Call after a fusion, sale, making, summon or run. Returns true when a log-in stamp is
    // expected: the root layer then shows the stamp screen, and the calling screen does nothing
    // more.
    bool requestLoginStampIfDue() const;
    // Notes, here and on the server, that the player has seen the day's log-in rewards.
    void markLoginStampSeen();
    // Reloads the stamp columns and the mail, which the server changes along with each fusion,
    // making, summon and run. Poll the check once a frame.
    void selectStampAndMail();
    bool checkStampAndMail() { return stampColumns.checkSelect() && mail.checkSelect(); }

    // --- Tables

    UserLvData levels;
    UserItem items{*this};
    UserWeapon weapons{*this};
    UserMonster monsters{*this};
    UserParty parties{*this};
    UserMake make{*this};
    UserLand land;
    UserAdventure adventure{*this};
    UserMonstersQuest monstersQuest{*this};
    UserUnion unions{*this};
    UserInvite invitation{*this};
    UserMail mail{*this};
    UserPresent presents{*this};
    UserPresentBox presentBox{*this};
    UserTitle titles{*this};
    UserAvatar avatars{*this};
    UserRareCharacter rareCharacters{*this};
    UserPictureBook pictureBook{*this};
    UserLoginBonus loginBonus{*this};
    UserStoneBuyBonus stoneBuyBonus{*this};
    UserShop shop{*this};
    UserSoulShop soulShop{*this};
    UserGachaPoint gachaPoints{*this};
    UserAppPack appPacks{*this};
    GachaReleaseData gachaRelease;
    RareFeed rareFeed;

    // --- The account on this device

    // Reads the account's id and user agent; false when the device lacks either.
    bool baseInit();
    // Registers an account, or saves again one that could not be saved. An error with Retry opens
    // while the device has an account that can't be read. The check, polled once a frame, is true
    // when the account exists and is saved on the device.
    void registUserIDPass();
    bool checkRegistUserIDPass();
    // Switches to this account and saves it. Returns false when saving failed; the game then uses
    // the account from memory until the process ends.
    bool writeFileUserIDAgent(std::uint32_t ownId, const std::string& userAgent);

    // --- Loading

    // Starts loading the tables that the game needs from its start.
    void init();
    // Poll once a frame: goes on loading, and returns the progress for a bar of which the tables
    // are the share `weight`.
    int checkRequestData(int weight);

    // Whether a day has begun since the daily tables were last asked for.
    bool hasDayBegun() const;
    // The tables that the server renews with each day. The caller loads them at once.
    LoadQueue::Tables dailyTables();

    // Loads tables one after the other. Poll the check once a frame.
    void selectDataLoad(const LoadQueue::Tables& tables) { _loadQueue.start(tables); }
    bool checkSelectDataLoad() { return _loadQueue.check(); }

private:
    int getSelectDataLoadProgress(int weight) const;
    bool readFileUserIDAgent();
    void checkUserAgentVersion();
    void keepAccount(std::uint32_t ownId);

    LoadQueue _loadQueue;
    std::time_t _dayAsked;  // when the daily tables were asked for, by Clock::uptime()
    Exchange _registration{
        {.path = "/regist/regist.php", .tag = "Regist", .reply = Content::values(1), .acts = true}};
    Exchange _heal{{.path = "/user_data/use_heal_actpt_item.php",
                    .tag = "HealActPt",
                    .reply = Content::values(2),
                    .pays = true}};
    unsigned _healItem = 0;  // the item that pays for the requested heal; 0: stones
};
