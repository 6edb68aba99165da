#include "GameLibs/Android/SceneSwitch.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"
#include "engine/Texture.h"

using namespace engine;
using Mask = GameData::Mask;

namespace {

constexpr int kSceneZ = 2;
constexpr int kMaskZ = 10;

// The touch priority of the popup, which is asked first because it opens later.
constexpr int kBehindPopup = priority::kPopup - 1;

constexpr float kHideSeconds = 0.5f;
constexpr float kRevealSeconds = 0.7f;
constexpr float kCoverSeconds = 0.4f;  // as long as the curtain takes
constexpr int kOpaque = 255;

constexpr float kListMaskDrop = 2.5f;  // points: the stage's edge hangs into the list

// A story's stage stands a quarter of the window lower, and then this many points higher.
constexpr float kStoryLift = -6;
constexpr float kTallStoryLift = 16.2f;

// The lowest and the highest point that a mask covers.
std::pair<float, float> stretchOf(Mask mask, float window)
{
    switch (mask) {
        case Mask::List:
            return {kFooterHeight - kListMaskDrop,
                    window - kHeaderHeight - kStageHeight - kListMaskDrop};
        case Mask::Screen:
            return {kFooterHeight, window - kHeaderHeight};
        case Mask::BelowStage:
            return {0, window - kHeaderHeight - kStageHeight};
        case Mask::All:
        case Mask::None:
            break;
    }
    return {0, window};
}

// A pending log-in stamp replaces the screen that the player asked for.
void letStampGoFirst(GameData& game)
{
    const bool isDue = game.loginStampPending && UserData::getInstance().expectsLoginStamp();
    if (!isDue || game.requested == place::kTitle) return;
    game.loginStampPending = false;
    if (!game.requestScene(place::kStamp, Mask::None)) game.requested = place::kStamp;
}

// The day's card comes before home, as at a launch.
void chooseCardOrHome(GameData& game)
{
    const UserData& user = UserData::getInstance();
    if (game.requested == place::kHome || game.requested == place::kStamp)
        game.requested = isLoginStampDue(user.me, user.tutorial) ? place::kStamp : place::kHome;
}

}  // namespace

SceneSwitch::SceneSwitch(Node& root)
    : _root(root),
      _stagePlace(root.add(make<Layer>())),
      _mask(root.add(createSceneMask(root.size(), 0), kMaskZ)),
      _blocker(root.add(TouchControlLayer::create()))
{
}

void SceneSwitch::open(Place place)
{
    show(place, createNextScene(place.scene));
}

float SceneSwitch::stageOffset(Place place)
{
    if (!place::isStory(place)) return 0;
    return (isTallScreen() ? kTallStoryLift : kStoryLift) - display().windowSize().height / 4;
}

// --- Once a frame

void SceneSwitch::procScene()
{
    if (_scene && !isSwapping()) _scene->proc();
}

void SceneSwitch::procStage()
{
    if (!_stage) return;
    const GameData& game = GameData::getInstance();
    if (game.requestsOpen()) _stagePlace->setPosition(0, stageOffset(game.requested));
    _stage->proc();
}

void SceneSwitch::update()
{
    if (!isSwapping()) takeRequest();
    switch (_phase) {
        case Phase::Shown:
            break;
        case Phase::Hiding:
            if (!bringCurtain(Curtain::Closed) || !hasFaded()) break;
            _blocker->enable(kBehindPopup);
            changeSceneFadeOutDone();
            _mask->run(fadeOut(kRevealSeconds));
            break;
        case Phase::Revealing:
            if (bringCurtain(Curtain::Open) && hasFaded()) finishChange();
            break;
        case Phase::Covering:
            if (!isCurtain(Curtain::Closed)) break;
            _mask->run(fadeOut(kRevealSeconds));
            _phase = Phase::Uncovering;
            break;
        case Phase::Uncovering:
            if (isCurtain(Curtain::Open)) finishChange();
            break;
    }
}

bool SceneSwitch::isBusy() const
{
    const GameData& game = GameData::getInstance();
    return _phase != Phase::Shown || !game.requestsOpen() ||
           areaOf(game.requested) != game.requested;
}

