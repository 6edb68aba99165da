#include "standin/server/Days.h"

#include <algorithm>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr long kStamps = 10;  // on a card
constexpr long kAnniversaryDays = 50;
constexpr long kTutorialEnd = 7;

// A numbered column of the player's record, as a number.
class Column
{
public:
    Column(Player& player, const std::string& table, const std::string& number)
        : _value(player.column(table, number))
    {
    }
    operator long() const { return _value ? number(*_value) : 0; }
    Column& operator=(long value)
    {
        if (_value) *_value = std::to_string(value);
        return *this;
    }

private:
    std::string* const _value;
};

void recoverActionPoints(Call& call)
{
    Player& player = call.player();
    Column points(player, "user_chara", chara::kActionPoints);
    const long most = Column(player, "user_chara", chara::kMostActionPoints);
    std::string* const since = player.column("user_chara", chara::kActionPointsSince);
    const long pace = number(call.data.define("ACTPT_REC_TIME"));
    if (!since || pace <= 0) return;
    const long gained = std::max(call.now - readDate(*since), 0L) / pace;
    if (points >= most) {
        *since = dateText(call.now);
    } else if (gained > 0) {
        const bool isFull = points + gained >= most;
        *since = dateText(isFull ? call.now : readDate(*since) + gained * pace);
        points = std::min(points + gained, most);
    }
}

// The value is an amount of money, or the id of anything else.
void sendPrize(Call& call, const std::string& headline, const std::string& words,
               const std::string& kindNumber, const std::string& value)
{
    const std::string kind = kindName(kindNumber, call.data);
    if (kind.empty()) return;
    const bool isThing = kind == "ITEM" || kind == "MONSTER" || kind == "AVATAR";
    Belongings(call).send(headline, words,
                          {kind, isThing ? value : "0", isThing ? 1 : number(value)});
}

void stampCard(Call& call)
{
    Column cell(call.player(), "user_data", "16");
    cell = cell % kStamps + 1;
    const Row prize = find(call.table("settings/6"), std::to_string(cell));
    sendPrize(call, "ログインスタンプ", "スタンプのごほうびを、どうぞ。", text(prize, 1),
              text(prize, 2));
}

// After the last day the second half comes again.
void rewardDaysInRow(Call& call)
{
    Table days = call.table("settings/10");
    if (days.empty()) return;
    const long half = number(days[0], 3) - 1;
    long day = Column(call.player(), "user_data", "10");
    if (day > number(days[0], 4) && half > 0) day = half + (day - 1) % half + 1;
    days.erase(days.begin());
    if (const Row* const prize = find(days, 4, std::to_string(day)))
        sendPrize(call, "連続ログインボーナス", "毎日のごほうびです。", (*prize)[1], (*prize)[2]);
}

// Returns true when there was a reward.
bool rewardDaysDuringAWhile(Call& call)
{
    constexpr std::size_t kFirst = 5;
    constexpr std::size_t kWidth = 9;
    const Table bonuses = call.table("settings/20");
    bool isRewarded = false;
    for (const Row& total : call.player().table("log_ins")) {
        const auto place = static_cast<std::size_t>(number(total, 1)) - 1;
        if (place >= bonuses.size()) continue;
        const Row& bonus = bonuses[place];
        for (std::size_t at = kFirst; at + 2 < bonus.size(); at += kWidth) {
            if (bonus[at] != text(total, 2)) continue;
            sendPrize(call, bonus[1], "ログインのごほうびです。", bonus[at + 1], bonus[at + 2]);
            isRewarded = true;
        }
    }
    return isRewarded;
}

// How the game tells of the day: on the stamp screen (1), there with a total bonus (3), and one
// more with the days since registration. On the card's last cell it tells at home instead.
long stampKind(Call& call, bool hasTotalBonus)
{
    if (Column(call.player(), "user_data", "16") == kStamps)
        return number(call.data.define("LOGIN_STAMP_MOVIE_OFF"));
    const long days = Column(call.player(), "user_data", "29");
    const bool isAnniversary = days > 0 && days % kAnniversaryDays == 0;
    return (hasTotalBonus ? 3 : 1) + (isAnniversary ? 1 : 0);
}

void beginDay(Call& call)
{
    Player& player = call.player();
    std::string* const last = player.column("user_data", "17");
    const std::string today = dateText(call.now).substr(0, 10);
    if (!last || last->substr(0, 10) >= today) return;

    const bool isInRow = last->substr(0, 10) == workOutDate("today-1d as %Y-%m-%d", call.now);
    *last = dateText(call.now);
    for (const char* days : {"10", "22"}) {
        Column column(player, "user_data", days);
        column = isInRow ? column + 1 : 1;
    }
    // Days of the mission and since registration, and a turn at the slot.
    for (const char* counter : {"9", "11", "29"}) {
        Column column(player, "user_data", counter);
        column = column + 1;
    }
    // Allies can get presents and cheers again.
    player.table("presents_sent").clear();
    for (Row& ally : player.table("allies")) {
        set(ally, 2, 0);
    }
    for (Row& total : player.table("log_ins")) {
        set(total, 2, number(total, 2) + 1);
    }
    if (Column(player, "user_data", "5") < kTutorialEnd) return;
    stampCard(call);
    rewardDaysInRow(call);
    Column(player, "user_data", "21") = stampKind(call, rewardDaysDuringAWhile(call));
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
