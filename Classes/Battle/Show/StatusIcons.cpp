#include "Classes/Battle/Show/StatusIcons.h"

#include <iterator>

#include "GameLibs/Widgets/ScreenTools.h"

using battle::Ailment;
using battle::StatusMarks;
using namespace engine;

namespace {

constexpr int kIconZ = 80;

struct EffectIcon
{
    const char* picture;
    Vec place;
    float scale;
    bool (*shows)(const StatusMarks&);
};
constexpr float kFull = 1;
constexpr float kHalf = 0.5f;

// The party's lowered attack shows as the enemy's defence: intended.
// clang-format off
constexpr EffectIcon kEffectIcons[] = {
    {"iconPoison.png", {-140, 95}, kFull, [](const StatusMarks& m) { return m.party.poisoned; }},
    {"iconFrame.png", {-140, 95}, kFull, [](const StatusMarks& m) { return m.party.burning; }},
    {"iconInvincible.png", {-90, 80}, kHalf, [](const StatusMarks& m) { return m.party.guarded && m.invincible; }},
    {"iconDef.png", {-90, 80}, kHalf, [](const StatusMarks& m) { return m.party.guarded && !m.invincible; }},
    {"iconHart.png", {-75, 80}, kHalf, [](const StatusMarks& m) { return m.regenerating; }},
    {"campaignGauge.png", {-60, 80}, kHalf, [](const StatusMarks& m) { return m.gaugeBonus; }},
    {"throwItem2.png", {-45, 80}, kHalf, [](const StatusMarks& m) { return m.drinkUp; }},
    {"iconAtk.png", {-30, 80}, kHalf, [](const StatusMarks& m) { return m.party.attackUp; }},
    {"iconAtk.png", {30, 80}, kHalf, [](const StatusMarks& m) { return m.enemy.attackUp; }},
    {"iconDef.png", {45, 80}, kHalf, [](const StatusMarks& m) { return m.attackDown; }},
    {"iconInvincible.png", {60, 80}, kHalf, [](const StatusMarks& m) { return m.enemy.guarded; }},
    {"iconPoison.png", {140, 95}, kFull, [](const StatusMarks& m) { return m.enemy.poisoned; }},
    {"iconFrame.png", {140, 95}, kFull, [](const StatusMarks& m) { return m.enemy.burning; }},
};
// clang-format on

struct AilmentIcon
{
    Ailment ailment;
    const char* picture;
};
// In the order of the row. The other ailments show on the gauges or on the field.
constexpr AilmentIcon kAilmentIcons[] = {
    {Ailment::Stone, "iconStone.png"},
    {Ailment::Slow, "iconSlow.png"},
    {Ailment::SkillSealed, "iconSkillSealed.png"},
    {Ailment::Palsy, "iconPalsy.png"},
    {Ailment::LongPalsy, "iconLongPalsy.png"},
    {Ailment::Fatigue, "iconFatigue.png"},
    {Ailment::Faintness, "iconFaintness.png"},
    {Ailment::Despair, "iconDespair.png"},
    {Ailment::FatigueArdy, "iconFatigueArdy.png"},
    {Ailment::Silence, "iconSilence.png"},
    {Ailment::Curse, "iconCurse.png"},
    {Ailment::Chaos, "iconChaos.png"},
};
constexpr Vec kRowStart{-140, -95};
constexpr float kRowPitch = 30;

// Adds, moves or removes one icon.
void showIcon(Node& stage, Weak<Sprite>& icon, bool shows, const char* picture, Vec at, float scale)
{
    if (!shows) return stage.remove(icon.get());
    if (icon) return icon->setPosition(at);
    icon = addPicture(stage, picture, at, pivot::kMiddle, kIconZ);
    icon->setScale(scale);
}

}  // namespace

void StatusIcons::show(const StatusMarks& marks)
{
    if (marks == _shown) return;
    _shown = marks;
    _icons.resize(std::size(kEffectIcons) + std::size(kAilmentIcons));

    auto icon = _icons.begin();
    for (const EffectIcon& effect : kEffectIcons) {
        showIcon(_stage, *icon++, effect.shows(marks), effect.picture, effect.place, effect.scale);
    }
    Vec next = kRowStart;
    for (const auto& [ailment, picture] : kAilmentIcons) {
        showIcon(_stage, *icon++, marks.has(ailment), picture, next, kFull);
        if (marks.has(ailment)) next.x += kRowPitch;
    }
}
