#include "GameLibs/PopUps/PopUpPages.h"

#include <utility>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"

using namespace engine;

PopUpPages::PopUpPages(int count, std::function<void(int page)> show, Call<> closed,
                       const char* closingSound)
    : _count(count), _show(std::move(show)), _closed(std::move(closed)), _closingSound(closingSound)
{
    _show(0);
    schedule(&PopUpPages::step);
}

void PopUpPages::step()
{
    const CommonPopUp& popup = CommonPopUp::getInstance();
    switch (popup.pressed()) {
        case PopUpButton::Return:
            turn(-1, sound::kPress);
            break;
        case PopUpButton::Next:
            turn(1, sound::kPress);
            break;
        case PopUpButton::Close:
            turn(1, _closingSound);
            break;
        default:
            if (popup.state() != CommonPopUp::Closed) return;
            break;  // an error of the server's had taken the page's place
    }
    if (_page < _count) return _show(_page);
    end();
}

void PopUpPages::turn(int pages, const char* effect)
{
    playSound(effect);
    _page += pages;
}

void PopUpPages::end()
{
    CommonPopUp::getInstance().setFlag(CommonPopUp::Handled);
    const Call<> closed = _closed;
    removeFromParent();
    closed();
}
