#include "GameLibs/UserData/UserData.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <memory>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/ToInt.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "engine/Clock.h"
#include "engine/Log.h"

namespace {

constexpr int kRegistrationFailed = 999;  // the code in the error popup

// The values that apply until the server has sent the extensions.
constexpr int kDefaultMonsterBox = 20;
constexpr int kDefaultMakeTime = 100;  // percent

constexpr TitleThreshold kLevelTitles[] = {{10, 2}, {20, 3}, {30, 4}, {40, 5},  {50, 6},
                                           {60, 7}, {70, 8}, {80, 9}, {90, 10}, {99, 11}};
constexpr TitleThreshold kSaleTitles[] = {{1, 3001},    {10, 3002},   {100, 3003},  {500, 3004},
                                          {1000, 3005}, {5000, 3006}, {10000, 3007}};

// Seconds after midnight: the server's clock may be a little behind the game's.
constexpr int kDayDelay = 5;

// The numbers of columns in the server's three tables of the player's own record.
constexpr int kDataColumns = 32;
constexpr int kCharaColumns = 19;
constexpr int kSettingColumns = 12;

Request updateRequest(const char* path, const char* tag)
{
    return {.path = path, .tag = tag, .reply = Content::none(), .ignoresCommonProcessing = true};
}

std::unique_ptr<UserData>& instance()
{
    static std::unique_ptr<UserData> instance;
    return instance;
}

// The id of an account that couldn't be saved for lack of storage; 0 when there is none. It
// outlives UserData, or a return to the title would bring back the previous account.
std::uint32_t unsavedId = 0;

// True also while the file can't be read: a new account would replace the one that it holds.
bool holdsAccount()
{
    std::uint32_t ownId = 0;
    if (CPPMyStd::readRecord(savedFile::kOwnId, ownId)) return ownId != 0;
    return CPPMyStd::getFileSize(savedFile::kOwnId) >= static_cast<int>(sizeof ownId);
}

// "Velnor/4.3.0(Phone):42" names the version 4.3.0.
std::string_view versionIn(std::string_view userAgent)
{
    return Row(Row(Row(userAgent, ":").text(0), "/").text(1), "(").text(0);
}

// An id of any other form, such as a UUID, would be cut to a number that another player may have.
bool holdsAccountId(const Reply& reply)
{
    const bool isNumber = reply.text(1).find_first_not_of("0123456789 ") == std::string_view::npos;
    return isNumber && reply.id(1) != 0 && reply.decimal(1) == reply.id(1);
}

}  // namespace

UserData::UserData(MasterData& master)
    : _me(std::make_unique<_UserBaseData>()),
      master(master),
      me(*_me),
      dataUpdate(updateRequest("/user_data/update.php", "UserDataUpdate"), kDataColumns),
      charaUpdate(updateRequest("/user_chara/update.php", "UserCharaUpdate"), kCharaColumns),
      settingUpdate(updateRequest("/user_setting/update.php", "UserSettingUpdate"),
                    kSettingColumns),
      _dayAsked(engine::gameClock().uptime())
{
}

// Defined here, like the constructor, so that files that create a UserData needn't compile all
// tables.
UserData::~UserData() = default;

UserData& UserData::getInstance()
{
    if (!instance()) instance() = std::make_unique<UserData>(MasterData::getInstance());
    return *instance();
}

void UserData::delInstance()
{
    Sound::getInstance().setSwitches({});  // they are this player's
    instance().reset();
}

// --- Extensions

int UserData::extensionValue(ExtensionKind kind) const
{
    const ExtensionMaster& levels = master.extension(kind);
    // A level beyond the table is worth as much as the last one.
    const int value = levels.at(std::min(me.extension(kind), levels.maxLevel())).value;
    if (value > 0) return value;
    return kind == ExtensionKind::MonsterBox ? kDefaultMonsterBox
           : kind == ExtensionKind::MakeTime ? kDefaultMakeTime
                                             : 0;
}

