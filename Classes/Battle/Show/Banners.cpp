#include "Classes/Battle/Show/Banners.h"

#include <string>

#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Widgets/ScreenTools.h"

using battle::event::ActionResult;
using CPPMyStd::randInt;
using namespace engine;

namespace {

enum Tags { kGameOverTag = 20, kBossBannerTag = 80, kRareBannerTag = 81 };
enum Layers { kTitleZ = 30, kSparkleZ = 31, kBannerZ = 40, kNumberZ = 100, kResultZ = 200 };

// A warning: its word on a band, between two running strips, before a pulsing mask.
struct Warning
{
    struct Strip
    {
        float y;    // on the mask
        float way;  // points to the right
        float seconds;
    };

    int tag;
    const char* stem;  // of its pictures' names
    const char* stripPicture;
    float pulseSeconds;  // each way
    float wordOffset;    // to the right of the middle
    Strip strips[2];
};
constexpr Warning kBoss{.tag = kBossBannerTag,
                        .stem = "appear",
                        .stripPicture = "danger.png",
                        .pulseSeconds = 0.5f,
                        .wordOffset = 0,
                        .strips = {{64, 320, 3}, {160, -320, 3}}};
constexpr Warning kRare{.tag = kRareBannerTag,
                        .stem = "rareCharaAppear",
                        .stripPicture = "rareCharaAppearDanger.png",
                        .pulseSeconds = 0.375f,
                        .wordOffset = -15,
                        .strips = {{56, 320, 2.25f}, {152, -320, 3}}};
constexpr int kPulses = 3;
constexpr float kWarningFadeSeconds = 0.25f;

constexpr int kClearSparkles = 20;
constexpr Vec kGameOverPlace{0, -50};
constexpr int kAreaClearSparkles = 5;

constexpr Vec kNumberPlace{80, 56.75f};  // on the enemy's side
constexpr float kFarNumberX = 128;
constexpr Color kHealingGreen{0, 255, 0};

void startWarning(ViewAnime& stage, const Warning& warning)
{
    playSound(sound::kEnemyAppears);
    stage.remove(warning.tag);
    const std::string stem = warning.stem;
    const Action pulses =
        repeat(kPulses, sequence(fadeIn(warning.pulseSeconds), fadeOut(warning.pulseSeconds)));

    Sprite* const mask = stage.add(createPicture(stem + "Mask.png"), kBannerZ, warning.tag);
    mask->setOpacity(0);
    mask->run(sequence(pulses, removeSelf()));

    Node* const front = mask->add(make<Node>());
    const float seconds = 2 * kPulses * warning.pulseSeconds;
    front->setTintsChildren(true);
    front->setOpacity(0);
    front->run(sequence(fadeIn(kWarningFadeSeconds), wait(seconds - 2 * kWarningFadeSeconds),
                        fadeOut(kWarningFadeSeconds)));

    const float x = middleOf(*mask).x;
    const Vec middle{x, (warning.strips[0].y + warning.strips[1].y) / 2};
    addPicture(*front, stem + "Base.png", middle);
    for (const Warning::Strip& strip : warning.strips) {
        for (const float start : {x, x - strip.way}) {
            addPicture(*front, warning.stripPicture, {start, strip.y})
                ->run(moveBy(strip.seconds, {strip.way, 0}));
        }
    }
    const Vec wordPlace = middle + Vec{warning.wordOffset, 0};
    addPicture(*front, stem + "Font.png", wordPlace);
    Sprite* const white = addPicture(*front, stem + "FontWhite.png", wordPlace);
    white->setOpacity(0);
    white->run(pulses);
}

void throwSparkles(ViewAnime& stage)
{
    for (int i = 0; i < kClearSparkles; ++i) {
        const Vec at{static_cast<float>(randInt(-160, 160)), static_cast<float>(randInt(-89, 49))};
        stage.run(sequence(wait(static_cast<float>(randInt(1, 5)) / 10), call(&stage, [&stage, at] {
                               stage.addEffect(Effect::kSparkle, at, kSparkleZ);
                           })));
    }
}

}  // namespace

