#include "GameLibs/SubScene.h"

#include <cmath>
#include <string>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "engine/Director.h"

using namespace engine;

namespace {

constexpr int kReturnButtonZ = 10;  // above lists
constexpr float kFadeSeconds = 1;
constexpr float kDarkSeconds = 0.1f;

std::string parameter(int number)
{
    return "&param=" + std::to_string(number);
}

}  // namespace

SubScene::SubScene()
    : _master(MasterData::getInstance()),
      _user(UserData::getInstance()),
      _game(GameData::getInstance()),
      _stage(ViewAnime::getInstance())
{
}

void SubScene::sceneInit(Place place, const SubScene* before)
{
    _place = _next = place;
    _cameFrom = before ? before->_place : place;
    if (before) _depths = before->_depths;
}

void SubScene::left()
{
    for (const auto& node : _untilLeft) {
        if (node) node->removeFromParent();
    }
    if (_list) *_depth = std::trunc(_list->depth());
    if (_goesBack) _depths[_place.subScreen] = 0;
}

// --- To another screen

void SubScene::openScreen(Place next)
{
    if (isLeaving()) return;
    leaveFor(next, false);
    director().ignoreSecondTap();  // it could press a button of the next screen, even one that pays
}

void SubScene::chooseScreen(Place next)
{
    playSound(sound::kPress);
    openScreen(next);
}

void SubScene::returnScene(Place next)
{
    if (isLeaving()) return;
    playSound(sound::kCancel);
    leaveFor(next, true);
}

// A finger that lifts or comes down before the next frame could still pay for something, or open a
// popup that outlives the screen.
void SubScene::leaveFor(Place next, bool isBack)
{
    _next = next;
    _goesBack = isBack;
    director().cancelTouches();
}

ReturnButton* SubScene::addReturnButton(Place back)
{
    return addReturnButton({this, [this, back] { returnScene(back); }});
}

ReturnButton* SubScene::addReturnButton(Call<> press)
{
    return add(ReturnButton::create(std::move(press)), kReturnButtonZ);
}

void SubScene::returnToArea(Place back)
{
    if (_game.requestScene(back)) playSound(sound::kCancel);
}

ReturnButton* SubScene::addReturnButtonToArea(Place back)
{
    return addReturnButton({this, [this, back] { returnToArea(back); }});
}

bool SubScene::isUndisturbed() const
{
    return CommonPopUp::getInstance().isClosed() && !isLeaving() && _game.requestsOpen();
}

bool SubScene::showLoginStampIfDue()
{
    if (!_user.requestLoginStampIfDue()) return false;
    _stage->sceneChangeStartClose();
    return true;
}

void SubScene::behindCurtain(std::function<void()> change)
{
    _changeBehindCurtain = std::move(change);
    _stage->sceneChange();
}

void SubScene::inDarkness(std::function<void()> change)
{
    _changeBehindCurtain = std::move(change);
    _game.closeCurtain();
}

void SubScene::returnBehindCurtain(Place next)
{
    playSound(sound::kCancel);
    behindCurtain([this, next] {
        if (!isLeaving()) leaveFor(next, true);
    });
}

void SubScene::followCurtain()
{
    if (!isCurtainClosing() || _stage->curtain() != Curtain::Closed) return;
    std::exchange(_changeBehindCurtain, nullptr)();
    _stage->sceneChangeStartClose();
}

bool SubScene::beginDayIfDue()
{
    return _user.expectsLoginStamp() && isUndisturbed() &&
           _game.requestScene(place::kStamp);  // or home, if the day brings no card
}

void SubScene::scrollTakeOver(ScrollView* list)
{
    scrollTakeOver(list, _depths[_place.subScreen]);
}

void SubScene::scrollTakeOver(ScrollView* list, float& depth)
{
    _list = list;
    _depth = &depth;
    list->setDepth(depth);
}

// --- The tutorial

void SubScene::connectTutorialMain(int number, bool all)
{
    _user.tutorial.tutorialNum = number;
    _tutorialMain.ask(parameter(number) + "&all=" + (all ? "1" : "0"));
}

bool SubScene::checkConnectTutorialMain()
{
    return _tutorialMain.check();
}

void SubScene::connectTutorialSub(TutorialData::SideLesson lesson)
{
    _user.tutorial.tutorialFlg.set(lesson - 1);
    _tutorialSub.ask(parameter(lesson));
}

bool SubScene::checkConnectTutorialSub()
{
    return _tutorialSub.check();
}

void SubScene::connectBiginner(TutorialData::BeginnerFlag flag)
{
    if (_user.tutorial.biginnerFlg[flag]) return;
    _user.tutorial.biginnerFlg.set(flag);
    sendUnawaited({.path = "/tutorial/biginner.php",
                   .tag = "Biginner",
                   .reply = Content::none(),
                   .fields = parameter(flag),
                   .dispensable = flag == TutorialData::StoneBonusTold});  // home reports it again
}

void SubScene::reportBeginner()
{
    if (!_user.stoneBuyBonus.isBeginnerTold()) connectBiginner(TutorialData::StoneBonusTold);
}

void SubScene::addLesson(Lesson::Plan plan, int z, std::function<void()> ended)
{
    const auto dialogEnd = [this, ended = std::move(ended)] {
        remove(_lesson.get());
        if (ended) ended();
    };
    plan.isReported = [this] { return checkConnectTutorialMain() && checkConnectTutorialSub(); };
    plan.finish = [this, dialogEnd, credit = std::move(plan.finish)] {
        if (credit) credit();
        dialogEndFade(dialogEnd);
    };
    _lesson = add(make<Lesson>(std::move(plan)), z);
}

void SubScene::dialogEndFade(std::function<void()> change)
{
    const auto darkness = createSceneMask({size().width, stageBottom()}, 0);
    darkness->run(sequence(fadeIn(kFadeSeconds), call(this, std::move(change)), wait(kDarkSeconds),
                           fadeOut(kFadeSeconds), removeSelf()));
    _baseLayer->add(darkness);
    _stage->sceneChange();
    // By the stage itself, for the player may leave the screen as soon as it has changed.
    _stage->run(sequence(wait(kFadeSeconds + kDarkSeconds),
                         call(_stage, [stage = _stage] { stage->sceneChangeStartClose(); })));
}
