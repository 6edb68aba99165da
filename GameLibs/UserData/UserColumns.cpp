#include "GameLibs/UserData/UserColumns.h"

#include <algorithm>
#include <bitset>
#include <cstddef>
#include <ctime>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"

// A record of the requested `columns`, with each piece at the index of its column.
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

    // Each takes over a column that the server has sent, and leaves the value as it is without one.
    void read(std::size_t column, int& value) const
    {
        if (has(column)) value = number(column);
    }
    void read(std::size_t column, unsigned& value) const
    {
        if (has(column)) value = id(column);
    }
    void read(std::size_t column, std::time_t& value) const
    {
        if (has(column)) value = date(column);
    }
    void read(std::size_t column, std::string& value) const
    {
        if (has(column)) value = text(column);
    }
    template <std::size_t Size>
    void read(std::size_t column, std::bitset<Size>& flags) const
    {
        if (has(column)) flags = static_cast<unsigned>(CPPMyStd::string2ToInt10(text(column)));
    }
    // A negative count of stones has overflowed, and counts as the maximum.
    void readStones(std::size_t column, int& stones) const
    {
        const int sent = number(column);
        if (has(column)) stones = sent < 0 ? kMostStones : std::min(sent, kMostStones);
    }

private:
    // An empty piece that was sent points into the record.
    bool has(std::size_t column) const { return text(column).data() != nullptr; }
};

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

// --- Possessions and achievements

UserDataColumns::UserDataColumns(UserData& user)
    : UserDataColumns(user, "UserDataSelect",
                      {2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 16, 17,
                       18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31})
{
}

UserDataColumns::UserDataColumns(UserData& user, const char* tag, std::vector<int> columns,
                                 std::size_t optional)
    : UserColumns(user, "/user_data/select.php", tag, std::move(columns), optional)
{
}

void UserDataColumns::readColumns(const ColumnRow& row)
{
    _UserBaseData& me = _user.me;
    TutorialData& tutorial = _user.tutorial;
    row.readStones(2, me.paidStones);
    row.read(3, me.gold);
    row.read(4, me.guestReward);
    row.read(5, tutorial.tutorialNum);
    row.read(6, tutorial.tutorialFlg);
    row.read(7, me.materialSpins);
    row.read(8, me.freeGoldSummons);
    row.read(9, me.loginCount);
    row.read(10, me.loginDays);
    row.read(11, me.medals);
    row.read(13, me.registeredAt);
    row.read(16, me.stampDay);
    row.read(21, me.loginStamp);
    row.read(22, me.bonusDays);
    row.readStones(23, me.freeStones);
    row.read(24, me.freeStyleChanges);
    row.read(25, me.freeSkillChanges);
    row.read(26, tutorial.tutorialFlgMission);
    row.read(27, me.freeHeals);
    row.read(28, tutorial.biginnerFlg);
    row.read(29, me.daysSinceStart);
    row.read(31, me.souls);
}

// --- The profile

UserCharaColumns::UserCharaColumns(UserData& user)
    : UserCharaColumns(user, "UserCharaSelect",
                       {2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17})
{
}

UserCharaColumns::UserCharaColumns(UserData& user, const char* tag, std::vector<int> columns)
    : UserColumns(user, "/user_chara/select.php", tag, std::move(columns))
{
}

void UserCharaColumns::readColumns(const ColumnRow& row)
{
    _UserBaseData& me = _user.me;
    row.read(2, me.name);
    row.read(5, me.exp);
    row.read(6, me.level);
    for (std::size_t i = 0; i < me.extensions.size(); ++i) {
        row.read(CharaColumn::FirstExtension + i, me.extensions[i]);
    }
    row.read(12, me.actionPoints);
    row.read(13, me.actionPointMax);
    row.read(14, me.recoveredAt);
    row.read(15, me.sellCount);
    row.read(16, me.titleId);
    row.read(17, me.avatarId);
}

// --- Settings

// An older record lacks the last three columns.
UserSettingColumns::UserSettingColumns(UserData& user)
    : UserColumns(user, "/user_setting/select.php", "UserSettingSelect",
                  {2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, 3)
{
}

std::string UserSettingColumns::fields() const
{
    return UserColumns::fields() + (GameData::getInstance().otherDevice ? "&cid_skip=1" : "");
}

void UserSettingColumns::readColumns(const ColumnRow& row)
{
    _UserSetting& settings = _user.settings;
    row.read(2, settings.password);
    row.read(3, settings.reviewed);
    row.read(4, settings.transferLocked);
    row.read(5, settings.music);
    row.read(6, settings.effects);
    row.read(7, settings.makeNotices);
    row.read(8, settings.actionNotices);
    row.read(9, settings.eventNotices);
    row.read(10, settings.clientText);
    row.read(11, settings.reviewedVersion);
    row.read(12, settings.repeatDialogues);

    // The platform writes this file, and the server keeps a copy of its text.
    const std::string written = CPPMyStd::readFile(savedFile::kClientText).value_or("");
    if (written.empty() || written == settings.clientText) return;
    settings.clientText = written;
    // If the server never hears of it, the next launch finds the old copy and tries again.
    _user.settingUpdate.sendUnawaited({{SettingColumn::ClientText, CPPMyStd::urlEncode(written)}},
                                      true);
}
