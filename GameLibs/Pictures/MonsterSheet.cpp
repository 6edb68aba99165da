#include "GameLibs/Pictures/MonsterSheet.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

namespace {

// In points from the panel's left edge
constexpr float kCaptionX = 14;  // of the lines for skills and commands
constexpr float kEntryX = 72;    // their names and explanations
constexpr float kNumbersX = 80;  // the middle of the captions for attack, level and defence
constexpr float kGrowthX = 146;
constexpr float kGaugeX = 172;
constexpr float kMaxLevelX = 250;

// From the panel's top
constexpr float kNumbersTop = 15;  // the first of three lines
constexpr float kUrSkillTop = 70;
constexpr float kSkillTop = 116;

// From the panel's bottom. The detail screen expects touches on weapon and guard at their pictures.
constexpr float kEquipmentNameY = 171;
constexpr float kEquipmentPictureY = 139.5f;
constexpr float kEquipmentNumbersY = 108;
constexpr float kCommandY = 42;

constexpr float kLineHeight = 14;
constexpr float kEntryWidth = 230;
constexpr float kEntryHeight = 2 * kLineHeight;  // of an explanation
constexpr float kEquipmentNameWidth = 140;
constexpr float kEquipmentMargin = 10;  // right of its numbers
constexpr Vec kIconInset{0.65f, 0.6f};  // from the upper left corner, in parts of the icon's size

constexpr float kCommandStaySeconds = 3;
constexpr float kCommandFadeSeconds = 1;

Vec fromTop(const Node& panel, float x, float y)
{
    return {x, panel.size().height - y};
}

ExLabel* addText(Node& panel, const std::string& text, const TextStyle& style, Vec left)
{
    return addLabel(panel, text, style, left, pivot::kLeft);
}

std::string orNone(const std::string& name)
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
    float y = kNumbersTop;
    for (const auto& [caption, value] : lines) {
        ExLabel* const figure = addStat(panel, fromTop(panel, kNumbersX, y), caption, value);
        LayoutUtility::fitWidth(*figure, kGrowthX - figure->position().x);
        y += kLineHeight;
    }
}

// Adds the experience gauge, cut to the share already earned.
void addGauge(Node& panel, const MonsterSheet& detail, Vec left)
{
    const float share = detail.nextExperience > 0 ? static_cast<float>(detail.experience) /
                                                        static_cast<float>(detail.nextExperience)
                                                  : 1;
    Sprite* const gauge = addPicture(panel, "monsterDetailGauge.png", left, pivot::kLeft);
    const Size size = gauge->size();
    gauge->setPart({0, 0, size.width * std::clamp(share, 0.0f, 1.0f), size.height});
}

// Adds the plus value and the progress to the next level.
void addGrowth(Node& panel, const MonsterSheet& detail)
{
    const auto number = CPPMyStd::createNumberWithComma;
    const std::string end = detail.plus == detail.plusMax ? generalText("End") + " " : "";
    const Vec fusions = fromTop(panel, kGrowthX, kNumbersTop);
    const float width =
        addText(panel, generalText("Evol") + " ：" + end, whiteText(11), fusions)->size().width;
    addText(panel, number(detail.plus) + "/" + number(detail.plusMax), yellowText(11),
            fusions + Vec{width, 0});

    const float y = kNumbersTop + kLineHeight;
    addText(panel, generalText("EXP"), scarletText(11), fromTop(panel, kGrowthX, y));
    addText(panel, generalText("MaxLv") + "." + number(detail.maxLevel), whiteText(11),
            fromTop(panel, kMaxLevelX, y));
    addGauge(panel, detail, fromTop(panel, kGaugeX, y));
    const int left =
        detail.level < detail.maxLevel ? std::max(detail.nextExperience - detail.experience, 0) : 0;
    addText(panel, generalText("ExpNext") + "：" + number(left), scarletText(11),
            fromTop(panel, kGrowthX, y + kLineHeight));
}

