#pragma once

#include <functional>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

class ServerTable;

// A wait for the server behind the connecting popup. The popup's bar holds at a mark until the
// reply is in and then runs to its end; the popup closes, and the screen's function is called.
//
//     _user.monsters.sellUserMonster(_chosen);
//     connecting(this)
//         .until([this] { return _user.monsters.checkSellUserMonster(); })
//         .then([this] { showSold(); });
//
// A script that only this screen asks needs no table of its own:
//
//     connecting(this)
//         .ask({.path = "/check/name_check.php", .tag = "Name", .reply = Content::values(1)},
//              [this](const Reply& reply) { _isRefused = reply.flag(1); })
//         .then([this] { showAnswer(); });
//
// Parts can be chained; each begins when the one before it has its reply. Several updates in a row
// need a tag each.
//
// When the connection fails or the server refuses, the error popup replaces this one: Retry resumes
// the wait, GameTitle ends the game. Any other popup, such as "the union is full" or one that the
// screen opens on a reply, ends the wait: no further function of it is called.
class Connecting
{
public:
    // `arrived` is polled once a frame until it returns true. `mark` is where the bar holds, up to
    // 100; by default halfway between the last mark and the end.
    Connecting& until(std::function<bool()> arrived, float mark = 0);
    Connecting& ask(Request request, std::function<void(const Reply&)> parse = {}, float mark = 0);
    // Asks the server for the table anew.
    Connecting& reload(ServerTable& table, float mark = 0);
    // Sets the function to call when the part before it is done.
    Connecting& then(std::function<void()> next);

    // Called by PopUpDriver once a frame.
    static void update();
    // Reopens the connecting popup after Retry.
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

// Opens the connecting popup for a screen. No function is called once the screen is destroyed.
Connecting& connecting(const engine::Object* screen);
