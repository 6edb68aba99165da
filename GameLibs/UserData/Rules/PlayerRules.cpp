#include "GameLibs/UserData/Rules/PlayerRules.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "Classes/MasterData/LevelMasters.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserLvData.h"

namespace {

constexpr int kMostActionPoints = 999;

bool add(int& amount, int change, std::string_view limit)
{
    const std::int64_t sum = std::int64_t{amount} + change;
    if (sum < 0) return false;
    amount = static_cast<int>(std::min<std::int64_t>(sum, defineLimit(limit)));
    return true;
}

}  // namespace

// --- Currency

bool addGold(_UserBaseData& me, int gold)
{
    return add(me.gold, gold, "USER_DATA_GAME_MONEY_MAX");
}

bool addSoul(_UserBaseData& me, int souls)
{
    return add(me.souls, souls, "USER_DATA_SOUL_MAX");
}

bool addMedal(_UserBaseData& me, int medals)
{
    return add(me.medals, medals, "USER_DATA_LOGIN_MEDAL_MAX");
}

bool addStoneNum(_UserBaseData& me, int stones, bool paid)
{
    const std::int64_t owned = std::int64_t{me.paidStones} + me.freeStones;
    if (stones >= 0) {
        if (owned > kMostStones) return false;
        (paid ? me.paidStones : me.freeStones) += stones;
        return true;
    }
    if (owned + stones < 0) return false;
    const int rest = me.freeStones + stones;
    me.freeStones = std::max(rest, 0);
    me.paidStones += std::min(rest, 0);
    return true;
}

// --- Action points

void addActpt(_UserBaseData& me, int points, std::time_t now)
{
    const int sum = me.actionPoints + points;
    if (sum >= 0 && me.actionPoints >= me.actionPointMax) me.recoveredAt = now;
    me.actionPoints = std::max(sum, 0);
}

void addActptMax(_UserBaseData& me, int points)
{
    me.actionPointMax = std::clamp(me.actionPointMax + points, 0, kMostActionPoints);
    me.actionPoints = std::max(me.actionPoints, me.actionPointMax);
}

void checkActpt(_UserBaseData& me, std::time_t now)
{
    const int seconds = define("ACTPT_REC_TIME");
    if (now - me.recoveredAt < seconds) return;
    if (me.actionPoints + 1 < me.actionPointMax) {
        ++me.actionPoints;
        me.recoveredAt += seconds;
    } else {
        me.actionPoints = me.actionPointMax;
        me.recoveredAt = now;
    }
}

// --- Experience

int addExp(_UserBaseData& me, int gain, const ExperienceMaster& experience,
           const UserLvData& levels)
{
    const int before = me.level;
    std::int64_t left = gain;
    const int last = defineLimit("USER_CHARA_LV_MAX");
    while (left > 0 && me.level < last) {
        const int needed = experience.at(me.level);
        if (needed == 0 || me.exp == needed) break;  // the table has no further level
        const std::int64_t step = std::min(left, std::int64_t{needed} - me.exp);
        left -= step;
        me.exp = static_cast<int>(me.exp + step);
        if (me.exp < needed) break;

        ++me.level;
        me.exp = 0;
        me.actionPointMax += levels.find(static_cast<unsigned>(me.level)).actionPointMax;
        me.actionPoints = std::max(me.actionPoints, me.actionPointMax);
    }
    return me.level - before;
}

// --- The log-in stamp

bool isLoginStampDue(const _UserBaseData& me, const TutorialData& tutorial)
{
    return me.loginStamp != 0 && tutorial.isDone() &&
           static_cast<unsigned>(me.loginStamp) <
               static_cast<unsigned>(define("LOGIN_STAMP_MOVIE_OFF"));
}
