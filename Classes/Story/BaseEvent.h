#pragma once

#include "Classes/Story/MessageMachine.h"
#include "Classes/Story/Show.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

// A story scene: the stage in a letterbox, and below it one message after the other. It plays the
// script of its place (Script.h). A touch brings the next message, the curtain closes between two
// pages, and the skip button or the last page fades the screen to black.
class BaseEvent : public SubScene
{
public:
    BaseEvent();

    void init() override;
    void proc() override;
    void leave() override;
    bool touchBegan(const engine::Touch&) override;

private:
    // The black over the whole screen, out of which a scene comes and into which it goes.
    class TransitionFade : public engine::ColorLayer
    {
    public:
        TransitionFade() : ColorLayer(engine::kBlack, 0) {}

        void startIn();
        // Fades to black and runs `then`. Does nothing while the scene fades in or out.
        void startOut(engine::Action then);

    private:
        void finishFadeIn() { _state = State::Idle; }

        enum class State { Idle, FadingIn, FadingOut } _state = State::Idle;
    };

    enum class Step {
        Playing,
        Turning,  // the next frame sets the next page up
        Ended
    };

    void initAll();
    void initViewAnime();
    void initMaskLayer();
    void initClownObject();
    void initMsgNextMarkObject();
    void initSkipButton();

    const story::Page& page() const { return _script->pages[_page - 1]; }
    void initPage(int number);
    void procPage();
    void loadAhead(int pageNumber) const;
    void openCurtain();
    bool closeCurtain();

    bool isHolding() const;
    void updateMessage();
    void setMessage();

    void pushSkipButton();
    void finishFadeOut();
    void changeSubSceneTypeAdventure();

    // The opening of the first launch is an area of its own.
    bool isFirstLaunch() const { return ownPlace() == place::kOpening; }

    const story::Script* _script = nullptr;
    int _page = 1;  // from 1
    Step _step = Step::Playing;
    bool _isSkipped = false;
    int _heldFrames = 0;  // since Page::heldMessage came up
    MessageMachine _messages;
    story::Show _show;

    engine::Sprite* _message = nullptr;
    int _shownIndex = 0;  // of the message whose picture _message has
    engine::Sprite* _nextMark = nullptr;
    engine::Menu* _skipMenu = nullptr;
    TransitionFade* _fade = nullptr;
};
