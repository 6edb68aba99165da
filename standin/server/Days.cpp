#include "standin/server/Days.h"

#include <algorithm>

#include "standin/server/Belongings.h"

namespace standin {

namespace {

constexpr long kStamps = 10;  // on a card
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
    Column points(player, "user_chara", "12");
    const long most = Column(player, "user_chara", "13");
    std::string* const since = player.column("user_chara", "14");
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

void stampCard(Call& call)
{
    Player& player = call.player();
    Column cell(player, "user_data", "16");
    cell = cell % kStamps + 1;
    const Row prize = find(call.table("settings/6"), std::to_string(cell));
    const std::string kind = kindName(text(prize, 1), call.data);
    if (kind.empty()) return;
    const bool isItem = kind == "ITEM";
    Belongings(call).send("ログインスタンプ", "今日も、ようこそ。スタンプのごほうびです。",
                          {kind, isItem ? prize[2] : "0", isItem ? 1 : number(prize, 2)});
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
    for (Row& total : player.table("log_ins")) {
        set(total, 2, number(total, 2) + 1);
    }
    if (Column(player, "user_data", "5") < kTutorialEnd) return;
    stampCard(call);
    Column(player, "user_data", "21") = 1;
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
