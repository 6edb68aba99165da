#pragma once

#include <functional>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

// What the player waits for behind the connecting popup: the server is asked, the popup's bar holds
// at a mark until the answer is in, runs to its end, the popup closes, and the screen goes on.
//
//     _user.monsters.sellUserMonster(_chosen);
//     connecting(this)
//         .until([this] { return _user.monsters.checkSellUserMonster(); })
//         .then([this] { showSold(); });
//
// A script that only this screen asks needs no table of its own:
//
//     connecting(this)
//         .ask({.path = "/user_yell/yell.php", .tag = "Yell", .fields = "&id=" + id},
//              [this](const Reply& reply) { _points = reply.number(1); })
//         .then([this] { showPoints(); });
//
// More may follow; each part begins when the one before it has been answered. Of several updates
// in a row each needs a tag of its own.
//
// When the connection fails or the server refuses, an error takes the popup's place: Retry brings
// the wait back, GameTitle ends the game. Any other popup that takes its place ends the wait, be it
// the server's own, that a union is full, or one that the screen opens on an answer. Then nothing
// more is called, and the screen is as it was before.
class Connecting
{
public:
    // `arrived` is asked once a frame until it answers true. A mark lies between 0 and 100; if none
    // is given, halfway to the end.
    Connecting& until(std::function<bool()> arrived, float mark = 0);
    Connecting& ask(Request request, std::function<void(const Reply&)> parse = {}, float mark = 0);
    // What comes after the last until() or ask().
    Connecting& then(std::function<void()> next);

    // For the popup's driver, once a frame.
    static void update();
    // Shows the popup again where an error had replaced it.
    static void resume();

private:
    friend Connecting& connecting(const engine::Object* screen);

    struct Part
    {
        std::function<void()> begin = {};
        std::function<bool()> arrived;
        std::function<void()> next = {};
        float mark;
    };

    explicit Connecting(const engine::Object* screen) : _screen(screen) {}
    Connecting& add(Part part);
    void step();
    bool isShown() const;
    bool call(const std::function<void()>& function) const;

    engine::Weak<const engine::Object> _screen;
    std::vector<Part> _parts;
    std::size_t _current = 0;
    bool _begun = false;
};

// Opens the connecting popup for a screen. Once the screen has gone, nothing of it is called.
Connecting& connecting(const engine::Object* screen);
