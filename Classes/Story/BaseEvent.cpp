/*
 * Plays a script page by page, driven once a frame by proc(), which steps the messages, draws the
 * current one and then runs the page. When a page's messages are done, procPage() closes the
 * curtain, ends the page and leaves it to the next frame to set up the following one. The last
 * page or the skip button starts the fade to black, and the end of that fade requests the next
 * scene. leave() then hands the shared stage back with a background that suits the destination.
 */
#include "Classes/Story/BaseEvent.h"

#include <utility>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"

using namespace engine;

namespace {

constexpr float kTallScreenLift = 44;      // of the letterbox, in points
constexpr Vec kNextMarkPart{0.8f, 0.15f};  // in parts of the screen
constexpr float kNextMarkJump = 10;
constexpr float kNextMarkSeconds = 0.8f;
constexpr float kMessageBelowQuarter = 30;  // points from a quarter of the window's height
constexpr int kMessageZ = 1;
constexpr int kFadeZ = 2;
constexpr float kFadeSeconds = 1;
constexpr int kHoldFrames = 91;  // of Page::heldMessage

// How far the letterbox stands above the window's middle, in points.
float makeFactorData()
{
    return isTallScreen() ? kTallScreenLift : 0;
}

bool opensChapter(Place scene)
{
    return scene == place::kOpening2 || scene == place::kOpening3 || scene == place::kOpening4;
}

}  // namespace

BaseEvent::BaseEvent() : _show(*this, *_stage, _messages)
{
}

// --- Set-up

void BaseEvent::init()
{
    // The script comes first, since initAll() already reads its music. The first launch has a
    // place of its own but plays the script filed under kOpeningPage.
    _script = story::findScript(isFirstLaunch() ? place::kOpeningPage : ownPlace());
    initAll();
    receiveTouches(priority::kScreen, true);

    // Has to exist before initPage(), which sets its picture through setMessage().
    _message = add(make<Sprite>(nullptr), kMessageZ);
    initPage(1);
    _fade = add(make<TransitionFade>(), kFadeZ);
    _fade->startIn();

    // Written at the start, so that a game that is closed during the opening doesn't repeat it.
    if (isFirstLaunch()) DatFileUtil::writeStartupData({0, 0});
    if (_script->begin) _script->begin(_show);
}

void BaseEvent::initAll()
{
    Sound::getInstance().playBackgroundMusic(_script->music, true);
    initViewAnime();
    initMaskLayer();
    initClownObject();
    initMsgNextMarkObject();
    initSkipButton();
    _game.hideHeader(this);
    _game.hideFooter(this);
}

void BaseEvent::initViewAnime()
{
    _stage->clear();
    _stage->setCurtainLow();
    _stage->resetBg(story::kCastle);
    _stage->setCurtainUp(true);
}

void BaseEvent::initMaskLayer()
{
    const auto [width, height] = size();
    // The lift makes the lower bar taller and pushes the upper one partly out of the window, so
    // the gap stays kStageHeight high. With bars of 100 points and a lift of 44, the lower bar
    // ends at 144 and the upper one begins 56 below the top.
    const float bar = (height - kStageHeight) / 2;
    const float lift = makeFactorData();
    add(make<ColorLayer>(kBlack, 255, Size{width, bar + lift}));
    addAt(*this, make<ColorLayer>(kBlack, 255, Size{width, bar}), {0, height - bar + lift});
}

void BaseEvent::initClownObject()
{
    addPicture(*this, "opClown.png", {0, size().height}, pivot::kTopLeft);
}

void BaseEvent::initMsgNextMarkObject()
{
    _nextMark = addPicture(*this, "changeButton.png", LayoutUtility::placeOn(*this, kNextMarkPart));
    _nextMark->setVisible(false);
    _nextMark->run(repeatForever(jumpBy(kNextMarkSeconds, {}, kNextMarkJump)));
}

void BaseEvent::initSkipButton()
{
    const auto normal = createPicture("skipButton.png");
    const auto pressed = createPicture("skipButtonPop.png");
    // Both pictures share their bottom right corner, so the button keeps its place in the corner
    // when the pressed picture has another size.
    pressed->setAnchor(pivot::kBottomRight);
    pressed->setPosition(normal->size().width, 0);
    const auto button =
        make<MenuItem>(MenuItem::Look{normal, pressed}, Call<>{this, [this] { pushSkipButton(); }});
    button->setAnchor(pivot::kBottomRight);
    _skipMenu = add(make<Menu>());
    addAt(*_skipMenu, button, {size().width, 0});
}

// --- Pages

void BaseEvent::proc()
{
    // On the first launch a held message also stands still in the machine. Elsewhere the hold only
    // blocks touches.
    if (!(isFirstLaunch() && isHolding())) _messages.step();
    updateMessage();

    if (_step == Step::Ended) {
        // Needed in every frame, because a last page may end with its curtain open, and a curtain
        // that is still opening can't be closed yet.
        closeCurtain();
    } else if (!_isSkipped || isFirstLaunch()) {
        // A skip freezes the page under the fade, except on the first launch, where it plays on.
        procPage();
    }
    // Asked for in every frame, but the fade accepts it only when idle. A skip during the fade-in
    // therefore takes effect when that is over, and the fade-out starts just once.
    if (_step == Step::Ended || _isSkipped)
        _fade->startOut(call(this, [this] { finishFadeOut(); }));
}

