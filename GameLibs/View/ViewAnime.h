#pragma once

#include "GameLibs/View/FaceUp.h"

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

    // --- Somebody who talks. While there is one, another line only changes the text.

    FaceUp* addCharacterFaceUp(const FaceUp::Line& line, bool leaves = true, bool high = false);
    void removeCharacterFaceUp();

    void removeHeadLine() {}
    void removeAllCharacters() {}

private:
    engine::Weak<FaceUp> _face;
    Curtain _curtain = Curtain::Open;
    int _frame = 0;
    bool _wait = false;
};
