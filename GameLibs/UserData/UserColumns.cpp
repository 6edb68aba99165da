#include "GameLibs/UserData/UserColumns.h"

#include <algorithm>
#include <cstddef>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// A record of the requested `columns`, with each piece at the index of its column. The row ends
// with the highest column that the server sent.
class ColumnRow : public Row
{
public:
    ColumnRow(std::string_view record, const std::vector<int>& columns)
    {
        const Row pieces(record, "@");
        for (std::size_t i = 0; i < std::min(columns.size(), pieces.size()); ++i) {
            const auto column = static_cast<std::size_t>(columns[i]);
            _pieces.resize(std::max(_pieces.size(), column + 1));
            _pieces[column] = pieces.text(i);
        }
    }
};

// A negative count of stones has overflowed, and counts as the maximum.
int stones(int number)
{
    return number < 0 ? kMostStones : std::min(number, kMostStones);
}

unsigned bits(std::string_view digits)
{
    return static_cast<unsigned>(CPPMyStd::string2ToInt10(digits));
}

void readStones(_UserBaseData& me, const Row& row)
{
    me.paidStones = stones(row.number(2));
    me.freeStones = stones(row.number(23));
}

// Reads the columns that the server changes as a side effect of many other requests.
void readStamps(_UserBaseData& me, const Row& row)
{
    me.stampDay = row.number(16);
    me.loginStamp = row.number(21);
    me.bonusDays = row.number(22);
}

}  // namespace

UserColumns::UserColumns(UserData& user, const char* path, const char* tag,
                         std::vector<int> columns, std::size_t optional)
    : UserTable(user,
                {.path = path, .tag = tag, .reply = Content::record(columns.size() - optional)}),
      _columns(std::move(columns))
{
}

std::string UserColumns::fields() const
{
    return "&column_no=" + CPPMyStd::join(_columns);
}

void UserColumns::read(const Reply& reply)
{
    if (reply.size() > 2) readColumns(ColumnRow(reply.text(2), _columns));
}

UserDataColumns::UserDataColumns(UserData& user)
    : UserColumns(user, "/user_data/select.php", "UserDataSelect",
                  {2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 16, 17,
                   18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31})
{
}

void UserDataColumns::readColumns(const Row& row)
{
    _UserBaseData& me = _user.me;
    readStamps(me, row);
    readStones(me, row);
    me.gold = row.number(3);
    me.guestReward = row.number(4);
    _user.tutorial.tutorialNum = row.number(5);
    _user.tutorial.tutorialFlg = bits(row.text(6));
    me.materialSpins = row.number(7);
    me.freeGoldSummons = row.number(8);
    me.loginCount = row.number(9);
    me.loginDays = row.number(10);
    me.medals = row.number(11);
    me.registeredAt = row.date(13);
    me.freeStyleChanges = row.number(24);
    me.freeSkillChanges = row.number(25);
    _user.tutorial.tutorialFlgMission = bits(row.text(26));
    me.freeHeals = row.number(27);
    _user.tutorial.biginnerFlg = bits(row.text(28));
    me.daysSinceStart = row.number(29);
    me.souls = row.number(31);
}

UserStampColumns::UserStampColumns(UserData& user)
    : UserColumns(user, "/user_data/select.php", "UserDataSelectStamp", {16, 17, 18, 21, 22, 0}, 1)
{
}

void UserStampColumns::readColumns(const Row& row)
{
    readStamps(_user.me, row);
}

UserStoneColumns::UserStoneColumns(UserData& user)
    : UserColumns(user, "/user_data/select.php", "UserDataSelectStones", {2, 23})
{
}

void UserStoneColumns::readColumns(const Row& row)
{
    readStones(_user.me, row);
}

UserGoldColumns::UserGoldColumns(UserData& user)
    : UserColumns(user, "/user_data/select.php", "UserDataSelectGold",
                  {DataColumn::Gold, DataColumn::GuestReward})
{
}

void UserGoldColumns::readColumns(const Row& row)
{
    _user.me.gold = row.number(DataColumn::Gold);
    _user.me.guestReward = row.number(DataColumn::GuestReward);
}

// For no reward the server may reply with nothing.
UserGuestRewardColumn::UserGuestRewardColumn(UserData& user)
    : UserColumns(user, "/user_data/select.php", "SelectUserDataGuestReward",
                  {DataColumn::GuestReward}, 1)
{
}

void UserGuestRewardColumn::select(bool ignoresCommonProcessing)
{
    engine::log("ゲスト報酬取得");
    UserColumns::select(ignoresCommonProcessing);
}

void UserGuestRewardColumn::readColumns(const Row& row)
{
    _user.me.guestReward = row.number(DataColumn::GuestReward);
    engine::log("ゲスト報酬:%d", _user.me.guestReward);
}

UserCharaColumns::UserCharaColumns(UserData& user)
    : UserColumns(user, "/user_chara/select.php", "UserCharaSelect",
                  {2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17})
{
}

void UserCharaColumns::readColumns(const Row& row)
{
    _UserBaseData& me = _user.me;
    me.name = row.text(2);
    me.exp = row.number(5);
    me.level = row.number(6);
    for (std::size_t i = 0; i < me.extensions.size(); ++i) {
        me.extensions[i] = row.number(CharaColumn::FirstExtension + i);
    }
    me.actionPoints = row.number(12);
    me.actionPointMax = row.number(13);
    me.recoveredAt = row.date(14);
    me.sellCount = row.number(15);
    me.titleId = row.id(16);
    me.avatarId = row.id(17);
}

UserActionPointColumns::UserActionPointColumns(UserData& user)
    : UserColumns(user, "/user_chara/select.php", "SelectUserCharaActpt", {12, 14})
{
}

void UserActionPointColumns::readColumns(const Row& row)
{
    _user.me.actionPoints = row.number(12);
    _user.me.recoveredAt = row.date(14);
}

UserSettingColumns::UserSettingColumns(UserData& user)
    : UserColumns(user, "/user_setting/select.php", "UserSettingSelect",
                  {2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, 3)
{
}

std::string UserSettingColumns::fields() const
{
    return UserColumns::fields() + (GameData::getInstance().otherDevice ? "&cid_skip=1" : "");
}

void UserSettingColumns::readColumns(const Row& row)
{
    _UserSetting& settings = _user.settings;
    settings = {
        .password = std::string(row.text(2)),
        .reviewed = row.number(3),
        .transferLocked = row.number(4),
        .music = row.number(5),
        .effects = row.number(6),
        .makeNotices = row.number(7),
        .actionNotices = row.number(8),
        .eventNotices = row.number(9),
        // An older record lacks the last three columns.
        .clientText = row.size() > 10 ? std::string(row.text(10)) : settings.clientText,
        .reviewedVersion = row.size() > 11 ? std::string(row.text(11)) : settings.reviewedVersion,
        .repeatDialogues = row.size() > 12 ? row.number(12) : settings.repeatDialogues,
    };

    // The platform writes this file, and the server keeps a copy of its text.
    const std::string written = CPPMyStd::readFile(savedFile::kClientText).value_or("");
    if (written.empty() || written == settings.clientText) return;
    settings.clientText = written;
    _user.settingUpdate.sendUnawaited({{SettingColumn::ClientText, CPPMyStd::urlEncode(written)}});
}
