#include "Classes/Make/FinishPage.h"

#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Widgets/FrameTimeline.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr std::uint8_t kDarkness = 200;
constexpr Vec kFrameLift{0, 32};
constexpr float kWhirlSeconds = 0.5f;
constexpr float kWhirlScale = 8;
constexpr float kHalfTurn = 180;

// Parts of the page's height.
constexpr float kNameHeight = 0.85f;
constexpr float kSummaryHeight = 21 / 40.0f;
constexpr float kTextHeight = 0.2f;

constexpr float kFlashSeconds = 1;
constexpr float kFlashInset = 9;  // within the page's rounded frame
constexpr float kStarSeconds = 0.5f;
constexpr float kStarEndScale = 0.5f;
constexpr float kStarArc = 50;
constexpr struct
{
    Vec way;
    float degreesPerSecond;
} kStars[] = {
    {{-120, 30}, -360}, {{-80, -70}, -360}, {{10, 90}, 360}, {{90, -60}, 360}, {{120, 40}, 360}};

// The shine crosses the icon once in a round.
constexpr float kShineCell = 54;
constexpr int kShineRound = 60;  // frames
constexpr int kShineStart = 15;
constexpr int kShineCellFrames[] = {2, 2, 1};

void addShine(Node& icon)
{
    Sprite* const shine = addPicture(icon, "makeAnimationItemIconShine.png", middleOf(icon));
    shine->setVisible(false);
    std::vector<Action> round{wait(framesToSeconds(kShineStart)), show()};
    Rect cell{0, 0, kShineCell, kShineCell};
    int framesLeft = kShineRound - kShineStart;
    for (const int frames : kShineCellFrames) {
        round.push_back(call(shine, [shine, cell] { shine->setPart(cell); }));
        round.push_back(wait(framesToSeconds(frames)));
        cell.x += kShineCell;
        framesLeft -= frames;
    }
    round.push_back(hide());
    round.push_back(wait(framesToSeconds(framesLeft)));
    shine->run(repeatForever(sequence(std::move(round))));
}

void addFlashAndStars(Node& page)
{
    const auto [width, height] = page.size();
    const Size flash{width - 2 * kFlashInset, height - 2 * kFlashInset};
    addAt(page, make<ColorLayer>(kWhite, 255, flash), {kFlashInset, kFlashInset})
        ->run(sequence(fadeOut(kFlashSeconds), removeSelf()));
    for (const auto& [way, degreesPerSecond] : kStars) {
        Sprite* const star = addPicture(page, "animationStar.png", middleOf(page));
        const Vec control = way * 0.5f + Vec{0, kStarArc};
        star->run(repeatForever(rotateBy(1, degreesPerSecond)));
        star->run(sequence(together(curveBy(kStarSeconds, control, control, way),
                                    fadeOut(kStarSeconds), scaleTo(kStarSeconds, kStarEndScale)),
                           removeSelf()));
    }
}

}  // namespace

Ref<Node> createFinishAnimation(const _ItemData& product, Call<> landed)
{
    const auto darkness = make<ColorLayer>(kBlack, kDarkness);
    Sprite* const frame = addPicture(*darkness, picture::kPanel, middleOf(*darkness) + kFrameLift);
    Sprite* const icon = addAt(*frame, createItemIcon(product), middleOf(*frame));
    icon->setRotation(kHalfTurn);
    icon->setScale(kWhirlScale);
    icon->run(sequence(together(rotateBy(kWhirlSeconds, kHalfTurn), scaleTo(kWhirlSeconds, 1)),
                       call(icon, [landed = std::move(landed)] { landed(); })));
    return darkness;
}

void fillFinishPage(Node& page, const _ItemData& product, int count, WeaponPower bonus)
{
    addItemName(page, product, kNameHeight);
    const WeaponPower power{product.attack + bonus.attack, product.defence + bonus.defence};
    const auto [icon, stats] =
        addItemSummary(page, {product, productCountText(count), power}, kSummaryHeight);
    if (stats.attack && product.attack != 0) addChange(*stats.attack, bonus.attack);
    if (stats.defence && product.defence != 0) addChange(*stats.defence, bonus.defence);
    addPageText(page, popupText("MakeFinish"), kTextHeight);

    addShine(*icon);
    addFlashAndStars(page);
}
