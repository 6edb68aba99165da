#include "GameLibs/PopUps/PopUpPages.h"

#include <utility>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"

using namespace engine;

PopUpPages::PopUpPages(int count, std::function<void(int page)> show, Call<> closed,
                       PageSounds sounds)
    : _count(count), _show(std::move(show)), _closed(std::move(closed)), _sounds(sounds)
{
    _show(0);
    schedule(&PopUpPages::step);
}

void PopUpPages::step()
{
    const CommonPopUp& popup = CommonPopUp::getInstance();
    switch (popup.pressed()) {
        case PopUpButton::Return:
            turn(-1, _sounds.turn);
            break;
        case PopUpButton::Next:
            turn(1, _sounds.turn);
            break;
        case PopUpButton::Close:
            turn(1, _sounds.close);
            break;
        default:
            if (!popup.isClosed()) return;
            break;  // another popup had replaced the page, which is shown again
    }
    if (_page < _count) return _show(_page);
    end();
}

void PopUpPages::turn(int pages, const char* effect)
{
    if (effect) playSound(effect);
    _page += pages;
}

void PopUpPages::end()
{
    CommonPopUp::getInstance().setFlag(CommonPopUp::Handled);
    const Call<> closed = _closed;
    removeFromParent();
    closed();
}
