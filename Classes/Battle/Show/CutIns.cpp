#include "Classes/Battle/Show/CutIns.h"

#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

enum Layers { kBandZ = 80, kRushZ = 85, kNameZ = 90 };
enum BandLayers { kLineageZ, kStreakZ, kPortraitZ };

constexpr float kSlideSeconds = 0.2f;
constexpr std::uint8_t kSpecialShade = 192;

constexpr unsigned kLastResortPortrait = 105;
constexpr float kPortraitOffset = 80;  // from the middle, against the direction of the slide
constexpr unsigned kCallEffect = 43;
constexpr Vec kCallPlace{0, -10};
constexpr int kStreakTag = 600;
constexpr float kStreakStartX = 300;
constexpr float kStreakWay = 460;
constexpr float kStreakSpeed = 700 / 0.75f;  // points a second

constexpr Vec kNamePlace{30, -70};
constexpr Vec kNameShadowPlace{33, -73};
constexpr float kWidestName = 244;
constexpr int kNameTurnSteps = 6;

// The two stars that the name knocks loose. `speed` is in points a step.
struct Star
{
    Vec place;
    float scale;
    Vec speed;
};
constexpr Star kStars[] = {{{-60, -60}, 0.7f, {-1, -3}}, {{-60, -40}, 0.5f, {-0.5f, -1.5f}}};
constexpr float kStarTurn = 5;  // degrees a step
constexpr int kStarShiningSteps = 12;
constexpr int kStarFadingSteps = 26;

constexpr Vec kBalloonOffset{-20, 60};
constexpr float kBalloonPadding = 18;

constexpr int kRushEffectCells = 6;
// How many steps each cell stays.
constexpr int kRushEffectSteps[kRushEffectCells] = {2, 1, 2, 2, 2, 2};

// The name strikes with a burst of light, and two stars fall off.
void strikeSparks(Node& name)
{
    addPicture(name, "soulYellow.png", kNamePlace, pivot::kMiddle, 2)
        ->run(sequence(scaleTo(0, 6),
                       together(scaleTo(8 * kStepSeconds, 1), fadeOut(8 * kStepSeconds)),
                       removeSelf()));
    for (const Star& star : kStars) {
        constexpr int kSteps = kStarShiningSteps + kStarFadingSteps;
        Sprite* const sprite = addPicture(name, "star.png", star.place, pivot::kMiddle, 1);
        sprite->setScale(star.scale);
        sprite->run(together(moveBy(kSteps * kStepSeconds, star.speed * kSteps),
                             rotateBy(kSteps * kStepSeconds, kStarTurn * kSteps),
                             sequence(wait(kStarShiningSteps * kStepSeconds),
                                      fadeOut(kStarFadingSteps * kStepSeconds))));
    }
}

Ref<Node> createName(const std::string& text)
{
    const auto name = make<Node>();
    for (ExLabel* const label : {addAt(*name, createActionNameBg(text), kNameShadowPlace),
                                 addAt(*name, createActionName(text), kNamePlace)}) {
        LayoutUtility::fitWidth(*label, kWidestName);
        label->setRotation(-180);
        label->run(rotateBy(kNameTurnSteps * kStepSeconds, 180));
    }
    name->run(sequence(wait(kNameTurnSteps * kStepSeconds),
                       call(name.get(), [name = name.get()] { strikeSparks(*name); })));
    return name;
}

// Streaks that race over the band until the band leaves.
void scrollStar(Node& band)
{
    const Vec start{kStreakStartX, 0};
    Sprite* const streaks = band.add(createPicture("linestar.png"), kStreakZ, kStreakTag);
    streaks->setPosition(start);
    streaks->run(repeatForever(
        sequence(moveBy(kStreakWay / kStreakSpeed, {-kStreakWay, 0}), moveTo(0, start))));
}

}  // namespace

