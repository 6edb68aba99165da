#pragma once

#include "engine/Call.h"
#include "engine/Node.h"

// Tells a long press from a tap. The screen adds it as a child and passes its touches on:
//
//     _press = add(make<LongPress>(kHoldFrames, Call<>{this, [this] { openDetail(); }}));
//     touchBegan: _press->begin(touch.position);
//     touchMoved: _press->move(touch.position);
//     touchEnded: if (_press->end()) choose();
//
// For a list, RowList does all that by itself.
class LongPress : public engine::Node
{
public:
    static constexpr float kSlip = 20;  // points

    // Calls `held` once the finger has stayed down for `frames`. A finger that moves kSlip points
    // or more makes neither a tap nor a long press.
    LongPress(int frames, engine::Call<> held);

    void begin(engine::Vec point);
    void move(engine::Vec point);
    // Returns true if the press was a tap. A cancelled touch calls this too.
    bool end();

private:
    void countFrame();

    const int _frames;
    const engine::Call<> _held;
    engine::Vec _start;
    int _framesLeft = 0;  // 0: no finger is down
};
