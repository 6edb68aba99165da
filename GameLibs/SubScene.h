#pragma once

#include <functional>
#include <map>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/ScrollView.h"

// A screen within an area (Scene.h): a list, a details page, a menu. It covers the window; Bands.h
// says what header, stage and footer leave of that. Classes/Status/Mailbox.cpp is one to begin
// with.
//
// What most screens are made of: ExTableView.h for lists, LayoutUtility.h for buttons,
// ReturnButton.h, CommonPopUp.h, and Connecting.h to ask the server. What some have in common:
// TutorialPopup.h, PanelMission.h and SortCells.h.
class SubScene : public engine::ColorLayer
{
public:
    SubScene();

    // Builds the screen. The one before it has left by then.
    virtual void init() = 0;
    // Once a frame, but not while areas change. Answers the number of the screen to show: a screen
    // with steps of its own returns SubScene::proc() after them.
    virtual int proc() { return _next; }
    // Takes off the stage and the header what it has put there and the next screen shouldn't find.
    virtual void leave() {}

    // Lies above the screen, and above all else in its area.
    engine::Layer& baseLayer() { return *_baseLayer; }

    // For its area, before init(): the screen's number, and the screen that it follows, if any.
    void sceneInit(int number, const SubScene* before);
    // For its area, where the one that it wanted to open doesn't exist.
    void stay() { _next = _number; }

protected:
    // --- What screens work with

    MasterData& _master;
    UserData& _user;
    GameData& _game;
    ViewAnime* const _stage;  // null in the status area

    // --- To another screen of the area, with the next frame; only the first wish counts. Another
    // area is asked for with _game.requestScene().

    void openScreen(int number);
    // For the return button, with its sound.
    void returnScene(int number);
    bool isLeaving() const { return _next != _number; }
    // For a list, once it is filled: it is as it was left when the player returns from a screen
    // that this one has opened.
    void scrollTakeOver(engine::ScrollView* list);

    // --- How far the player has come in learning the game. The server is told; a check is made
    // once a frame, and true when it knows.

    // `all`: the player has skipped the rest.
    void connectTutorialMain(int number, bool all = false);
    bool checkConnectTutorialMain();
    void connectTutorialSub(int number);
    bool checkConnectTutorialSub();
    // The player has used an offer for beginners. Nobody waits for the answer.
    void connectBiginner(int number);

    // Ends a talk: curtain and darkness hide the screen while `change` makes it an ordinary one.
    void dialogEndFade(std::function<void()> change);

private:
    const engine::Ref<engine::Layer> _baseLayer = engine::make<engine::Layer>();
    int _number = 0;
    int _next = 0;
    engine::Weak<engine::ScrollView> _list;
    std::map<int, float> _offsets;  // of lists that wait for the player, by screen
    Exchange _tutorialMain{"/tutorial/tutorial_main.php", "MainTutorial"};
    Exchange _tutorialSub{"/tutorial/tutorial_sub.php", "SubTutorial"};
};
