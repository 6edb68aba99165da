#pragma once

#include "engine/Sprite.h"

// The curtain of a stage, placed by the stage's middle. It closes, stays closed until open() is
// called, and is hidden while open.
class Curtain : public engine::Sprite
{
public:
    enum State { Open, Moving, Closed };

    static constexpr char kPicture[] = "curtainLow.png";
    // The drapery along the stage's top, which hangs in front of the curtain.
    static constexpr char kDraperyPicture[] = "curtainUp.png";

    // The frames of the picture: the curtain closes up to kClosedFrame, and opens from there.
    static constexpr int kClosedFrame = 6;
    static constexpr int kFrames = 12;
    // A frame's part of the picture.
    static engine::Rect cell(int frame);

    Curtain();

    State state() const { return _state; }
    // Starts closing; an opening curtain reverses.
    void close();
    // Starts opening; does nothing while the curtain moves.
    void open();
    // Shows the curtain closed at once.
    void hang();

    // Call once a frame.
    void proc();

private:
    void show(int frame);

    State _state = Open;
    int _frame = 0;
    bool _waits = false;  // each frame of the picture is shown for two steps
};
