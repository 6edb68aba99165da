#include "GameLibs/Stage/MotionTable.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Stage/WalkIn.h"

namespace MotionTable {

namespace {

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
constexpr Moment kSmithMoments[] = {{Motion::Hammer, 0.78f, kCounts},
                                    {Motion::HammerLastBlow, 0.78f, kCounts}};

// Each tribe has an attack and, but for humans, a stronger one that takes the same time.
struct Attack
{
    const char* tribe;
    std::vector<int> motions;
    float hit;  // hit and counts are parts of the motion's length
    std::vector<float> counts;
};
const Attack kAttacks[] = {
    {"MONSTER_TYPE_UNDEAD",
     {Motion::UndeadAttack, Motion::UndeadStrongAttack},
     0.43f,
     {0.89f, 0.91f}},
    {"MONSTER_TYPE_DEVIL", {Motion::DevilAttack, Motion::DevilStrongAttack}, 0.37f, {0.85f, 0.92f}},
    {"MONSTER_TYPE_SPECTER",
     {Motion::SpecterAttack, Motion::SpecterStrongAttack},
     0.44f,
     {0.90f, 0.91f}},
    {"MONSTER_TYPE_BEELZEBUB",
     {Motion::BeelzebubAttack, Motion::BeelzebubStrongAttack},
     0.41f,
     {0.93f, 0.97f}},
    {"MONSTER_TYPE_MACHINE",
     {Motion::MachineAttack, Motion::MachineStrongAttack},
     0.58f,
     {0.18f, 0.40f, 0.90f}},
    {"MONSTER_TYPE_HUMAN", {Motion::Leap}, 0.69f, {0.91f, 0.96f}},
};

constexpr Start kStarts[] = {
    {body::kOrdinary, Motion::Crash, 5},
    {body::kOrdinary, Motion::UndeadAttack, 8},
    {body::kOrdinary, Motion::DevilAttack, 9, -20},
    {body::kOrdinary, Motion::SpecterAttack, 10},
    {body::kOrdinary, Motion::BeelzebubAttack, 11, 0, 90},
    {body::kOrdinary, Motion::MachineAttack, 12},
    {body::kOrdinary, Motion::Leap, 5},
    {body::kOrdinary, Motion::UndeadStrongAttack, 47},
    {body::kOrdinary, Motion::DevilStrongAttack, 48, -20},
    {body::kOrdinary, Motion::SpecterStrongAttack, 49},
    {body::kOrdinary, Motion::BeelzebubStrongAttack, 50, 0, 90},
    {body::kOrdinary, Motion::MachineStrongAttack, 51},
    {body::kOrdinary, Motion::Lunge, 0, 0, 90},
    // The large bosses number their motions in their own way.
    {body::kDragon, 3, 13},
    {body::kGolem, 6, 13},
    {body::kGolem, 7, 44},
    {body::kGolem, 7, 45},
    {body::kVajura, 8, 13},
    {body::kFernand, 4, 13},
};

}  // namespace

std::vector<Moment> moments(unsigned id, int kind, int tribe)
{
    std::vector<Moment> all;
    if (useTypeAdjust(kind) == body::kOrdinary)
        all.assign(std::begin(kOrdinaryMoments), std::end(kOrdinaryMoments));
    if (id == Cast::kHero) all.insert(all.end(), std::begin(kHeroMoments), std::end(kHeroMoments));
    if (id == attendant::kSmith)
        all.insert(all.end(), std::begin(kSmithMoments), std::end(kSmithMoments));
    for (const Attack& attack : kAttacks) {
        if (useTypeAdjust(kind) != body::kOrdinary || tribe != define(attack.tribe)) continue;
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
        case body::kOrdinary:
            return motion == Motion::FallForward || motion == Motion::FallBack ||
                   motion == Motion::Despair;
        case body::kGolem:
            return motion == 9;
        case body::kFernand:
            return motion == 8;
        default:
            return motion == 7;
    }
}

}  // namespace MotionTable
