#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Scripts.h"

// The game repeats a request whose reply was lost, so each script pays only the first time.
namespace standin {

namespace {

constexpr long kLastStep = 7;
constexpr long kLongestName = 6;  // characters
constexpr long kLastBit = 9;
constexpr long kMissionCount = 9;
constexpr long kSkillLesson = 3;
constexpr long kSkippedLessons = 3;  // refinery, fusion and skills

struct Gift
{
    long step;
    Goods goods;
};
const Gift kStepGifts[] = {
    {2, {"GAME_MONEY", "0", 3000}}, {4, {"ITEM", "200101", 2}},  {4, {"ITEM", "200102", 1}},
    {5, {"REAL_MONEY", "0", 5}},    {6, {"REAL_MONEY", "0", 1}},
};

long parameter(const Call& call, long highest)
{
    const long value = number(call.field("param"));
    if (value < 1 || value > highest) throw Refusal{"PARAM_ERROR", {"no such number"}};
    return value;
}

void seeLesson(Call& call, long lesson)
{
    const bool isNew = setBit(call.dataColumn(userData::kSeenLessons), lesson - 1);
    if (isNew && lesson == kSkillLesson) Belongings(call).add({"REAL_MONEY", "0", 3});
}

// With "all" the player skips the tutorial, and gets the gifts of every lesson that is left.
Fields reachStep(Call& call)
{
    const long step = parameter(call, kLastStep);
    const long before = number(call.dataColumn(userData::kTutorialStep));
    if (step <= before) return {};
    call.dataColumn(userData::kTutorialStep) = std::to_string(step);

    const bool skips = number(call.field("all")) != 0;
    for (const Gift& gift : kStepGifts) {
        const bool isPassed = gift.step > before && gift.step < step;
        if (gift.step == step || (skips && isPassed)) Belongings(call).add(gift.goods);
    }
    for (long lesson = 1; skips && lesson <= kSkippedLessons; ++lesson) {
        seeLesson(call, lesson);
    }
    return {};
}

Fields finishLesson(Call& call)
{
    seeLesson(call, parameter(call, kLastBit + 1));
    return {};
}

// Every third mission brings a prize.
Fields completeMission(Call& call)
{
    std::string& missions = call.dataColumn(userData::kMissions);
    if (!setBit(missions, parameter(call, kMissionCount) - 1)) return {};
    const auto completed = std::ranges::count(missions, '1');
    if (completed == 3) Belongings(call).add({"GAME_MONEY", "0", 10'000});
    if (completed == 6) Belongings(call).add({"REAL_MONEY", "0", 1});
    if (completed == kMissionCount)
        Belongings(call).send("パネルミッション達成", "すべてのパネルがひらきました。",
                              {"MONSTER", "2131"});
    return {};
}

// "," and "@" would cut every reply that carries the name.
Fields checkName(Call& call)
{
    const std::string name = call.field("msg");
    const auto beginsCharacter = [](char byte) { return (byte & 0xc0) != 0x80; };
    if (name.empty()) throw Refusal{"WORD_NONE_ERROR"};
    if (std::ranges::count_if(name, beginsCharacter) > kLongestName)
        throw Refusal{"WORD_LEN_ERROR"};
    if (name.find_first_of(",@\t\r\n") != std::string::npos) throw Refusal{"WORD_NG_ERROR"};
    return {name};
}

Fields setBeginnerFlag(Call& call)
{
    setBit(call.dataColumn(userData::kBeginnerFlags), parameter(call, kLastBit));
    return {};
}

}  // namespace

Scripts tutorialScripts()
{
    return {
        {"/check/name_check.php", checkName},
        {"/tutorial/biginner.php", setBeginnerFlag},
        {"/tutorial/tutorial_main.php", reachStep},
        {"/tutorial/tutorial_mission.php", completeMission},
        {"/tutorial/tutorial_sub.php", finishLesson},
    };
}

}  // namespace standin
