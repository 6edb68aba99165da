#pragma once

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/UserData/ColumnUpdate.h"
#include "GameLibs/UserData/GachaReleaseData.h"
#include "GameLibs/UserData/RareFeed.h"
#include "GameLibs/UserData/UserAdventure.h"
#include "GameLibs/UserData/UserAppPack.h"
#include "GameLibs/UserData/UserAvatar.h"
#include "GameLibs/UserData/UserBaseData.h"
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
#include "GameLibs/UserData/UserSetting.h"
#include "GameLibs/UserData/UserShop.h"
#include "GameLibs/UserData/UserSoulShop.h"
#include "GameLibs/UserData/UserStoneBuyBonus.h"
#include "GameLibs/UserData/UserTitle.h"
#include "GameLibs/UserData/UserUnion.h"
#include "GameLibs/UserData/UserWeapon.h"

// All that the server keeps of the player: user.monsters.find(uniqueId).level.
class UserData
{
public:
    // Made at first use; the root layer drops it before the master data, and the next use makes a
    // fresh one.
    static UserData& getInstance();
    static void delInstance();

    explicit UserData(MasterData& master);
    ~UserData();

    MasterData& master;

    // --- The player's own record

    _UserBaseData me;
    TutorialData tutorial;
    _UserSetting settings;

    UserDataColumns dataColumns{*this};
    UserStampColumns stampColumns{*this};
    UserGuestRewardColumn guestRewardColumn{*this};
    UserCharaColumns charaColumns{*this};
    UserActionPointColumns actionPointColumns{*this};
    UserSettingColumns settingColumns{*this};
    ColumnUpdate dataUpdate{"/user_data/update.php", "UserDataUpdate", 32};
    ColumnUpdate charaUpdate{"/user_chara/update.php", "UserCharaUpdate", 19};
    ColumnUpdate settingUpdate{"/user_setting/update.php", "UserSettingUpdate", 12};

    // What the player's level of an extension gives: places, percent or points.
    int extensionValue(ExtensionKind kind) const;
    void setExtensionData(ExtensionKind kind, int level, bool tellServer = false);

    // --- What the player does. PlayerRules.h has what it does to the record alone.

    // How many levels that brings. Each fills the action points, and some bring a title.
    int addExp(int gain);
    // So many things sold in the workshop bring titles, too.
    void setBuyCnt(int count);

    // Fills the action points for stones, or for an item. Once a frame: true when that is done.
    void connectHealActpt(unsigned itemId = 0);
    bool checkConnectHealActpt();

    // What the server changes beside each fusion, making, summon and run. Once a frame: true when
    // it is in.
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

    // Reads who plays; false when this device has no account, or not the whole of it.
    bool baseInit();
    // Makes an account, or writes down the one that was made. Once a frame: true when there is one,
    // and the device knows it.
    void registUserIDPass();
    bool checkRegistUserIDPass();
    // From now on the player is this one. False when the device couldn't write it down: then it
    // will have to try again, and until it ends, the game knows it all the same.
    bool writeFileUserIDAgent(std::uint32_t ownId, const std::string& userAgent);

    // --- Loading

    // All that the game needs from its start.
    void init();
    // For a progress bar: its whole share when all is in, and until then a fixed part of it.
    int checkRequestData(int weight);

    // Some tables, one after the other. Once a frame: true when all are in.
    void selectDataLoad(const LoadQueue::Tables& tables) { _queue.start(tables); }
    bool checkSelectDataLoad() { return _queue.check(); }

private:
    void keepAccount(std::uint32_t ownId);

    LoadQueue _queue;
    Exchange _registration{{.path = "/regist/regist.php", .tag = "Regist"}};
    Exchange _heal{{.path = "/user_data/use_heal_actpt_item.php", .tag = "HealActPt"}};
    unsigned _healItem = 0;
};