void CutIns::specialCutInStart()
{
    removeSpecialCutIn();
    const Size view{kBattleView.width, kBattleView.height};
    _direction = -1;
    _band = addAt(_stage, make<ColorLayer>(kBlack, kSpecialShade, view),
                  {kBattleView.x + view.width, kBattleView.y}, kBandZ);
    addPicture(*_band.get(), "specialCutIn.png", middleOf(*_band.get()));
    _band->run(moveBy(kSlideSeconds, {-view.width, 0}));
}

void CutIns::ultraCutInStart(int lineageId, unsigned cutinId, const std::string& name)
{
    portraitCutInStart(lineageId, findPicture(kCutIn, cutinId), name, 1);
}

void CutIns::enemyCutInStart(int lineageId, unsigned cutinId, const std::string& name)
{
    const Ref<Texture> portrait = findPicture(kCutIn, cutinId);
    portraitCutInStart(lineageId, portrait ? portrait : findPicture(kCutIn, kLastResortPortrait),
                       name, -1);
}

// Without a portrait the band and the name still come.
void CutIns::portraitCutInStart(int lineageId, const Ref<Texture>& portrait,
                                const std::string& name, float direction)
{
    removeSpecialCutIn();
    _direction = direction;
    const float startX = direction > 0 ? -kBattleView.width / 2 : kBattleView.width;
    Node* const band = addAt(_stage, make<Node>(), {startX, 0}, kBandZ);
    _band = band;
    addPicture(*band, "lineage" + std::to_string(lineageId) + ".png", {}, pivot::kMiddle,
               kLineageZ);
    if (portrait) {
        addAt(*band, Sprite::create(portrait), {-direction * kPortraitOffset, 0}, kPortraitZ)
            ->setFlipX(direction < 0);
    }

    // The name turns in once the band stands.
    Node* const title = _stage.add(make<Node>(), kNameZ);
    _name = title;
    band->run(sequence(moveTo(kSlideSeconds, {}), call(title, [band, title, name] {
                           scrollStar(*band);
                           band->add(Effect::create(kCallEffect, kCallPlace), kStreakZ);
                           title->add(createName(name));
                       })));
}

void CutIns::enemySimpleCutInStart(const std::string& name, int slot)
{
    removeSpecialCutIn();
    const Character* const enemy = _stage.getCharaData(slot);
    if (!enemy) return;

    Sprite* const balloon = addPicture(_stage, "balloon.png", enemy->position() + kBalloonOffset,
                                       pivot::kMiddle, kNameZ);
    _name = balloon;
    LayoutUtility::fitWidth(*addLabel(*balloon, name, yellowText(10), middleOf(*balloon)),
                            balloon->size().width - 2 * kBalloonPadding);
}

void CutIns::rushCutIn()
{
    Sprite* const effect = addPicture(_stage, "actionCutInEffect.png", {}, pivot::kMiddle, kRushZ);
    const Size cell{effect->size().width, effect->size().height / kRushEffectCells};
    std::vector<Action> cells;
    for (int i = 0; i < kRushEffectCells; ++i) {
        const Rect part = sheetCell(cell, 1, i);
        if (i == 0) effect->setPart(part);
        cells.push_back(call(effect, [effect, part] { effect->setPart(part); }));
        cells.push_back(wait(static_cast<float>(kRushEffectSteps[i]) * kStepSeconds));
    }
    cells.push_back(removeSelf());
    effect->run(sequence(std::move(cells)));

    Sprite* const word = addPicture(_stage, "actionCutIn.png", {}, pivot::kMiddle, kRushZ);
    const Vec fall{0, -word->size().height};
    word->setPosition(0, word->size().height);
    word->run(
        sequence(moveBy(0.2f, fall), moveBy(0.5f, {0, -10}), moveBy(0.2f, fall), removeSelf()));
}

void CutIns::slideOut()
{
    _stage.remove(_name.get());
    if (!_band) return;
    _band->stopActions();
    _band->remove(kStreakTag);
    _band->run(sequence(moveBy(kSlideSeconds, {_direction * kBattleView.width, 0}), removeSelf()));
}

void CutIns::removeSpecialCutIn()
{
    _stage.remove(_band.get());
    _stage.remove(_name.get());
}

bool CutIns::isInPlace() const
{
    return _band && !_band->hasActions();
}
