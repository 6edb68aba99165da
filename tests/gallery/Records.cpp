#include "Gallery.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/Pictures/ItemDetail.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/MonsterSheet.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/Stars.h"
#include "tests/gallery/World.h"

using namespace engine;

namespace {

// Many small pictures, row by row.
class Grid
{
public:
    Grid(Node& scene, float step) : _scene(scene), _step(step) {}

    void add(const Ref<Sprite>& picture, float scale)
    {
        const int columns = static_cast<int>(320 / _step);
        const Vec cell{static_cast<float>(_count % columns), static_cast<float>(_count / columns)};
        _scene.add(picture)->setScale(scale);
        picture->setPosition(_step * (cell.x + 0.5f), 480 - _step * (cell.y + 0.5f));
        ++_count;
    }

private:
    Node& _scene;
    const float _step;
    int _count = 0;
};

const Entry kMonsters("monsters", [](Layer& scene) {
    Grid grid(scene, 35.5f);
    for (const auto& [id, monster] : loadWorld().monsters.records()) {
        grid.add(createIcon(monster), 0.7f);
    }
});

// A monster's icon: below its last level, at that level, with level and plus by turns, and about to
// be fused.
const Entry kMarks("marks", [](Layer& scene) {
    const MasterData& master = loadWorld();
    const _CharacterData& kind = master.monsters.find(107);
    Grid grid(scene, 80);
    const auto add = [&](const Ref<Sprite>& icon) {
        grid.add(icon, 1);
        return icon;
    };
    add(createLevelIcon(kind, {.level = 45}));
    createLevelIcon(*add(createIcon(kind)), 99, 99);
    createLevelPlusIcon(*add(createIcon(kind)), 45, 99, 12);
    createPlusIcon(*add(createIcon(kind)), 0, true);
});

const Entry kItems("items", [](Layer& scene) {
    Grid grid(scene, 35.5f);
    for (const auto& [id, item] : loadWorld().items.records()) {
        grid.add(createItemIcon(item), 0.75f);
    }
});

// A title, a monster, a guise, a weapon, an item, and the four kinds of money.
const Entry kGifts("gifts", [](Layer& scene) {
    const MasterData& master = loadWorld();
    Grid grid(scene, 64);
    for (const auto& [kind, id] : {std::pair{"TITLE", 1},
                                   {"MONSTER", 107},
                                   {"AVATAR", 1},
                                   {"WEAPON", 10106},
                                   {"ITEM", 1005},
                                   {"GAME_MONEY", 0},
                                   {"REAL_MONEY", 0},
                                   {"LOGIN_MEDAL", 0},
                                   {"SOUL", 0}}) {
        const std::string name = std::string("USER_MAIL_DISTRIBUTION_TYPE_") + kind;
        grid.add(createGiftIcon(master, define(name), id), 1);
    }
});

const Entry kMonster("monster", [](Layer& scene) {
    const MasterData& master = loadWorld();
    const _CharacterData& monster = master.monsters.find(107);
    const _ItemData& axe = master.items.find(10106);
    const _ItemData& shield = master.items.find(100012);
    scene
        .add(createDetailSprite({
            .icon = createIcon(monster),
            .level = 62,
            .maxLevel = monster.maxLevel,
            .attack = 12'345,
            .defence = 6'789,
            .plus = 30,
            .plusMax = 99,
            .experience = 40'000,
            .nextExperience = 61'029,
            .urSkill = master.urSkills.find(static_cast<unsigned>(monster.urSkillId)),
            .skill = master.skills.find(static_cast<unsigned>(monster.skillId)),
            .weapon = {axe, 875, 0, master.commands.find(static_cast<unsigned>(axe.commandId))},
            .guard = {shield, 90, 900,
                      master.commands.find(static_cast<unsigned>(shield.commandId))},
        }))
        ->setPosition(160, 240);
});

void showItem(Layer& scene, unsigned id)
{
    const MasterData& master = loadWorld();
    const _ItemData& item = master.items.find(id);
    scene
        .add(createItemDetailSprite(item, item.attack, item.defence,
                                    master.commands.find(static_cast<unsigned>(item.commandId))))
        ->setPosition(160, 240);
}
const Entry kWeapon("weapon", [](Layer& scene) { showItem(scene, 10106); });
const Entry kGuard("guard", [](Layer& scene) { showItem(scene, 100005); });
const Entry kMaterial("material", [](Layer& scene) { showItem(scene, 1005); });

// All name labels of a plain and a dark monster, and the name of an ultimate skill.
const Entry kNames("names", [](Layer& scene) {
    const MasterData& master = loadWorld();
    float x = 80;
    for (const unsigned id : {167u, 189u}) {
        const _CharacterData& monster = master.monsters.find(id);
        scene.add(createBust(monster))->setPosition(x, 410);
        scene.add(createNameLabel(monster, id == 167))->setPosition(160, x < 100 ? 330 : 295);
        scene.add(createNameHeadlineLabel(monster))->setPosition(x, 262);
        scene.add(createMonsterTypeNameWithFrame(monster))->setPosition(x, 238);
        scene.add(createMonsterTypeName(monster))->setPosition(x, 216);
        createDetail(scene, {x - 20, 165}, monster.rarity, monster.attack, monster.defence, 2, 3);
        createRarityStar(scene, monster.rarity, {x - 60, 108});
        x += 160;
    }
    for (const auto create : {createActionNameBg, createActionName}) {
        scene.add(create(master.urSkills.find(27).name))->setPosition(160, 75);
    }
    scene.add(createAvatarIcon(1))->setPosition(60, 35);
    scene.add(createNameLabel(master.avatars.find(2)))->setPosition(200, 35);
});

}  // namespace
