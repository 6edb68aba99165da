#include "GameLibs/Pictures/MonsterSheet.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

namespace {

constexpr float kLine = 14;
constexpr float kCaptions = 14;  // left edge of the long lines and their texts
constexpr float kEntries = 72;
constexpr float kEntryWidth = 230;

// From the panel's top.
constexpr float kNumbers = 15;      // the first of three lines
constexpr float kNumbersLeft = 80;  // the middle of their captions
constexpr float kGrowthLeft = 146;
constexpr float kGaugeLeft = 172;
constexpr float kMaxLevelLeft = 250;
constexpr float kUrSkill = 70;
constexpr float kSkill = 116;

// From its bottom. A finger finds weapon and guard by the place of their pictures.
constexpr float kEquipmentName = 171;
constexpr float kEquipmentPicture = 139.5f;
constexpr float kEquipmentNumbers = 108;
constexpr float kCommand = 42;

constexpr Color kGaugeTrack{70, 45, 70};

constexpr float kCommandStays = 3;  // seconds
constexpr float kCommandFades = 1;

Vec fromTop(const Node& panel, float x, float y)
{
    return {x, panel.size().height - y};
}

ExLabel* write(Node& panel, const std::string& text, const TextStyle& style, Vec left)
{
    ExLabel* const label = panel.add(ExLabel::create(text, style));
    label->setAnchor(0, 0.5f);
    label->setPosition(left);
    return label;
}

const std::string& orNone(const std::string& name)
{
    return name.empty() ? generalText("None") : name;
}

void addNumbers(Node& panel, const MonsterSheet& detail)
{
    const std::pair<std::string, int> lines[] = {
        {generalText("Atk") + "：", detail.attack},
        {generalText("Lv") + "　：", detail.level},
        {generalText("Def") + "：", detail.defence},
    };
    float y = kNumbers;
    for (const auto& [caption, value] : lines) {
        addStat(panel, fromTop(panel, kNumbersLeft, y), caption, value);
        y += kLine;
    }
}

// The experience gauge: a darkened picture, with the share already earned drawn over it.
void addGauge(Node& panel, const MonsterSheet& detail, Vec left)
{
    const float share = detail.nextExperience > 0 ? static_cast<float>(detail.experience) /
                                                        static_cast<float>(detail.nextExperience)
                                                  : 1;
    for (const bool isTrack : {true, false}) {
        Sprite* const gauge = panel.add(Sprite::create("monsterDetailGauge.png"));
        if (!gauge) return;
        gauge->setAnchor(0, 0.5f);
        gauge->setPosition(left);
        if (isTrack) {
            gauge->setColor(kGaugeTrack);
        } else {
            const Size size = gauge->size();
            gauge->setPart({0, 0, size.width * std::clamp(share, 0.0f, 1.0f), size.height});
        }
    }
}

// Adds the plus value and the progress to the next level.
void addGrowth(Node& panel, const MonsterSheet& detail)
{
    const auto number = CPPMyStd::createNumberWithComma;
    const std::string end = detail.plus == detail.plusMax ? generalText("End") + " " : "";
    const Vec fusions = fromTop(panel, kGrowthLeft, kNumbers);
    const float width =
        write(panel, generalText("Evol") + " ：" + end, whiteText(11), fusions)->size().width;
    write(panel, number(detail.plus) + "/" + number(detail.plusMax), yellowText(11),
          fusions + Vec{width, 0});

    const float y = kNumbers + kLine;
    write(panel, generalText("EXP"), scarletText(11), fromTop(panel, kGrowthLeft, y));
    write(panel, generalText("MaxLv") + "." + number(detail.maxLevel), whiteText(11),
          fromTop(panel, kMaxLevelLeft, y));
    addGauge(panel, detail, fromTop(panel, kGaugeLeft, y));
    const int left =
        detail.level < detail.maxLevel ? std::max(detail.nextExperience - detail.experience, 0) : 0;
    write(panel, generalText("ExpNext") + "：" + number(left), scarletText(11),
          fromTop(panel, kGrowthLeft, y + kLine));
}

// Adds a name with its explanation below; the two fade together.
Node* addEntry(Node& panel, const std::string& name, const Ref<ExLabel>& text, Vec place)
{
    Node* const entry = panel.add(make<Node>());
    entry->setTintsChildren(true);
    entry->setPosition(place);
    write(*entry, orNone(name), scarletText(11), {});
    entry->add(text)->setDimensions({kEntryWidth, 0});
    text->setAnchor(0, 1);
    text->setPosition(0, -kLine / 2);
    return entry;
}

void addSkills(Node& panel, const MonsterSheet& detail)
{
    const auto add = [&panel](const char* key, const std::string& name, const Ref<ExLabel>& info,
                              float y) {
        write(panel, generalText(key) + "：", whiteText(11), fromTop(panel, kCaptions, y));
        addEntry(panel, name, info, fromTop(panel, kEntries, y));
    };
    add("Skill", detail.urSkill.name, createUrSkillInfoLabel(detail.urSkill), kUrSkill);
    add("Special", detail.skill.name, createSkillInfoLabel(detail.skill), kSkill);
}

void addEquipment(Node& panel, const char* key, const MonsterSheet::Equipment& equipment, float x)
{
    panel
        .add(ExLabel::create(generalText(key) + "：" + orNone(equipment.item.name), whiteText(11)))
        ->setPosition(x, kEquipmentName);
    if (const auto icon = createItemIcon(equipment.item)) {
        panel.add(icon)->setPosition(x, kEquipmentPicture);
    }
    createItemDetail(panel, {x, kEquipmentNumbers}, equipment.item, equipment.attack,
                     equipment.defence, 0, Rarity::Hidden);
}

// The commands of weapon and guard share one place.
void addCommands(Node& panel, const _CommandData& first, const _CommandData& second)
{
    write(panel, generalText("Command") + "：", whiteText(11), {kCaptions, kCommand});
    const auto add = [&panel](const _CommandData& command) {
        return addEntry(panel, command.name, createCommandDetailLabel(command),
                        {kEntries, kCommand});
    };
    Node* const shown = add(first);
    if (second.id != 0) takeTurns(*shown, *add(second), kCommandStays, kCommandFades);
}

}  // namespace

Ref<Sprite> createDetailSprite(const MonsterSheet& detail)
{
    const Ref<Sprite> panel = Sprite::create("monsterDetail.png");
    if (!panel) return nullptr;
    if (detail.icon) {
        const Size size = detail.icon->size();
        panel->add(detail.icon)
            ->setPosition(fromTop(*panel, 0.65f * size.width, 0.6f * size.height));
    }
    addNumbers(*panel, detail);
    addGrowth(*panel, detail);
    addSkills(*panel, detail);
    addEquipment(*panel, "Weapon", detail.weapon, panel->size().width / 4);
    addEquipment(*panel, "Guard", detail.guard, panel->size().width * 3 / 4);
    addCommands(*panel, detail.weapon.command, detail.guard.command);
    return panel;
}
