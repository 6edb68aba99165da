#include "GameLibs/Stage/MotionTable.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Stage/Character.h"

namespace MotionTable {

namespace {

constexpr unsigned kSmith = 4;

constexpr Moment kOrdinaryMoments[] = {
    {Motion::Throw, 0.45f, kThrows | kSwishes},
    {Motion::Lunge, 0.35f, kHits},
};
constexpr Moment kHeroMoments[] = {
    {Motion::HeroThrow, 0.30f, kSwishes}, {Motion::HeroThrow, 0.33f, kSplashes},
    {Motion::HeroThrow, 0.37f, kSwishes}, {Motion::HeroThrow, 0.40f, kSplashes},
    {Motion::HeroThrow, 0.46f, kSwishes}, {Motion::HeroThrow, 0.49f, kSplashes},
    {Motion::HeroThrow, 0.67f, kSwishes}, {Motion::HeroThrow, 0.78f, kHits},
};
constexpr Moment kSmithMoments[] = {{18, 0.78f, kCounts}, {20, 0.78f, kCounts}};

// Each tribe has an attack and, but for humans, a stronger one that takes the same time.
struct Attack
{
    const char* tribe;
    std::vector<int> motions;
    float hit;
    std::vector<float> counts;
};
const Attack kAttacks[] = {
    {"MONSTER_TYPE_UNDEAD", {22, 35}, 0.43f, {0.89f, 0.91f}},
    {"MONSTER_TYPE_DEVIL", {23, 36}, 0.37f, {0.85f, 0.92f}},
    {"MONSTER_TYPE_SPECTER", {24, 37}, 0.44f, {0.90f, 0.91f}},
    {"MONSTER_TYPE_BEELZEBUB", {25, 38}, 0.41f, {0.93f, 0.97f}},
    {"MONSTER_TYPE_MACHINE", {26, 39}, 0.58f, {0.18f, 0.40f, 0.90f}},
    {"MONSTER_TYPE_HUMAN", {33}, 0.69f, {0.91f, 0.96f}},
};

constexpr Start kStarts[] = {
    {0, 16, 5},
    {0, 22, 8},
    {0, 23, 9, -20},
    {0, 24, 10},
    {0, 25, 11, 0, 90},
    {0, 26, 12},
    {0, 33, 5},
    {0, 35, 47},
    {0, 36, 48, -20},
    {0, 37, 49},
    {0, 38, 50, 0, 90},
    {0, 39, 51},
    {0, Motion::Lunge, 0, 0, 90},
    {1, 3, 13},
    {3, 6, 13},
    {3, 7, 44},
    {3, 7, 45},
    {4, 8, 13},
    {5, 4, 13},
};

}  // namespace

std::vector<Moment> moments(unsigned id, int kind, int tribe)
{
    std::vector<Moment> all;
    if (useTypeAdjust(kind) == 0)
        all.assign(std::begin(kOrdinaryMoments), std::end(kOrdinaryMoments));
    if (id == Cast::kHero) all.insert(all.end(), std::begin(kHeroMoments), std::end(kHeroMoments));
    if (id == kSmith) all.insert(all.end(), std::begin(kSmithMoments), std::end(kSmithMoments));
    for (const Attack& attack : kAttacks) {
        if (useTypeAdjust(kind) != 0 || tribe != define(attack.tribe)) continue;
        for (const int motion : attack.motions) {
            all.push_back({motion, attack.hit, kHits | kCounts});
            for (const float count : attack.counts) {
                all.push_back({motion, count, kCounts});
            }
        }
    }
    return all;
}

std::vector<Start> starts(int kind, int motion)
{
    std::vector<Start> all;
    std::copy_if(std::begin(kStarts), std::end(kStarts), std::back_inserter(all),
                 [=](const Start& start) {
                     return start.kind == useTypeAdjust(kind) && start.motion == motion;
                 });
    return all;
}

bool isLast(int kind, int motion)
{
    switch (useTypeAdjust(kind)) {
        case 0:
            return motion == Motion::FallForward || motion == Motion::FallBack ||
                   motion == Motion::Despair;
        case 3:
            return motion == 9;
        case 5:
            return motion == 8;
        default:
            return motion == 7;
    }
}

}  // namespace MotionTable
