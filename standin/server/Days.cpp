#include "standin/server/Days.h"

#include <algorithm>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr long kStamps = 10;  // on a card
constexpr long kAnniversaryDays = 50;
constexpr long kTutorialEnd = 7;

constexpr std::size_t kDaysLoggedIn = 2;  // in the player's table "log_ins"
// In the tables of stamps and of days in a row.
enum Prize : std::size_t { kPrizeKind = 1, kPrizeValue, kPrizeDay = 4 };
// In the table of total log-in bonuses.
enum TotalBonus : std::size_t { kName = 1, kFrom, kFirstReward = 5 };

void recoverActionPoints(Call& call)
{
    std::string* const since = call.player().column(chara::kTable, chara::kActionPointsSince);
    const long pace = number(call.data.define("ACTPT_REC_TIME"));
    if (!since || pace <= 0) return;
    std::string& points = call.charaColumn(chara::kActionPoints);
    const long missing = number(call.charaColumn(chara::kMostActionPoints)) - number(points);
    const long gained = std::max(call.now - readDate(*since), 0L) / pace;
    // A date ahead comes from a clock that was wrong for a while.
    if (missing <= 0 || readDate(*since) > call.now) {
        *since = dateText(call.now);
    } else if (gained > 0) {
        *since = dateText(gained >= missing ? call.now : readDate(*since) + gained * pace);
        increase(points, std::min(gained, missing));
    }
}

// The value is an amount of money, or the id of anything else.
void sendPrize(Call& call, const std::string& headline, const std::string& words,
               const std::string& kindNumber, const std::string& value)
{
    const std::string kind = kindName(kindNumber, call.data);
    if (kind.empty()) return;
    const Goods prize = isMoney(kind) ? Goods{kind, "0", number(value)} : Goods{kind, value};
    Belongings(call).send(headline, words, prize);
}

void stampCard(Call& call)
{
    std::string& cell = call.dataColumn(userData::kStampCell);
    cell = std::to_string(number(cell) % kStamps + 1);
    const Row prize = find(call.table("settings/6"), cell);
    sendPrize(call, "ログインスタンプ", "スタンプのごほうびを、どうぞ。", text(prize, kPrizeKind),
              text(prize, kPrizeValue));
}

// After the table's last day its second half repeats. Its first row says where that begins.
void rewardDaysInRow(Call& call)
{
    enum : std::size_t { kRepeatFrom = 3, kLastDay };
    Table days = call.table("settings/10");
    if (days.empty()) return;
    const long half = number(days[0], kRepeatFrom) - 1;
    long day = number(call.dataColumn(userData::kLoginDays));
    if (day > number(days[0], kLastDay) && half > 0) day = half + (day - 1) % half + 1;
    days.erase(days.begin());
    if (const Row* const prize = find(days, kPrizeDay, std::to_string(day)))
        sendPrize(call, "連続ログインボーナス", "毎日のごほうびです。", (*prize)[kPrizeKind],
                  (*prize)[kPrizeValue]);
}

// Counts today for each total log-in bonus that is running. One that is over is forgotten: its row
// may come again with other dates.
void countTotalDays(Call& call)
{
    const Table bonuses = call.table("settings/20");
    Table& totals = call.player().table("log_ins");
    for (std::size_t i = 0; i < bonuses.size(); ++i) {
        const std::string place = std::to_string(i + 1);
        if (isWithinDates(bonuses[i], kFrom, call.now)) {
            increase(findOrAdd(totals, kKey, {"0", place, "0"}), kDaysLoggedIn);
        } else {
            std::erase_if(totals, [&](const Row& total) { return total[kKey] == place; });
        }
    }
}

// Mails the total log-in bonuses that are due today. Returns true when there was one.
bool rewardTotalDays(Call& call)
{
    constexpr std::size_t kRewardColumns = 9;  // day, kind, value, and six more
    const Table bonuses = call.table("settings/20");
    bool isRewarded = false;
    for (const Row& total : call.player().table("log_ins")) {
        const auto place = static_cast<std::size_t>(number(total, kKey)) - 1;
        if (place >= bonuses.size() || !isWithinDates(bonuses[place], kFrom, call.now)) continue;
        const Row& bonus = bonuses[place];
        for (std::size_t at = kFirstReward; at + 2 < bonus.size(); at += kRewardColumns) {
            if (bonus[at] != text(total, kDaysLoggedIn)) continue;
            sendPrize(call, bonus[kName], "ログインのごほうびです。", bonus[at + 1], bonus[at + 2]);
            isRewarded = true;
        }
    }
    return isRewarded;
}

// How the game shows the day's stamp: 1 on the stamp screen, 3 there with a total bonus; 2 and 4
// add the days since registration. The card's last cell is shown in a popup at home.
long stampKind(Call& call, bool hasTotalBonus)
{
    if (number(call.dataColumn(userData::kStampCell)) == kStamps)
        return number(call.data.define("LOGIN_STAMP_MOVIE_OFF"));
    const long days = number(call.dataColumn(userData::kDaysRegistered));
    const bool isAnniversary = days > 0 && days % kAnniversaryDays == 0;
    return (hasTotalBonus ? 3 : 1) + (isAnniversary ? 1 : 0);
}

void beginDay(Call& call)
{
    Player& player = call.player();
    std::string* const last = player.column(userData::kTable, userData::kStampDate);
    const std::string lastDay = last ? cut(*last, ' ').front() : "";
    // At midnight one request may overtake another, so the last day can be tomorrow. A later one
    // comes from a clock that was wrong for a while.
    if (!last || (lastDay >= dayText(call.now) && lastDay <= dayText(call.now + kDaySeconds)))
        return;

    const bool isInRow = lastDay == workOutDate("today-1d as %Y-%m-%d", call.now);
    *last = dateText(call.now);
    for (const char* counter :
         {userData::kMissionDays, userData::kMedals, userData::kDaysRegistered}) {
        increase(call.dataColumn(counter));
    }
    call.dataColumn(userData::kFreeHealsUsed) = "0";
    // Allies can get presents and cheers again.
    player.table("presents_sent").clear();
    for (Row& ally : player.table("allies")) {
        set(ally, ally::kCheered, 0);
    }

    // The tutorial ends with the first day's card and rewards, however many days it took.
    if (number(call.dataColumn(userData::kTutorialStep)) < kTutorialEnd) return;
    for (const char* days : {userData::kLoginDays, userData::kDaysInRow}) {
        if (!isInRow) call.dataColumn(days) = "0";
        increase(call.dataColumn(days));
    }
    countTotalDays(call);
    stampCard(call);
    rewardDaysInRow(call);
    const bool hasTotalBonus = rewardTotalDays(call);
    call.dataColumn(userData::kStampKind) = std::to_string(stampKind(call, hasTotalBonus));
}

}  // namespace

Script inTime(Script script)
{
    return [script = std::move(script)](Call& call) {
        beginDay(call);
        recoverActionPoints(call);
        return script(call);
    };
}

}  // namespace standin
