#pragma once

#include <functional>
#include <map>
#include <vector>

#include "GameLibs/Common/Lesson.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/ScrollView.h"

class ReturnButton;

// A screen within an area (Scene.h): a list, a details page, a menu. It covers the window; Bands.h
// says how much of that header, stage and footer take. The screens to copy from are TitleSelect, a
// list, and DressUp, a list below the stage; docs/architecture.md lists the tools.
class SubScene : public engine::ColorLayer
{
public:
    SubScene();

    // Builds the screen. The previous screen's leave() has run by then.
    virtual void init() = 0;
    // Called once a frame, except while areas change.
    virtual void proc() {}
    // Puts stage and header in order for the next screen. Nodes on the stage can go by untilLeft().
    virtual void leave() {}

    // A layer above the screen and above all else in its area.
    engine::Layer& baseLayer() { return *_baseLayer; }

    // --- For the host

    // Called before init(). `before` is the previous screen of the area, or null.
    void sceneInit(Place place, const SubScene* before);
    // The screen to show after this frame: this screen's own place to stay.
    Place next() const { return _next; }
    // Takes back a request for a screen that doesn't exist.
    void stay() { _next = _place; }
    // Called once a frame, after proc(): makes the change that awaits the closed curtain.
    void followCurtain();
    // Called after leave(): removes the nodes of untilLeft(), and notes where the list stands.
    void left();

protected:
    MasterData& _master;
    UserData& _user;
    GameData& _game;
    ViewAnime* const _stage;  // null in the status area

    Place ownPlace() const { return _place; }
    // The screen of this area that was shown before; this screen's own place if it is the first.
    Place cameFrom() const { return _cameFrom; }

    // --- To another screen of the area, with the next frame; only the first request counts.
    // Another area is asked for with _game.requestScene(). Both take the fingers off the screen, so
    // a button needn't ask whether its screen isLeaving().

    void openScreen(Place next);
    // The same with the sound of a press.
    void chooseScreen(Place next);
    // The same with the cancel sound, for the way back.
    void returnScene(Place next);
    // Adds the button in the lower left corner that calls returnScene().
    ReturnButton* addReturnButton(Place back);
    // The same button for a screen that has more to do; `press` plays its own sound.
    ReturnButton* addReturnButton(engine::Call<> press);
    // Plays the cancel sound and goes back to a screen of another area.
    void returnToArea(Place back);
    ReturnButton* addReturnButtonToArea(Place back);
    bool isLeaving() const { return _next != _place; }
    // True while no popup is open or due, and neither screen nor area is being left.
    bool isUndisturbed() const;
    // Call after a change that may have earned the day's log-in stamp. Returns true when the stamp
    // screen takes over.
    bool showLoginStampIfDue();
    // Closes the stage's curtain, calls `change` behind it, and opens it again.
    void behindCurtain(std::function<void()> change);
    // The same while the screen below the stage is dark, too.
    void inDarkness(std::function<void()> change);
    // Does what returnScene() does, but behind the curtain.
    void returnBehindCurtain(Place next);
    bool isCurtainClosing() const { return _changeBehindCurtain != nullptr; }
    // Has a node that the screen has added to the stage removed when the screen is left:
    //
    //     untilLeft(addPicture(*_stage, "plate.png", kPlatePlace));
    template <class T>
    T* untilLeft(T* node)
    {
        _untilLeft.emplace_back(node);
        return node;
    }
    // For a screen that may stay open overnight, once a frame: a new day begins there, with its
    // card. Returns true when the screen is about to be left.
    bool beginDayIfDue();
    // Opens a filled list where it was left. Its place is forgotten as soon as the player goes back
    // from this screen, or to another area.
    void scrollTakeOver(engine::ScrollView* list);
    // The same for a place that lasts longer. `depth` outlives the screen.
    void scrollTakeOver(engine::ScrollView* list, float& depth);

    // --- The player's progress in the tutorial, reported to the server. Poll a check once a frame:
    // it returns true once the server has replied.

    // `all`: the player has skipped the rest.
    void connectTutorialMain(int number, bool all = false);
    bool checkConnectTutorialMain();
    // Marks a side lesson as seen.
    void connectTutorialSub(TutorialData::SideLesson lesson);
    bool checkConnectTutorialSub();
    // Marks an offer for beginners as used, and tells the server the first time. No screen waits
    // for the reply.
    void connectBiginner(TutorialData::BeginnerFlag flag);
    // Does so for the notice of the beginner's stone bonus, unless the server knows of it already.
    void reportBeginner();

    // Plays a lesson over the screen, and awaits its report by one of the functions above. After
    // `plan.finish` the lesson goes behind dialogEndFade(), where `ended` is called.
    void addLesson(Lesson::Plan plan, int z, std::function<void()> ended = {});
    // Ends a talk: curtain and darkness hide the screen while `change` makes it an ordinary one.
    void dialogEndFade(std::function<void()> change);

private:
    void leaveFor(Place next, bool isBack);

    const engine::Ref<engine::Layer> _baseLayer = engine::make<engine::Layer>();
    Place _place;
    Place _next;
    Place _cameFrom;
    std::function<void()> _changeBehindCurtain;
    std::vector<engine::Weak<engine::Node>> _untilLeft;
    engine::Weak<Lesson> _lesson;
    bool _goesBack = false;
    engine::Weak<engine::ScrollView> _list;
    float* _depth = nullptr;       // where the list's place is noted
    std::map<int, float> _depths;  // of the area's lists, by screen number
    Exchange _tutorialMain{"/tutorial/tutorial_main.php", "MainTutorial", Content::none()};
    Exchange _tutorialSub{"/tutorial/tutorial_sub.php", "SubTutorial", Content::none()};
};
