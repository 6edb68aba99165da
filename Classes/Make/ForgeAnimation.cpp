#include "Classes/Make/ForgeAnimation.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kCharacterZ = 1;
constexpr int kDeskZ = 2;
constexpr Vec kMaterialOffset{2, 12};  // from the desk

constexpr float kBlackSeconds = 1;  // each of fading in, staying and fading out
constexpr std::uint8_t kDimness = 200;

// Two sparks jump off the desk at each blow.
constexpr struct
{
    Vec start;  // from the desk
    Vec way;
    float scale;
} kSparks[] = {{{-5, 20}, {-35, 0}, 0.4f}, {{-5, 15}, {-35, -20}, 0.5f}};
constexpr Vec kSparkControl{-17.5f, 20};
constexpr float kSparkSeconds = 0.3f;
constexpr float kSparkEndScale = 0.3f;
constexpr float kSparkDegreesPerSecond = -360;

}  // namespace

ForgeAnimation::ForgeAnimation(ViewAnime& stage, Call<> ended)
    : _stage(stage), _props(stage), _ended(std::move(ended))
{
    receiveTouches(priority::kMenu, true);
}

// --- The lead-in

void ForgeAnimation::leadIn(std::function<void()> play)
{
    _play = std::move(play);
    const Cast cast[] = {{.id = attendant::kSteward,
                          .slot = kSteward,
                          .at = {-188, 12},
                          .z = kCharacterZ,
                          .weapon = attendant::kStewardWeapon},
                         {.id = Cast::kHero, .slot = kHero, .at = {-144, 2}, .z = kCharacterZ},
                         {.id = attendant::kSmith,
                          .slot = kSmith,
                          .at = {15, 8},
                          .z = kCharacterZ,
                          .facesLeft = true,
                          .weapon = attendant::kSmithWeapon}};
    _stage.removeCharacter(kEverybody);
    for (const Cast& member : cast) {
        _stage.addCharacter(member)->setVisible(false);
    }
    _desk = _props.addPicture("makeAnimationDesk.png", kDeskZ, kDeskPlace);
    _material =
        _props.addPicture("makeAnimationMakingMaterial.png", kDeskZ, kDeskPlace + kMaterialOffset);

    const Rect space = listSpace();
    _dimmer = addAt(*this, make<ColorLayer>(kBlack, kDimness, Size{space.width, space.height}),
                    {space.x, space.y});
    _dimmer->setVisible(false);
    _blackout = add(make<ColorLayer>(kBlack, 0));
    _blackout->run(sequence(fadeIn(kBlackSeconds), call(this, [this] { showSet(); }),
                            wait(kBlackSeconds), fadeOut(kBlackSeconds),
                            call(this, [this] { begin(); })));
}

void ForgeAnimation::showSet()
{
    _stage.removeCharacterFaceUp();
    _stage.removeHeadLine();
    for (Character* const member : _stage.characters()) {
        member->setVisible(true);
    }
    _desk->setVisible(true);
    _material->setVisible(true);
    _dimmer->setVisible(true);
}

void ForgeAnimation::begin()
{
    _phase = Phase::Playing;
    remove(std::exchange(_blackout, nullptr));
    showSet();
    while (_sparks.size() < std::size(kSparks)) {
        _sparks.push_back(_props.addPicture("animationStar.png", kEffectZ));
        _sparks.back()->run(repeatForever(rotateBy(1, kSparkDegreesPerSecond)));
    }
    _play();
    schedule(&ForgeAnimation::onFrame);
}

// --- The animation

void ForgeAnimation::throwSparks()
{
    for (std::size_t i = 0; i < _sparks.size(); ++i) {
        Sprite& spark = *_sparks[i];
        spark.setVisible(true);
        spark.setPosition(kDeskPlace + kSparks[i].start);
        spark.setScale(kSparks[i].scale);
        spark.run(together(curveBy(kSparkSeconds, kSparkControl, kSparkControl, kSparks[i].way),
                           fadeOut(kSparkSeconds), scaleTo(kSparkSeconds, kSparkEndScale)));
    }
}

bool ForgeAnimation::touchBegan(const Touch&)
{
    if (!_isSkippable) return true;
    if (_phase == Phase::LeadIn) {
        begin();
    } else if (_phase == Phase::Playing) {
        skip();
        end();
    }
    return true;
}

void ForgeAnimation::end()
{
    const Ref<Node> self(this);  // `_ended` may close the animation
    _phase = Phase::Ended;
    unscheduleAll();
    _dimmer->setVisible(false);
    for (const Ref<Sprite>& spark : _sparks) {
        spark->setVisible(false);
    }
    _ended();
}

void ForgeAnimation::close()
{
    _stage.removeCharacter(kEverybody);
    _props.removeAll();
    removeFromParent();
}

// --- Making

MakeAnimation::MakeAnimation(ViewAnime& stage, Call<> ended)
    : ForgeAnimation(stage, std::move(ended))
{
    leadIn([this] { viewMakeAnimation(); });
}

void MakeAnimation::viewMakeAnimation()
{
    character(kSmith).changeMotion(Motion::Hammer, true);
    const auto sparks = [this] { throwSparks(); };
    _timeline.add({{8, cue::play(sound::kForging)},
                   {8, sparks},
                   {19, sparks},
                   {38, sparks},
                   {47, [this] { character(kSmith).changeMotion(Motion::Stand, true); }},
                   {60, [this] { end(); }}});
}
