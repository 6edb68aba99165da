#pragma once

#include "engine/Node.h"
#include "engine/Texture.h"

namespace engine {

// A frame or button of any size from one picture: its corners keep theirs, its edges grow along,
// its middle fills the rest.
class NineSlice : public Node
{
public:
    // `middle` is the part that grows both ways, in points from the picture's upper left corner.
    NineSlice(Ref<Texture> texture, Rect middle, Size size);
    // The middle third grows.
    NineSlice(Ref<Texture> texture, Size size);

    std::string caption() const override { return _texture ? _texture->name() : std::string(); }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    Ref<Texture> _texture;
    Rect _middle;
};

}  // namespace engine