void SceneSwitch::takeRequest()
{
    GameData& game = GameData::getInstance();
    letStampGoFirst(game);
    if (!game.requestsOpen() && game.mask == Mask::None) {
        changeSceneFadeOutDone();
        _mask->stopActions();
        _mask->setOpacity(0);
    } else if (!game.requestsOpen()) {
        hide();
    } else if (std::exchange(game.loadingFinished, false)) {
        chooseCardOrHome(game);
        const Place place = areaOf(game.requested);
        show(place, createNextScene(place.scene));
        if (_stage) _stage->sceneChangeStartClose();
    } else if (std::exchange(game.curtainWanted, false)) {
        cover();
    }
}

void SceneSwitch::finishChange()
{
    _blocker->disable();
    GameData::getInstance().unlockFooter(_mask);
    _phase = Phase::Shown;
}

// --- Mask and curtain

void SceneSwitch::hide()
{
    const GameData& game = GameData::getInstance();
    _blocker->enable();
    shade(game.mask, kHideSeconds);
    if (!_stage && hasStage(game.requested)) ViewAnime::prepare();
    _withCurtain = hasStage(game.requested) && game.previous.scene != area::kOpening;
    _phase = Phase::Hiding;
}

void SceneSwitch::cover()
{
    if (!_stage) return;
    shade(Mask::BelowStage, kCoverSeconds);
    _stage->sceneChange();
    _phase = Phase::Covering;
}

void SceneSwitch::shade(Mask mask, float seconds)
{
    const auto [low, high] = stretchOf(mask, _root.size().height);
    _mask->setPosition(0, low);
    _mask->setPart({0, 0, _root.size().width, high - low});
    _mask->stopActions();
    _mask->run(fadeTo(seconds, kOpaque));
    GameData::getInstance().lockFooter(_mask);
}

bool SceneSwitch::isCurtain(Curtain::State state) const
{
    return !_stage || _stage->curtain() == state;
}

// Moves the curtain towards `wanted`; returns true once it is there, or isn't needed. Screens move
// the curtain too, so this is called in every frame.
bool SceneSwitch::bringCurtain(Curtain::State wanted)
{
    if (!_withCurtain || isCurtain(wanted)) return true;
    if (isCurtain(Curtain::Open)) _stage->sceneChange();
    if (isCurtain(Curtain::Closed)) _stage->sceneChangeStartClose();
    return false;
}

// --- From one scene to the next

void SceneSwitch::changeSceneFadeOutDone()
{
    GameData& game = GameData::getInstance();
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (!popup.isClosed()) {
        popup.init();
        popup.removeFromParent(false);
    }
    letStampGoFirst(game);
    chooseCardOrHome(game);
    game.reopenRequests();
    game.loadingFinished = false;
    game.curtainWanted = false;
    _withCurtain = true;
    _phase = Phase::Revealing;
    if (game.requested == place::kTitle) return transitionTitle();
    // If the popup showed an error, its Retry button is gone: retry the failed requests now.
    HttpConnection::getInstance().connectRetry(false);
    if (const Ref<Scene> loading = createLoadingScene(game.requested)) {
        show(game.requested, loading);
        if (_stage) _stage->setCurtainLow();
        _withCurtain = false;  // the curtain stays closed until the tables are loaded
    } else {
        show(game.requested, createNextScene(game.requested.scene));
    }
}

void SceneSwitch::show(Place place, const Ref<Scene>& next)
{
    GameData& game = GameData::getInstance();
    if (!next) {
        warn("There is no area %d", place.scene);
        game.requested = game.previous;
        return;
    }
    hideNextFrame();
    if (_scene) {
        _scene->leave();
        _scene->removeFromParent();
    }
    _scene = next;
    setStage(hasStage(place));
    _stagePlace->setPosition(0, stageOffset(place));
    game.requested = place;
    next->create(areaOf(place));
    _root.add(next, kSceneZ);
    Texture::freeUnused();
}

// Tells what mask and curtain hide of the frame in which the next scene is built.
void SceneSwitch::hideNextFrame() const
{
    const float top = _root.size().height - kHeaderHeight;
    Rect area{0, top - kStageHeight, _root.size().width, 0};
    if (_mask->opacity() == kOpaque)
        area = {0, _mask->position().y, area.width, _mask->size().height};
    if (_stage && isCurtain(Curtain::Closed)) area.height = std::max(area.height, top - area.y);
    hideArea(area);
}

void SceneSwitch::setStage(bool wanted)
{
    if (!wanted) {
        _stagePlace->removeAll();
        _stage = nullptr;
    } else if (!_stage) {
        _stage = _stagePlace->add(make<ViewAnime>());
    } else {
        _stage->clear();
    }
}
