#pragma once

#include <ctime>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/LoginSettings.h"
#include "GameLibs/GameData/SummonSettings.h"

// The kinds of settings, under the numbers that the server knows them by.
enum class Setting {
    Adventure,
    Make,
    Refine,
    View,
    GachaReal10,
    TypePowerUp,
    StampBonus,
    CollaboGacha,
    GachaDiscount,
    StoneBuyBonus,
    ConLogin,
    RareCharaList,
    GageCost,
    Technical,
    SkillChangeFree,
    PresentMessage,
    Present,
    ActptRecover,
    CommandArray,
    TotalLogin = 20,
    InfoNotice,
    IconFont,
    EventWebViewCloseFont,
    Slot
};

// The latest settings from the server, which can change without a new release of the game.
struct SettingTables
{
    AdventureSetting adventureSetting;
    MakeSetting makeSetting;  // no screen reads it
    RefineSetting refine;
    bool viewFlg = false;  // see createDataView()
    GachaReal10Setting gachaReal10;
    std::vector<TypePowerUp> typePowerUp;
    std::vector<_RoginStampData> stampBonus;
    CollaboGachaSetting collaboGacha;
    GachaDiscountSetting gachaDiscount;
    StoneBuyBonusSetting stoneBuyBonus;
    ConLoginSetting conLogin;
    std::vector<_RareCharaList> rareCharaList;
    std::vector<_GageCostBonus> gageCostBonus;
    TechnicalSetting technicalSetting;
    std::vector<_SkillChangeFree> skillChangeFree;
    std::vector<std::string> presentMessage;
    PresentSetting present;
    ActptRecoverSetting actptRecover;
    CommandSetting commandArray;
    std::vector<TotalLoginBonusData> totalLoginBonus;
    std::time_t infoNoticeTime = 0;
    IconFontSetting iconFont;
    std::vector<TimelyData> eventWebViewCloseFont;
    SlotSetting slotSetting;

    // These two come from scripts of their own.
    GachaProbabilitySetting gachaProbability;
    std::string inviteSentence;

    bool operator==(const SettingTables&) const = default;
};

// Loads and keeps the settings. All kinds are loaded at the start and after a battle; a screen that
// needs one kind fresh asks for that kind alone. A table stays as it is until the reply has
// arrived.
class SettingData : public SettingTables
{
public:
    // Asks for all kinds.
    void init();
    // Asks for the chosen kinds at once.
    void createSettingBroadcast(std::vector<Setting> kinds);
    // Poll once a frame: true when neither awaits a reply any more. Settings that arrive are
    // evaluated for the time `now`.
    bool checkAllSettingRequestData(std::time_t now);

    // Requests one kind of setting.
    void createSettingData(Setting kind);
    bool checkSettingRequestData(Setting kind, std::time_t now);

    // Works out anew what applies at `now`: a campaign may have begun or ended since the settings
    // were loaded.
    void updateCampaigns(std::time_t now);

    void createGachaProbabilitySettingData();
    bool checkGachaProbabilitySettingRequestData(std::time_t now);

    // The text that invites other players. The first one stays for as long as the game runs.
    void createInviteSentenceData();
    bool checkInviteSentenceRequestData();

    // --- Looking up. An entry that the server hasn't sent reads as empty; a summon without a
    // discount costs 100 percent.

    _CollaboGachaData getCollaboGacha(int slot) const;
    _DiscountGachaData getDiscountGacha10Data(int kind, int slot = 0) const;
    // Stores whether a summon's discount still applies, as the reply to a summon reports it.
    void setGacha10DiscountFlg(int kind, bool on, int slot);
    // The texts to show over a button at `now`. A sub id of 0 means all.
    std::vector<std::string> getIconFontText(int kind, int subId, std::time_t now) const;
    // The prizes of the log-in slot after `loginDays` days in a row; none above the highest tier.
    std::vector<SlotSettingData> getSlotSettingData(int loginDays) const;

private:
    struct Broadcast
    {
        Exchange exchange;
        std::vector<Setting> kinds;
    };
    void readBroadcast(const std::vector<Setting>& kinds, const Reply& reply, std::time_t now);
    // `rows` are part of `reply`.
    void read(Setting kind, const Reply& reply, const SettingRows& rows, std::time_t now);

    std::map<int, Broadcast> _broadcasts;  // those whose reply is awaited, by number
    std::map<Setting, Exchange> _single;
    // The campaigns as they were loaded last, each with the reply that holds its text.
    std::map<Setting, std::pair<Reply, SettingRows>> _campaigns;
    Exchange _gachaProbability{"/gacha/setting.php", "SettingGachaProbability", Content::fields(0)};
    Exchange _inviteSentence{"/user_invite/get_invite_sentence.php", "SettingInviteSentence",
                             Content::fields(1)};
};
