#include "Classes/Market/Summon/SummonPoster.h"

#include "Classes/Market/Summon/GachaBannerCache.h"
#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using LayoutUtility::placeOn;
using namespace engine;

namespace {

constexpr float kTurnSeconds = 5;  // for each monster
constexpr float kFlipSeconds = 0.2f;
constexpr float kEdgeOnSeconds = 0.1f;  // between the two halves of a flip

// Parts of the poster's size.
constexpr Vec kNamePart{0.33f, 0.85f};
constexpr float kNameWidth = 0.56f;
constexpr Vec kPortraitPart{0.2f, 0.4f};
constexpr Vec kMascotPart{0.2f, 0.5f};
constexpr float kBoardX = 0.25f;
constexpr float kFiguresX = 0.56f;
constexpr float kHeadingY = 0.65f;
constexpr float kAttackY = 0.55f;
constexpr float kDefenceY = 0.45f;
constexpr float kSkillY = 0.35f;

// Distances are in points.
constexpr float kNameScale = 0.7f;
constexpr float kBoardLift = 0.7f;  // of the board's own height
constexpr float kHeadingOffset = 10;
constexpr float kValueGap = 2;
constexpr float kRightMargin = 16;
constexpr float kMascotScale = 0.7f;
constexpr float kMascotJump = 15;

}  // namespace

SummonPoster::SummonPoster()
    : Sprite(Texture::load("apkpackPosterBg.png")), _info(add(make<Node>()))
{
}

void SummonPoster::setPickups(std::vector<unsigned> monsterIds)
{
    _pickups = std::move(monsterIds);
    _index = 0;
    createSummonInfo();
    setRotates(true);
}

void SummonPoster::setRotates(bool rotates)
{
    unschedule(&SummonPoster::switchSummonInfo);
    if (rotates && _pickups.size() > 1) schedule(&SummonPoster::switchSummonInfo, kTurnSeconds);
}

void SummonPoster::switchSummonInfo()
{
    _index = (_index + 1) % _pickups.size();
    run(sequence(scaleTo(kFlipSeconds, 0, 1), call(this, [this] { createSummonInfo(); }),
                 wait(kEdgeOnSeconds), scaleTo(kFlipSeconds, 1, 1)));
}

void SummonPoster::createSummonInfo()
{
    _info->removeAll();
    if (_pickups.empty()) return;
    const _CharacterData& monster = MasterData::getInstance().monsters.find(_pickups[_index]);
    addPortrait(monster.id);
    addFigures(monster);

    ExLabel* const name = addAt(*_info, createNameLabel(monster), placeOn(*this, kNamePart));
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, kNameWidth * size().width);
    Sprite* const board = _info->add(createRareBoard(monster.rarity));
    board->setPosition(kBoardX * size().width, kBoardLift * board->size().height);
}

// The mascot stands in for a monster whose picture hasn't been downloaded.
void SummonPoster::addPortrait(unsigned monsterId)
{
    const std::string name = "pickup_" + std::to_string(monsterId) + ".png";
    if (const Ref<Texture> portrait = findPicture(name, kGachaBannerFolder + name)) {
        addAt(*_info, make<Sprite>(portrait), placeOn(*this, kPortraitPart));
        return;
    }
    addJumpingMascot(*_info, placeOn(*this, kMascotPart), kMascotJump)->setScale(kMascotScale);
}

void SummonPoster::addFigures(const _CharacterData& monster)
{
    const auto addLine = [this](float y, const std::string& title, const std::string& value) {
        const Vec place = placeOn(*this, {kFiguresX, y});
        addLabel(*_info, title, whiteText(11), place, pivot::kRight);
        ExLabel* const label =
            addLabel(*_info, value, yellowText(12), place + Vec{kValueGap, 0}, pivot::kLeft);
        LayoutUtility::fitWidth(*label, size().width - place.x - kRightMargin);
    };
    using CPPMyStd::createNumberWithComma;
    addLabel(*_info, generalText("MaxLvStatus"), scarletText(11),
             placeOn(*this, {kFiguresX, kHeadingY}) + Vec{kHeadingOffset, 0});
    addLine(kAttackY, generalText("Atk") + ":",
            createNumberWithComma(getMonsterAtk(monster, monster.maxLevel, 0)));
    addLine(kDefenceY, generalText("Def") + ":",
            createNumberWithComma(getMonsterDef(monster, monster.maxLevel, 0)));
    const _SkillData& skill =
        MasterData::getInstance().skills.find(static_cast<unsigned>(monster.skillId));
    if (!skill.name.empty()) addLine(kSkillY, generalText("Special") + "　:", skill.name);
}
