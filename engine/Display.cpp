#include "engine/Display.h"

#include <algorithm>

namespace engine {

float Display::pixelsPerPoint() const
{
    return std::min(_frame.width / _design.width, _frame.height / _design.height);
}

Transform Display::toFrame() const
{
    const float scale = pixelsPerPoint();
    const float left = (_frame.width - _design.width * scale) / 2;
    const float bottom = (_frame.height + _design.height * scale) / 2;
    return {scale, 0, 0, -scale, left, bottom};
}

Display& display()
{
    static Display display;
    return display;
}

}  // namespace engine
