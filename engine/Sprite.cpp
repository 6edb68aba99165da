#include "engine/Sprite.h"

#include "engine/Canvas.h"

namespace engine {

Ref<Sprite> Sprite::create(const std::string& name)
{
    return create(Texture::load(name));
}

Ref<Sprite> Sprite::create(Ref<Texture> texture)
{
    return texture ? make<Sprite>(std::move(texture)) : nullptr;
}

Sprite::Sprite(Ref<Texture> texture)
{
    setAnchor(0.5f, 0.5f);
    setTexture(std::move(texture));
}

void Sprite::setTexture(Ref<Texture> texture)
{
    _texture = std::move(texture);
    const Size size = _texture ? _texture->size() : Size{};
    setPart({0, 0, size.width, size.height});
}

void Sprite::setPart(Rect part)
{
    _part = part;
    setSize(part.width, part.height);
}

void Sprite::draw(Canvas& canvas, const Paint& paint)
{
    drawPiece(canvas, paint, {0, 0, size().width, size().height});
}

void Sprite::drawPiece(Canvas& canvas, const Paint& paint, Rect piece)
{
    if (!_texture || piece.width <= 0 || piece.height <= 0) return;
    // The piece's place in the picture, whose y counts downwards.
    const float perWidth = _part.width / size().width;
    const float perHeight = _part.height / size().height;
    Rect seen{piece.x * perWidth, (size().height - piece.y - piece.height) * perHeight,
              piece.width * perWidth, piece.height * perHeight};
    if (_flipX) {
        seen.x = _part.width - seen.x - seen.width;
        piece = {piece.x + piece.width, piece.y, -piece.width, piece.height};
    }
    if (_flipY) {
        seen.y = _part.height - seen.y - seen.height;
        piece = {piece.x, piece.y + piece.height, piece.width, -piece.height};
    }
    canvas.picture(*_texture, {_part.x + seen.x, _part.y + seen.y, seen.width, seen.height}, piece,
                   paint, _additive);
}

}  // namespace engine
