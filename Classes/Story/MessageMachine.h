#pragma once

#include <vector>

// The timing of a page's messages. Each rises while it fades in, stays for its wait, and sinks
// while it fades out: with a wait of w frames it lasts w + 61.
class MessageMachine
{
public:
    static constexpr int kOpaque = 255;

    // Starts with the first message. `waits` has one entry for each message, in frames.
    explicit MessageMachine(std::vector<int> waits = {});

    // Once a frame.
    void step();
    // Goes on to the next message at once.
    void advance();

    // Counts from 1, and is past the last message once the page is done.
    int index() const { return _index; }
    bool isDone() const { return _index > static_cast<int>(_waits.size()); }
    int opacity() const { return _opacity; }
    // In points above the place where the message appeared.
    int rise() const { return _rise; }

private:
    std::vector<int> _waits;
    int _index = 1;
    int _frames = 0;  // since the message appeared
    int _opacity = 0;
    int _rise = 0;
};
