#pragma once

#include "engine/Node.h"

// The stage: background, figures and curtain in the upper part of the screen. The root layer makes
// it anew after each visit to the status area, which has none; others only watch it.
class ViewAnime : public engine::Layer
{
public:
    // The stage there is; nothing in the status area.
    static ViewAnime* getInstance();
    ViewAnime();
    ~ViewAnime() override;

    // Once a frame.
    void proc();

    // --- The curtain, which hides a change of scene

    enum class Curtain { Open, Moving, Closed };
    Curtain curtain() const { return _curtain; }
    void sceneChange();            // closes it
    void sceneChangeStartClose();  // opens it, unless it moves
    void setCurtainLow();          // hangs closed while tables load, and counts as open

    void removeHeadLine() {}
    void removeCharacterFaceUp() {}
    void removeAllCharacters() {}

private:
    Curtain _curtain = Curtain::Open;
    int _frame = 0;
    bool _wait = false;
};
