#include "GameLibs/Pictures/MonsterPictures.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Pictures/Stars.h"

using namespace engine;

namespace {

constexpr int kPerson = 1;  // kind
constexpr int kHighestFrame = 6;
constexpr float kStarsRaise = 5;  // two rows of stars reach over their line

// Images whose pictures come with the application.
constexpr unsigned kInApplication[] = {
    1,      2,      3,      4,      5,      101,    121,    122,    124,    141,    142,    161,
    181,    201,    202,    221,    241,    262,    281,    301,    321,    322,    341,    361,
    382,    100001, 100004, 100012, 100013, 100015, 100021, 100022, 100023, 100024, 100025, 100026,
    100031, 100032, 100033, 100034, 100035, 100036, 100081, 100082, 100083, 100084, 100085, 100086,
    100093, 100094, 100096, 100103, 100104, 100115, 100121, 100122, 333333};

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
    return monster.id > 100 && monster.id <= 100'000;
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
    return Sprite::create("characterBust1.png");
}

// --- Texts

Ref<ExLabel> createNameLabel(const _CharacterData& monster, bool fullOutline)
{
    const Color color = monster.isDark() ? Color{75, 105, 205} : Color{255, 38, 40};
    return ExLabel::create(monster.name, {26, color, kWhite, 2, fullOutline ? 8 : 4});
}

Ref<ExLabel> createNameHeadlineLabel(const _CharacterData& monster)
{
    return ExLabel::create(monster.name,
                           monster.isDark() ? TextStyle{11, {218, 130, 255}} : yellowText(11));
}

std::string createRareFontFull(int rarity)
{
    constexpr const char* kKeys[] = {"MonsterRarity1", "MonsterRarity2", "MonsterRarity3",
                                     "MonsterRarity4_1", "MonsterRarity5_1"};
    return rarity > 0 && rarity <= std::ssize(kKeys) ? generalText(kKeys[rarity - 1]) : "";
}

Ref<ExLabel> createRareLabel(int rarity)
{
    return ExLabel::create(createRareFontFull(rarity), {14, {240, 255, 0}});
}

const std::string& getMonsterTypeName(int tribe)
{
    const bool isKnown = tribe >= 1 && tribe <= 6;
    return generalText(isKnown ? "MonsterType" + std::to_string(tribe) : "QuestionMarks");
}

Ref<ExLabel> createMonsterTypeName(const _CharacterData& monster)
{
    if (!isCollectable(monster)) return nullptr;
    const Color color = monster.isDark() ? Color{110, 110, 255} : Color{255, 45, 45};
    return ExLabel::create(getMonsterTypeName(monster.tribe()), {11, color});
}

Ref<Sprite> createMonsterTypeNameWithFrame(const _CharacterData& monster)
{
    if (!isCollectable(monster)) return nullptr;
    const Ref<Sprite> frame =
        Sprite::create(monster.isDark() ? "nameFrameDark.png" : "nameFrame.png");
    if (!frame) return nullptr;
    ExLabel* const name =
        frame->add(ExLabel::create(getMonsterTypeName(monster.tribe()), whiteText(11)));
    name->setAnchor(0.5f, 0);
    name->setPosition(frame->size().width / 2, frame->size().height * 0.1f);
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
        stats.rarity->setPosition(stats.rarity->position() + Vec{0, kStarsRaise});
    }
    if (fusions >= 0) add("ComposeNum", -2, fusions);
    return stats;
}

// --- Where the pictures are

bool checkResourceImageCharacter(const _CharacterData& monster, bool byImage)
{
    if (byImage) {
        return std::find(std::begin(kInApplication), std::end(kInApplication), monster.image) !=
               std::end(kInApplication);
    }
    const unsigned id = monster.id;
    if (id > 100 && id <= 451) return id % 5 != 0 && id != 422 && id != 432 && id != 442;
    return (id >= 1 && id <= 5) || (id > 100'000 && id <= 1'000'175);
}
