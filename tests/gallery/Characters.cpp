#include "Gallery.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Label.h"
#include "tests/gallery/World.h"

using namespace engine;

namespace {

constexpr Color kMeadow{122, 160, 110};

CharacterStage* addStage(Layer& scene, Vec middle, float scale = 1)
{
    CharacterStage* const stage = scene.add(make<CharacterStage>());
    stage->setPosition(middle);
    stage->setAnchor(0, 0);
    stage->setScale(scale);
    return stage;
}

// Stages in rows, each with a number below.
class Grid
{
public:
    Grid(Layer& scene, int columns, int rows) : _scene(scene), _columns(columns), _rows(rows) {}

    CharacterStage* next(unsigned number, float scale)
    {
        const Size cell{320.0f / static_cast<float>(_columns), 480.0f / static_cast<float>(_rows)};
        const Vec middle{cell.width * (static_cast<float>(_count % _columns) + 0.5f),
                         480 - cell.height * (static_cast<float>(_count / _columns) + 0.5f)};
        ++_count;
        _scene.add(make<Label>(std::to_string(number), kGameFont, 9))
            ->setPosition(middle - Vec{0, cell.height / 2 - 7});
        return addStage(_scene, middle, scale);
    }

private:
    Layer& _scene;
    const int _columns;
    const int _rows;
    int _count = 0;
};

// Adds a character in the middle of the stage.
Character* show(CharacterStage& stage, unsigned id, int motion, unsigned weapon)
{
    Character* const character =
        stage.addCharacter({.id = id, .slot = 1, .at = {}, .weapon = weapon});
    character->setPosition(-character->size().width * 0.5f, -character->size().height * 0.35f);
    character->changeMotion(motion, true);
    return character;
}

const Entry kMotions("motions", [](Layer& scene) {
    const CharacterKind& kind = loadWorld().motions.find(0);
    scene.add(make<ColorLayer>(kMeadow, 255));
    Grid grid(scene, 5, 8);
    for (const auto& [motion, label] : kind.labels) {
        show(*grid.next(static_cast<unsigned>(motion), 0.6f), 103, motion, 10003);
    }
});

const Entry kBosses("bosses", [](Layer& scene) {
    const MasterData& master = loadWorld();
    scene.add(make<ColorLayer>(kMeadow, 255));
    Grid grid(scene, 5, 8);
    for (const unsigned id : {100201, 100202, 100203, 100204}) {
        const auto& labels = master.motions.find(master.monsters.find(id).presentation).labels;
        for (const auto& [motion, label] : labels) {
            show(*grid.next(static_cast<unsigned>(motion), 0.27f), id, motion, 0);
        }
    }
});

// Characters walk to and fro in three rows, at the speed at which feet stand still on the ground.
const Entry kParade("parade", [](Layer& scene) {
    loadWorld();
    scene.add(make<ColorLayer>(kMeadow, 255));
    CharacterStage* const stage = addStage(scene, {160, 240});
    int slot = 0;
    for (const unsigned id : {1, 105, 123, 143, 167, 182, 204, 221, 244, 263, 284, 323}) {
        const auto column = static_cast<float>(slot % 4);
        const int row = slot / 4;
        Character* const character =
            stage->addCharacter({.id = id,
                                 .slot = slot++,
                                 .at = {-210 + 80 * column, 180 - 130 * static_cast<float>(row)},
                                 .z = row});
        character->changeMotion(Motion::Walk, true);
        character->run(repeatForever(
            sequence(moveBy(1.6f, {60, 0}), turnAround(), moveBy(1.6f, {-60, 0}), turnAround())));
    }
});

const Entry kEffects("effects", [](Layer& scene) {
    loadWorld();
    Grid grid(scene, 5, 6);
    const auto again = [](CharacterStage* stage, std::function<void()> show) {
        stage->run(repeatForever(sequence(call(stage, std::move(show)), wait(2))));
    };
    for (const unsigned id : {0, 1, 2, 4, 6, 7, 14, 43, 46}) {
        CharacterStage* const stage = grid.next(id, id == 7 || id == 43 ? 0.2f : 0.5f);
        again(stage, [=] { stage->addEffect(id, {}, 0); });
    }
    for (const unsigned id :
         {1, 15, 16, 18, 33, 35, 36, 37, 38, 39, 40, 41, 42, 52, 53, 54, 55, 56}) {
        CharacterStage* const stage = grid.next(id, 0.2f);
        again(stage, [=] { stage->addEffectSac(id, {-40, -35}, 0); });
    }
});

const Entry kFusion("fusion", [](Layer& scene) {
    loadWorld();
    CharacterStage* const stage = addStage(scene, {160, 300});
    setMagicSquareActive(*stage, true);
    show(*stage, 161, Motion::Stand, 0);
    setSoulSprite(*stage, {{-90, 0}, {-45, -30}, {45, -30}, {90, 0}, {0, 30}});
    setMonsterName(*stage, 161);
    setMonsterNumFrame(*stage, 1234, 2000, false);

    CharacterStage* const evolution = addStage(scene, {160, 100});
    setMaterialSprite(*evolution, {{-90, 0}, {0, -30}, {90, 0}}, {1001, 1101, 1501});
    setMagicLight(*evolution);
});

}  // namespace
