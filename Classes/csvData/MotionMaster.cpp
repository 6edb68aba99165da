#include "Classes/csvData/MotionMaster.h"

#include <string>
#include <utility>

#include "Classes/MasterData/MasterRows.h"
#include "engine/Files.h"

namespace {

struct Kind
{
    const char* animation;
    int motions;
    int tables;  // the number in the names of its "sacMotion…" files
};

constexpr Kind kKinds[] = {
    {"Character.sam", 42, 0}, {"Dragon.sam", 10, 1}, {"Character.sam", 42, 0},
    {"Golem.sam", 10, 3},     {"Vuajura.sam", 9, 4}, {"Fernand.sam", 9, 5},
};

// Calls `take` with each line of a table. A missing file has no lines.
template <class Take>
void readTable(const std::string& name, Take take)
{
    const std::string content = engine::files::readResource(name).value_or("");
    for (const Row& line : masterRows(content)) {
        take(line);
    }
}

void createSuperAnimPartsSetting(CharacterKind& kind, const std::string& number)
{
    readTable("sacMotionParts" + number + ".txt", [&](const Row& line) {
        kind.parts[std::string(line.text(0))] = {.sprite = std::string(line.text(1)),
                                                 .picture = std::string(line.text(2)),
                                                 .isNumbered = line.flag(3),
                                                 .type = line.number(4)};
    });
}

void createSuperAnimLabelSetting(CharacterKind& kind, const std::string& number)
{
    readTable("sacMotionLabel" + number + ".txt",
              [&](const Row& line) { kind.labels[line.number(0)] = line.text(1); });
}

void createSuperAnimEffectSetting(CharacterKind& kind, const std::string& number)
{
    readTable("sacMotionEffect" + number + ".txt", [&](const Row& line) {
        const Row keys = line.list(1, "_");
        for (std::size_t i = 0; i < keys.size(); ++i) {
            kind.effects[line.id(0)].emplace_back(keys.text(i));
        }
    });
}

engine::Size readSize(const std::string& name)
{
    const std::string content = engine::files::readResource(name).value_or("");
    const Row pixels = Row(content, "\n").list(0, "\t");
    return {static_cast<float>(pixels.decimal(0) / 2), static_cast<float>(pixels.decimal(1) / 2)};
}

// Reads the second line of each motion's file. A motion without a file takes no number.
std::vector<MotionData> readMotions(const std::string& prefix, int count)
{
    std::vector<MotionData> motions;
    for (int i = 0; i < count; ++i) {
        const auto content = engine::files::readResource(prefix + std::to_string(i) + ".txt");
        if (!content) continue;
        const Row numbers = Row(*content, "\n").list(1, "\t");
        motions.push_back({.next = numbers.number(0), .repeats = numbers.number(1)});
    }
    return motions;
}

}  // namespace

void MotionMaster::create()
{
    for (std::size_t i = 0; i < _kinds.size(); ++i) {
        const std::string number = std::to_string(i);
        CharacterKind kind;
        kind.animation = kKinds[i].animation;
        kind.size = readSize("motionType" + number + "_init.txt");
        kind.motions = readMotions("motion" + number + "_", kKinds[i].motions);
        const std::string tables = std::to_string(kKinds[i].tables);
        createSuperAnimPartsSetting(kind, tables);
        createSuperAnimLabelSetting(kind, tables);
        createSuperAnimEffectSetting(kind, tables);
        _kinds[i] = std::move(kind);
    }
}

const CharacterKind& MotionMaster::find(int kind) const
{
    const auto index = static_cast<std::size_t>(kind);
    return _kinds[index < _kinds.size() ? index : 0];
}
