#pragma once

#include <functional>

#include "GameLibs/Core/Sounds.h"
#include "engine/Call.h"
#include "engine/Node.h"

// The sounds of the pages' buttons; null for none.
struct PageSounds
{
    const char* turn = sound::kPress;  // Next and Return
    const char* close = sound::kCancel;
};

// Pages that the player reads in the shared popup, one after the other. "Next" and "Return" turn
// a page, and "Close" goes on like "Next". After the last page the popup closes, and `closed` is
// called.
//
//     add(make<PopUpPages>(
//         3, [](int page) { showPage(page); }, Call<>{this, [this] { goOn(); }}));
class PopUpPages : public engine::Node
{
public:
    // `show` puts a page and its buttons into the popup.
    PopUpPages(int count, std::function<void(int page)> show, engine::Call<> closed,
               PageSounds sounds = {});

private:
    void step();
    void turn(int pages, const char* effect);
    void end();

    const int _count;
    const std::function<void(int page)> _show;
    const engine::Call<> _closed;
    const PageSounds _sounds;
    int _page = 0;
};