// Adds a name with its explanation below; the two fade together.
Node* addEntry(Node& panel, const Ref<ExLabel>& name, const Ref<ExLabel>& text, Vec place)
{
    Node* const entry = panel.add(make<Node>());
    entry->setTintsChildren(true);
    entry->setPosition(place);
    name->setString(orNone(name->text()));
    entry->add(name)->setAnchor(pivot::kLeft);
    entry->add(text)->fitDimensions({kEntryWidth, kEntryHeight});
    text->setAnchor(pivot::kTopLeft);
    text->setPosition(0, -kLineHeight / 2);
    return entry;
}

void addSkills(Node& panel, const MonsterSheet& detail)
{
    const auto add = [&panel](const char* key, const Ref<ExLabel>& name, const Ref<ExLabel>& info,
                              float y) {
        addText(panel, generalText(key) + "：", whiteText(11), fromTop(panel, kCaptionX, y));
        addEntry(panel, name, info, fromTop(panel, kEntryX, y));
    };
    add("Skill", createUrSkillNameLabel(detail.urSkill), createUrSkillInfoLabel(detail.urSkill),
        kUrSkillTop);
    add("Special", createSkillNameLabel(detail.skill), createSkillInfoLabel(detail.skill),
        kSkillTop);
}

void addEquipment(Node& panel, const char* key, const MonsterSheet::Equipment& equipment, float x)
{
    LayoutUtility::fitWidth(*addLabel(panel, generalText(key) + "：" + orNone(equipment.item.name),
                                      whiteText(11), {x, kEquipmentNameY}),
                            kEquipmentNameWidth);
    if (const auto icon = createItemIcon(equipment.item)) {
        panel.add(icon)->setPosition(x, kEquipmentPictureY);
    }
    const Stats stats = createItemDetail(panel, {x, kEquipmentNumbersY}, equipment.item,
                                         equipment.attack, equipment.defence, 0, Rarity::Hidden);
    const float end = x + panel.size().width / 4 - kEquipmentMargin;
    for (ExLabel* const figure : {stats.attack, stats.defence}) {
        if (figure) LayoutUtility::fitWidth(*figure, end - figure->position().x);
    }
}

// The commands of weapon and guard share one place.
void addCommands(Node& panel, const _CommandData& first, const _CommandData& second)
{
    addText(panel, generalText("Command") + "：", whiteText(11), {kCaptionX, kCommandY});
    const auto add = [&panel](const _CommandData& command) {
        return addEntry(panel, createCommandNameLabel(command), createCommandDetailLabel(command),
                        {kEntryX, kCommandY});
    };
    Node* const shown = add(first);
    if (second.id != 0) takeTurns(*shown, *add(second), kCommandStaySeconds, kCommandFadeSeconds);
}

}  // namespace

Ref<Sprite> createDetailSprite(const MonsterSheet& detail)
{
    const Ref<Sprite> panel = createPicture("monsterDetail.png");
    if (detail.icon) {
        const Size size = detail.icon->size();
        panel->add(detail.icon)
            ->setPosition(fromTop(*panel, kIconInset.x * size.width, kIconInset.y * size.height));
    }
    addNumbers(*panel, detail);
    addGrowth(*panel, detail);
    addSkills(*panel, detail);
    addEquipment(*panel, "Weapon", detail.weapon, panel->size().width / 4);
    addEquipment(*panel, "Guard", detail.guard, panel->size().width * 3 / 4);
    addCommands(*panel, detail.weapon.command, detail.guard.command);
    return panel;
}

MonsterSheet::Equipment describeEquipment(const MasterData& master, const _UserWeaponData& piece)
{
    const _ItemData& item = master.items.find(piece.itemId);
    return {item, getAtk(master.items, piece), getDef(master.items, piece),
            master.commands.find(static_cast<unsigned>(item.commandId))};
}
