#include "GameLibs/Pictures/MonsterPictures.h"

#include <iterator>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kPerson = 1;        // a _CharacterData::kind
constexpr int kHighestFrame = 6;  // the highest rarity that has a frame
constexpr float kStarsLift = 5;   // points; two rows of stars need more than a line

constexpr Vec kTribeOnFrame{0.5f, 0.1f};  // parts of the frame's size
constexpr int kTribes = 6;
constexpr unsigned kFirstCollectable = 101;  // monster ids
constexpr unsigned kLastCollectable = 100'000;

constexpr TextStyle kRarityStyle{14, {240, 255, 0}};
constexpr Color kNameColor{255, 38, 40};
constexpr Color kDarkNameColor{75, 105, 205};
constexpr Color kDarkHeadlineColor{218, 130, 255};
constexpr Color kTribeColor{255, 45, 45};
constexpr Color kDarkTribeColor{110, 110, 255};

std::string basePicture(const _CharacterData& monster)
{
    if (monster.isDark()) return "iconBase2.png";
    return monster.kind == kPerson || monster.tribe() != 0 ? "iconBase1.png" : "iconBase0.png";
}

std::string framePicture(const _CharacterData& monster)
{
    const int rarity = monster.rarity;
    if (monster.tribe() == 0 || rarity < 1 || rarity > kHighestFrame) return "iconFrame0.png";
    return "iconFrame" + std::to_string(monster.tribe()) + "_" + std::to_string(rarity) +
           (monster.isDark() ? "_dark.png" : ".png");
}

bool isCollectable(const _CharacterData& monster)
{
    return monster.id >= kFirstCollectable && monster.id <= kLastCollectable;
}

}  // namespace

// --- Pictures

Ref<Sprite> createIcon(const _CharacterData& monster, unsigned image)
{
    return createFramed(createPicture(kMonsterPicture, image != 0 ? image : monster.image),
                        basePicture(monster), framePicture(monster));
}

Ref<Sprite> createBust(const _CharacterData& monster, int pose)
{
    for (const std::string& variant : {"_" + std::to_string(pose), std::string()}) {
        if (const auto bust = createPicture(kMonsterBust, monster.image, variant)) return bust;
    }
    return createPicture("characterBust1.png");
}

// --- Texts

Ref<ExLabel> createNameLabel(const _CharacterData& monster, bool fullOutline)
{
    const Color color = monster.isDark() ? kDarkNameColor : kNameColor;
    return ExLabel::create(monster.name, {26, color, kWhite, 2, fullOutline ? 8 : 4});
}

Ref<ExLabel> createNameHeadlineLabel(const _CharacterData& monster)
{
    return ExLabel::create(monster.name,
                           monster.isDark() ? TextStyle{11, kDarkHeadlineColor} : yellowText(11));
}

std::string createRareFontFull(int rarity)
{
    constexpr const char* kKeys[] = {"MonsterRarity1", "MonsterRarity2", "MonsterRarity3",
                                     "MonsterRarity4_1", "MonsterRarity5_1"};
    return rarity > 0 && rarity <= std::ssize(kKeys) ? generalText(kKeys[rarity - 1]) : "";
}

Ref<ExLabel> createRareLabel(int rarity)
{
    return ExLabel::create(createRareFontFull(rarity), kRarityStyle);
}

const std::string& getMonsterTypeName(int tribe)
{
    const bool isKnown = tribe >= 1 && tribe <= kTribes;
    return generalText(isKnown ? "MonsterType" + std::to_string(tribe) : "QuestionMarks");
}

Ref<ExLabel> createMonsterTypeName(const _CharacterData& monster)
{
    if (!isCollectable(monster)) return nullptr;
    const Color color = monster.isDark() ? kDarkTribeColor : kTribeColor;
    return ExLabel::create(getMonsterTypeName(monster.tribe()), {11, color});
}

Ref<Sprite> createMonsterTypeNameWithFrame(const _CharacterData& monster)
{
    if (!isCollectable(monster)) return nullptr;
    const Ref<Sprite> frame =
        createPicture(monster.isDark() ? "nameFrameDark.png" : "nameFrame.png");
    addLabel(*frame, getMonsterTypeName(monster.tribe()), whiteText(11),
             LayoutUtility::placeOn(*frame, kTribeOnFrame), pivot::kBottom);
    return frame;
}

Stats createDetail(Node& panel, Vec place, int rarity, int attack, int defence, float spacing,
                   int fusions)
{
    const Vec line{0, statHeight() + spacing};
    const auto add = [&](const char* key, float lines, const auto& value) {
        return addStat(panel, place + line * lines, generalText(key) + "：", value);
    };
    const Stats stats{
        .rarity = add("Rarity", 1, createRarityStar(rarity)),
        .attack = add("Atk", 0, attack),
        .defence = add("Def", -1, defence),
    };
    if (rarity >= define("MONSTER_RARITY_TYPE_LEGEND_RARE")) {
        stats.rarity->setPosition(stats.rarity->position() + Vec{0, kStarsLift});
    }
    if (fusions >= 0) add("ComposeNum", -2, fusions);
    return stats;
}
