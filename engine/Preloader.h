#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Node.h"

namespace engine {

// An invisible node that sends large pictures to the graphics card, one in each frame, so that the
// screen that shows them all at once opens within a frame's time.
class Preloader : public Node
{
public:
    explicit Preloader(std::vector<std::string> names) : _names(std::move(names)) {}

protected:
    void draw(Canvas& canvas, const Paint& paint) override
    {
        if (_names.empty()) return;
        if (const Ref<Texture> texture = Texture::load(_names.back()))
            canvas.picture(*texture, {}, {}, paint);
        _names.pop_back();
    }

private:
    std::vector<std::string> _names;
};

}  // namespace engine
