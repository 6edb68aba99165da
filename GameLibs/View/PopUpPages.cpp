#include "GameLibs/View/PopUpPages.h"

#include <utility>

#include "GameLibs/View/CommonPopUp.h"
#include "GameLibs/View/Sound.h"

using namespace engine;

PopUpPages::PopUpPages(int count, std::function<void(int page)> show, Call<> closed,
                       std::string closingSound)
    : _count(count),
      _show(std::move(show)),
      _closed(std::move(closed)),
      _closingSound(std::move(closingSound))
{
    _show(0);
    schedule(&PopUpPages::step);
}

void PopUpPages::step()
{
    const CommonPopUp& popup = CommonPopUp::getInstance();
    const PopUpButton pressed = popup.pressed();
    if (pressed == PopUpButton::Return) {
        --_page;
    } else if (pressed == PopUpButton::Next) {
        ++_page;
    } else if (pressed == PopUpButton::Close) {
        Sound::getInstance().playEffect(_closingSound);
        ++_page;
    } else if (popup.state() != CommonPopUp::Closed) {
        return;
    }  // else an error of the server's had taken its place
    if (_page < _count) return _show(_page);
    end();
}

void PopUpPages::end()
{
    CommonPopUp::getInstance().setFlag(CommonPopUp::Handled);
    const Call<> closed = _closed;
    removeFromParent();
    closed();
}
