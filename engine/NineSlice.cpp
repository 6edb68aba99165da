#include "engine/NineSlice.h"

#include <algorithm>
#include <array>

#include "engine/Canvas.h"

namespace engine {

namespace {

// The four cuts along one side, in the picture and in the node.
struct Cuts
{
    std::array<float, 4> picture;
    std::array<float, 4> node;
};

// `scale` is that of the corners.
Cuts cut(float middle, float length, float picture, float node, float scale)
{
    return {{0, middle, middle + length, picture},
            {0, middle * scale, node - (picture - middle - length) * scale, node}};
}

Rect middleThird(const Ref<Texture>& texture)
{
    const Size size = texture ? texture->size() : Size{};
    return {size.width / 3, size.height / 3, size.width / 3, size.height / 3};
}

}  // namespace

NineSlice::NineSlice(Ref<Texture> texture, Rect middle, Size size)
    : _texture(std::move(texture)), _middle(middle)
{
    setAnchor(0.5f, 0.5f);
    setSize(size);
}

NineSlice::NineSlice(Ref<Texture> texture, Size size)
    : NineSlice(texture, middleThird(texture), size)
{
}

void NineSlice::draw(Canvas& canvas, const Paint& paint)
{
    if (!_texture) return;
    const Size whole = _texture->size();
    // Corners that don't fit side by side shrink, and keep their shape.
    const float scale = std::min({1.0f, size().width / (whole.width - _middle.width),
                                  size().height / (whole.height - _middle.height)});
    const Cuts x = cut(_middle.x, _middle.width, whole.width, size().width, scale);
    const Cuts y = cut(_middle.y, _middle.height, whole.height, size().height, scale);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{x.picture[column], y.picture[row],
                            x.picture[column + 1] - x.picture[column],
                            y.picture[row + 1] - y.picture[row]};
            const Rect area{x.node[column], size().height - y.node[row + 1],
                            x.node[column + 1] - x.node[column], y.node[row + 1] - y.node[row]};
            if (area.width > 0 && area.height > 0) canvas.picture(*_texture, part, area, paint);
        }
    }
}

}  // namespace engine