void UserData::setExtensionData(ExtensionKind kind, int level, bool tellServer)
{
    me.extensions[static_cast<std::size_t>(kind)] = level;
    std::array<std::uint16_t, kExtensions> record;
    std::copy(me.extensions.begin(), me.extensions.end(), record.begin());
    CPPMyStd::writeRecord(savedFile::kExtensions, record);
    if (!tellServer) return;
    charaUpdate.send(
        {{CharaColumn::FirstExtension + static_cast<int>(kind), std::to_string(level)}});
}

int UserData::unionLimit() const
{
    return toInt(1.0 * extensionValue(ExtensionKind::Union) + levels.unionRoom(me.level));
}

bool UserData::isUnionFull() const
{
    return unions.friendTotal() + std::ssize(unions.applyList()) >= unionLimit();
}

Beginner UserData::beginner() const
{
    return {.registeredAt = me.registeredAt,
            .used = static_cast<unsigned>(tutorial.biginnerFlg.to_ulong())};
}

// --- The player's actions

int UserData::addExp(int gain)
{
    const int gained = ::addExp(me, gain, master.experience, levels);
    if (gained == 0) return 0;
    rearmNotifications(*this);
    titles.addReached(kLevelTitles, me.level);
    for (int i = 0; i < gained; ++i) {
        invitation.incentive();
    }
    return gained;
}

void UserData::setBuyCnt(int count)
{
    me.sellCount = count;
    titles.addReached(kSaleTitles, count);
}

void UserData::connectHealActpt(unsigned itemId)
{
    _healItem = itemId;
    _heal.ask(
        "&set_free_setting=" + std::to_string(GameData::getInstance().settings.actptRecover.index) +
        (itemId ? "&heal_actpt_item_id=" + std::to_string(itemId) : ""));
}

bool UserData::checkConnectHealActpt()
{
    const auto book = [this](const Reply& reply) {
        if (!reply.isBookable()) return selectDataLoad({&dataColumns, &actionPointColumns, &items});
        const int price =
            static_cast<int>(GameData::getInstance().getStoneNum(StoneUse::Heal, me.freeHeals));
        if (_healItem) items.setItemData(_healItem, -price);
        addStoneNum(me, -std::max(reply.number(1), 0));
        me.freeHeals = reply.number(2);
        me.actionPoints += me.actionPointMax;
        rearmNotifications(*this);
    };
    return _heal.check(book) && checkSelectDataLoad();
}

bool UserData::expectsLoginStamp() const
{
    return isLoginStampDue(me, tutorial) || (tutorial.isDone() && hasDayBegun());
}

bool UserData::requestLoginStampIfDue() const
{
    if (!expectsLoginStamp()) return false;
    GameData::getInstance().loginStampPending = true;
    return true;
}

void UserData::markLoginStampSeen()
{
    me.loginStamp = 0;
    // Until the server has heard of it, the card can come up again.
    dataUpdate.sendUnawaited({{DataColumn::LoginStamp, "0"}}, true);
}

void UserData::selectStampAndMail()
{
    stampColumns.select();
    mail.select();
}

// --- The account on this device

bool UserData::baseInit()
{
    if (unsavedId != 0) {
        me.ownId = unsavedId;
        return false;
    }
    if (!readFileUserIDAgent()) return false;
    checkUserAgentVersion();
    return true;
}

bool UserData::readFileUserIDAgent()
{
    // A power failure can leave a file of zeros.
    if (!CPPMyStd::readRecord(savedFile::kOwnId, me.ownId) || me.ownId == 0) return false;
    engine::log("ownID:%u", me.ownId);
    me.userAgent = CPPMyStd::readFile(savedFile::kUserAgent).value_or("");
    return !me.userAgent.empty();
}