void BaseEvent::initPage(int number)
{
    _page = number;
    _step = Step::Playing;
    _heldFrames = 0;
    // The new machine must be in place before setMessage(), which reads its index.
    _messages = MessageMachine(page().waits);
    setMessage();
    if (!page().textOnly) openCurtain();
    _show.beginPage(page());
    loadAhead(number + 1);
}

void BaseEvent::procPage()
{
    if (_step == Step::Turning) return initPage(_page + 1);
    if (isHolding()) ++_heldFrames;
    _show.step();
    if (!_messages.isDone()) return;

    const bool isLast = std::cmp_equal(_page, _script->pages.size());
    const bool waitsForCurtain = !isLast || _script->endsBehindCurtain;
    // Tried again in each frame until the curtain is down. The show has been stepped above, so the
    // characters keep moving meanwhile, and the page is ended only when it is out of sight.
    if (waitsForCurtain && !closeCurtain()) return;
    _show.endPage();
    _step = isLast ? Step::Ended : Step::Turning;
}

// Starts reading a page's largest picture, the background.
void BaseEvent::loadAhead(int pageNumber) const
{
    if (std::cmp_greater(pageNumber, _script->pages.size())) return;
    if (const auto& background = _script->pages[pageNumber - 1].background)
        ViewAnime::prepare(*background);
}

void BaseEvent::openCurtain()
{
    if (_stage->curtain() != Curtain::Closed) return;
    log("setSceneChangeFlg");
    // Despite its name this call opens the curtain; sceneChange() is the one that closes it.
    _stage->sceneChangeStartClose();
}

// Returns true once the curtain is closed. An opening curtain opens fully first.
bool BaseEvent::closeCurtain()
{
    if (_stage->curtain() == Curtain::Open) _stage->sceneChange();
    return _stage->curtain() == Curtain::Closed;
}

// --- Messages

bool BaseEvent::touchBegan(const Touch&)
{
    if (isHolding()) return true;
    _messages.advance();
    updateMessage();
    return true;
}

bool BaseEvent::isHolding() const
{
    return _messages.index() == page().heldMessage && _heldFrames < kHoldFrames;
}

void BaseEvent::updateMessage()
{
    // Loads a picture only when the index changes, not in every frame.
    if (_shownIndex != _messages.index()) setMessage();
    const auto rise = static_cast<float>(_messages.rise());
    _message->setPosition(size().width / 2, size().height / 4 - kMessageBelowQuarter + rise);
    _message->setOpacity(static_cast<std::uint8_t>(_messages.opacity()));
    _nextMark->setVisible(_messages.opacity() == MessageMachine::kOpaque);
}

void BaseEvent::setMessage()
{
    _shownIndex = _messages.index();
    // Hides the new picture until updateMessage() sets the machine's opacity; otherwise it could
    // show at the old one's.
    _message->setOpacity(0);
    _message->setTexture(
        _messages.isDone() ? nullptr : Texture::load(messagePicture(*_script, _page, _shownIndex)));
}

// --- The end

void BaseEvent::pushSkipButton()
{
    playSound(sound::kPress);
    _isSkipped = true;
    _skipMenu->setVisible(false);
}

void BaseEvent::finishFadeOut()
{
    if (isFirstLaunch()) {
        _game.requestScene(place::kInputName, GameData::Mask::BelowStage);
    } else {
        changeSubSceneTypeAdventure();
    }
}

void BaseEvent::changeSubSceneTypeAdventure()
{
    // Reads and clears the flag in one step, so that the next story isn't taken for a replay.
    if (std::exchange(_game.storyReplay, false)) {
        _game.requestScene(place::kBookMovie, GameData::Mask::All);
    } else if (!_user.adventure.occurDialogs.empty()) {
        openScreen(place::kAdventureDialog);
    } else if (opensChapter(ownPlace())) {
        openScreen(place::kDungeonSelect);
    } else {
        openScreen(AdventureUtility::getReturnSelectScene(_user));
    }
}

void BaseEvent::leave()
{
    // A skip leaves in the middle of a page, which is still to be ended. After a last page that
    // was played out this is the second call.
    _show.endPage();
    _stage->clear();
    // The chosen continent is shown only on the way to a screen other than the adventure dialog.
    // An id of 0 stands for no choice and gives the plain land.
    const bool toList = isLeaving() && next() != place::kAdventureDialog;
    const unsigned continent = _user.adventure.adventureData.selectContinentId;
    _stage->resetBg(toList && continent != 0 ? Background{continent} : kLandBackground);
    // When another area follows, the root layer opens the curtain.
    _stage->setCurtainLow();
    if (isLeaving()) _stage->sceneChangeStartClose();

    Sound::getInstance().playBackgroundMusic(music::kHome, true);
}

// --- The fade

void BaseEvent::TransitionFade::startIn()
{
    // Set before the fade runs, so that startOut() is refused until finishFadeIn().
    _state = State::FadingIn;
    setOpacity(255);
    hideArea({0, 0, size().width, size().height});
    run(sequence(fadeOut(kFadeSeconds), call(this, [this] { finishFadeIn(); })));
}

void BaseEvent::TransitionFade::startOut(Action then)
{
    if (_state != State::Idle) return;
    _state = State::FadingOut;
    run(sequence(fadeIn(kFadeSeconds), std::move(then)));
}
