#pragma once

#include <optional>

#include "engine/Canvas.h"
#include "engine/Node.h"

namespace engine {

// Clips its children to its own box.
class Clip : public Node
{
protected:
    void beforeRender(Canvas& canvas, const Paint& paint) override
    {
        _before = canvas.clip(paint.place.box({0, 0, size().width, size().height}));
    }
    void afterRender(Canvas& canvas) override { canvas.clip(_before); }

private:
    std::optional<Rect> _before;
};

}  // namespace engine
