#include "Classes/Battle/Rules/BossSpecials.h"

#include <cstdint>

#include "Classes/Battle/Rules/Blows.h"

namespace battle {
namespace {

// Types 1 to 3, in percent of the enemy's hit points.
struct Window
{
    int upTo;
    int above;
};
constexpr std::array<Window, 3> kWindows{{{90, 60}, {60, 30}, {30, 10}}};

// Types 4 to 7: the first motion whose limit a roll of 1 to 100 doesn't pass. A higher roll starts
// none.
struct Repertoire
{
    struct Choice
    {
        int limit;
        int motion;
    };
    BossKind boss;
    std::array<Choice, 3> choices;
};
constexpr int kFirstLargeType = 4;
constexpr std::array<Repertoire, 4> kRepertoires{{
    {BossKind::Dragon, {{{20, 1}, {35, 3}, {50, 2}}}},
    {BossKind::Golem, {{{25, 4}, {44, 5}, {60, 6}}}},
    {BossKind::Vajura, {{{19, 8}, {44, 9}, {64, 10}}}},
    {BossKind::Fernand, {{{16, 11}, {42, 13}, {59, 12}}}},
}};
constexpr int kStepsBetweenRolls = 90;

// A special's damage as a multiple of the enemy's attack, by motion.
constexpr std::array kDamageFactors{2, 10, 20, 25, 10, 25, 20, 2, 25, 10, 20, 30, 30, 15};

}  // namespace

std::optional<BossSpecials::Blow> BossSpecials::bossSpecialCheck(const Field& field)
{
    const std::vector<Enemy>& enemies = field.stage.enemies;
    _progress.resize(enemies.size());
    for (int place = 0; place < std::ssize(enemies); ++place) {
        Progress& progress = _progress[place];
        if (progress.used >= enemies[place].specials.size()) continue;
        const int type = enemies[place].specials[progress.used];
        if (const auto motion = nextMotion(field, type, progress)) return Blow{place, *motion};
    }
    return std::nullopt;
}

std::optional<int> BossSpecials::nextMotion(const Field& field, int type, Progress& progress)
{
    const BattleCondition& condition = field.condition;
    if (type >= 1 && type < kFirstLargeType && condition.enemyHpMax > 0) {
        const std::int64_t percent = std::int64_t{condition.enemyHp} * 100 / condition.enemyHpMax;
        const Window& window = kWindows[type - 1];
        if (percent > window.upTo) return std::nullopt;
        ++progress.used;
        return percent > window.above ? std::optional(0) : std::nullopt;
    }

    if (type < kFirstLargeType || type >= kFirstLargeType + std::ssize(kRepertoires)) return {};
    const Repertoire& repertoire = kRepertoires[type - kFirstLargeType];
    if (repertoire.boss != field.stage.bossKind || ++progress.steps < kStepsBetweenRolls) return {};
    progress.steps = 0;
    const int roll = field.draw(1, 100);
    for (const auto [limit, motion] : repertoire.choices) {
        if (roll <= limit) return motion;
    }
    return std::nullopt;
}

int BossSpecials::damageOf(const Field& field, const Blow& blow)
{
    const int attack = toInt(1.0 * getEnemyTotalAtk(field) * kDamageFactors[blow.motion]);
    return afterPartySkills(field, afterPartyGuard(field, attack));
}

}  // namespace battle
