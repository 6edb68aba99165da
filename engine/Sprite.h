#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/Texture.h"

namespace engine {

// A picture, or a part of one.
class Sprite : public Node
{
public:
    // By resource name; null when there is no such picture.
    static Ref<Sprite> create(const std::string& name);
    static Ref<Sprite> create(Ref<Texture> texture);

    explicit Sprite(Ref<Texture> texture);

    // Shows another picture, whole.
    void setTexture(Ref<Texture> texture);
    const Ref<Texture>& texture() const { return _texture; }

    // The part to show, in points from the picture's upper left corner; the node takes its size.
    // A part larger than the picture repeats its edge.
    void setPart(Rect part);
    Rect part() const { return _part; }

    void setFlipX(bool flips) { _flipX = flips; }
    void setFlipY(bool flips) { _flipY = flips; }
    // Adds its light to what lies below instead of covering it.
    void setAdditive(bool additive) { _additive = additive; }

    std::string caption() const override { return _texture ? _texture->name() : std::string(); }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;
    // Draws only the part of the picture within a box of the node.
    void drawPiece(Canvas& canvas, const Paint& paint, Rect piece);

private:
    Ref<Texture> _texture;
    Rect _part;
    bool _flipX = false;
    bool _flipY = false;
    bool _additive = false;
};

}  // namespace engine