// Hands the account to the server link, with a new user agent after an update of the application.
void UserData::checkUserAgentVersion()
{
    const bool isOutdated = versionIn(me.userAgent) != ObjCMyStd::getPList();
    if (isOutdated) me.userAgent = ObjCMyStd::createUserAgent(me.ownId);
    HttpConnection::getInstance().setPlayer(me.userAgent, me.ownId);
    if (!isOutdated) return;
    // If the write fails, the next launch finds the old user agent and tries again.
    CPPMyStd::writeFile(savedFile::kUserAgent, me.userAgent);
    dataUpdate.sendUnawaited({{DataColumn::UserAgent, CPPMyStd::urlEncode(me.userAgent)}});
}

void UserData::registUserIDPass()
{
    // An account that was only half written is still the player's.
    if (me.ownId != 0) {
        keepAccount(me.ownId);
        return;
    }
    if (holdsAccount()) {
        showServerNotice(Notice::ConnectError, kRegistrationFailed, "");
        return;
    }
    HttpConnection::getInstance().setPlayer(ObjCMyStd::createUserAgent(0), 0);
    _registration.ask();
}

bool UserData::checkRegistUserIDPass()
{
    _registration.check([this](const Reply& reply) {
        if (!holdsAccountId(reply)) {
            engine::warn("A new account needs an id from 1 to 4294967295, not \"%.40s\"",
                         std::string(reply.text(1)).c_str());
            showServerNotice(Notice::ConnectError, kRegistrationFailed, "");
            return;
        }
        const unsigned ownId = reply.id(1);
        engine::log("ownID:%u", ownId);
        settings.password.clear();
        keepAccount(ownId);
    });
    return me.ownId != 0 && unsavedId == 0;
}

void UserData::keepAccount(std::uint32_t ownId)
{
    if (!writeFileUserIDAgent(ownId, ObjCMyStd::createUserAgent(ownId)))
        showServerNotice(Notice::ConnectError, kRegistrationFailed, "");
}

bool UserData::writeFileUserIDAgent(std::uint32_t ownId, const std::string& userAgent)
{
    me.ownId = ownId;
    me.userAgent = userAgent;
    HttpConnection::getInstance().setPlayer(userAgent, ownId);
    // Deleted first, so that a kill can't leave the previous account's user agent beside the new
    // id.
    CPPMyStd::deleteFile(savedFile::kUserAgent);
    const bool hasId = CPPMyStd::writeRecord(savedFile::kOwnId, ownId);
    const bool hasAgent = CPPMyStd::writeFile(savedFile::kUserAgent, userAgent);
    if (!hasId) engine::warn("ユーザーID書き込出し失敗");
    if (!hasAgent) engine::warn("ユーザーエージェント書き込出し失敗");
    unsavedId = hasId && hasAgent ? 0 : ownId;
    return unsavedId == 0;
}

// --- Loading

void UserData::init()
{
    _dayAsked = engine::gameClock().uptime();
    selectDataLoad({&dataColumns, &charaColumns,   &levels,   &settingColumns, &stoneBuyBonus,
                    &items,       &adventure,      &make,     &land,           &unions,
                    &monsters,    &weapons,        &titles,   &parties,        &mail,
                    &avatars,     &rareCharacters, &appPacks, &monstersQuest,  &loginBonus});
}

bool UserData::hasDayBegun() const
{
    const auto dayOf = [](std::time_t time) {
        return CPPMyStd::unixTimeToDate(time - kDayDelay).substr(0, std::size("2015-08-01") - 1);
    };
    const std::time_t now = GameData::getInstance().getSystemTime();
    return dayOf(now) != dayOf(now - (engine::gameClock().uptime() - _dayAsked));
}

LoadQueue::Tables UserData::dailyTables()
{
    _dayAsked = engine::gameClock().uptime();
    return {&dataColumns, &loginBonus, &adventure, &presents, &mail};
}

int UserData::checkRequestData(int weight)
{
    return checkSelectDataLoad() ? weight : getSelectDataLoadProgress(weight);
}

// While tables are loading: `weight` rounded down to a multiple of their number. The bar is meant
// to wait there until all have come.
int UserData::getSelectDataLoadProgress(int weight) const
{
    const int total = static_cast<int>(_loadQueue.total());
    return weight / total * total;
}