void startBossAppear(ViewAnime& stage)
{
    startWarning(stage, kBoss);
}

void startRareCharaAppear(ViewAnime& stage)
{
    startWarning(stage, kRare);
}

void removeRareCharaAppear(ViewAnime& stage)
{
    stage.remove(kRareBannerTag);
}

void stageClearAnimation(ViewAnime& stage)
{
    stage.add(createFlash(kBattleView, 0.1f, 0, 0.1f, 0.5f), kTitleZ);

    Sprite* const word = addPicture(stage, "stageClearFont.png", {}, pivot::kMiddle, kTitleZ);
    word->setScale(1.5f);
    word->setTintsChildren(true);
    word->run(sequence(together(scaleTo(0.4f, 0.8f), rotateBy(0.4f, 720)), scaleTo(0.1f, 1),
                       call(&stage, [&stage] { throwSparkles(stage); }), wait(1), fadeOut(0.5f),
                       removeSelf()));
    Sprite* const white = addPicture(*word, "stageClearFontWhite.png", middleOf(*word));
    white->setOpacity(0);
    white->run(sequence(fadeIn(1), fadeOut(1)));
}

void startGameOver(ViewAnime& stage)
{
    removeGameOver(stage);
    const Size window = display().windowSize();
    Sprite* const word = stage.add(createPicture("gameoverFont.png"), kTitleZ, kGameOverTag);
    word->setAnchor(pivot::kBottom);
    word->setPosition(window.width / 2, 2 * window.height);
    word->run(dropAndSquash(kGameOverPlace));
}

void removeGameOver(ViewAnime& stage)
{
    stage.remove(kGameOverTag);
}

Ref<Node> createAreaClear()
{
    const Size window = display().windowSize();
    const Ref<Sprite> banner = createPicture("areaClear.png");
    banner->setPosition(window.width / 2, window.height / 2);

    const Vec middle = middleOf(*banner);
    Sprite* const word =
        addPicture(*banner, "areaClearFont.png", {middle.x, 2 * window.height}, pivot::kBottom);
    const Action shine = call(banner.get(), [banner = banner.get()] {
        banner->add(
            createShine({0, 0, banner->size().width, banner->size().height}, kAreaClearSparkles));
    });
    word->run(sequence(dropAndSquash(middle + Vec{0, word->size().height / 2}), shine));
    return banner;
}

void createActionButtonResult(ViewAnime& stage, ActionResult result)
{
    constexpr const char* kPictures[] = {"actionResultGood.png", "actionResultToBad.png",
                                         "actionResultSuccess.png", "actionResultFailure.png"};
    Sprite* const word =
        addPicture(stage, kPictures[static_cast<int>(result)], {}, pivot::kMiddle, kResultZ);
    word->setOpacity(0);
    word->run(sequence(fadeIn(0.1f), fadeOut(0.9f), removeSelf()));

    if (result == ActionResult::Dodged || result == ActionResult::RushWon) {
        // Nothing is brighter than white, so the tint takes colour away instead of adding it.
        const Color tint =
            result == ActionResult::Dodged ? Color{255, 127, 127} : Color{255, 255, 0};
        word->run(jumpBy(0.5f, {}, 10));
        word->run(sequence(tintTo(0.2f, tint), tintTo(0.2f, kWhite)));
    } else {
        // The word tips over like a sign that hangs by one nail.
        word->setAnchor(0.25f, 0.5f);
        word->setPosition(-word->size().width / 4, 0);
        word->run(sequence(wait(0.1f), rotateBy(0.1f, 15)));
    }
}

void viewDamageNum(ViewAnime& stage, int value, bool enemySide, bool far, bool healing)
{
    const float x = far ? kFarNumberX : kNumberPlace.x;
    addLabel(stage, (healing ? "+" : "") + std::to_string(value),
             {14, healing ? kHealingGreen : kWhite}, {enemySide ? x : -x, kNumberPlace.y},
             pivot::kMiddle, kNumberZ)
        ->run(sequence(jumpBy(0.4f, {}, 20), removeSelf()));
}
