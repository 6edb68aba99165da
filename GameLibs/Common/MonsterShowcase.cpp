#include "GameLibs/Common/MonsterShowcase.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

namespace {

// Distances are in points.
constexpr int kMarksZ = 89;            // just behind the curtain
constexpr Vec kMarksCorner{150, -69};  // lower right, from the stage's middle
constexpr float kStarsInset = 4;
constexpr float kStarsHeight = 7;  // of their middle, above the type's frame
constexpr float kSecondStarRowLift = 5;
constexpr float kBoardInset = 2;
constexpr float kMarkStaySeconds = 2;
constexpr float kMarkFadeSeconds = 1;

constexpr Vec kMonsterPlace{-60, 20};
constexpr int kMonsterZ = 4;

}  // namespace

Node* addMonsterMarks(CharacterStage& stage, const _CharacterData& monster, bool isQuestComplete)
{
    Node* const marks = addAt(stage, make<Node>(), kMarksCorner, kMarksZ);
    const Ref<Sprite> frame = createMonsterTypeNameWithFrame(monster);
    if (!frame) return marks;
    marks->add(frame)->setAnchor(pivot::kBottomRight);
    const auto [width, height] = frame->size();

    const bool hasTwoRows = monster.rarity >= define("MONSTER_RARITY_TYPE_LEGEND_RARE");
    ExLabel* const stars =
        addLabel(*marks, createRarityStar(monster.rarity), yellowText(11),
                 {-kStarsInset, height + kStarsHeight + (hasTwoRows ? kSecondStarRowLift : 0)},
                 pivot::kRight);
    Sprite* const board =
        addAt(*marks, createRareBoard(monster.rarity), {-kBoardInset - width / 2, height});
    board->setAnchor(pivot::kBottom);
    takeTurns(*stars, *board, kMarkStaySeconds, kMarkFadeSeconds);

    if (isQuestComplete)
        addPicture(*marks, "monstersQuestCompMark.png", {-width, 0}, pivot::kBottomRight);
    return marks;
}

Character* showMonsterAlone(CharacterStage& stage, unsigned monsterId, unsigned weapon)
{
    stage.removeCharacter(kEverybody);
    Character* const monster = stage.addCharacter(
        {.id = monsterId, .slot = 0, .at = kMonsterPlace, .z = kMonsterZ, .weapon = weapon});
    monster->runRandAction();
    return monster;
}
