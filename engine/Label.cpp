#include "engine/Label.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Canvas.h"
#include "engine/Display.h"

namespace engine {

namespace {

// A text drawn between the frame's pixels would blur, so an upright one moves onto them.
Transform ontoPixels(Transform place, Vec corner)
{
    constexpr float kRounding = 1e-3f;
    if (std::abs(place.a - 1) > kRounding || std::abs(place.d - 1) > kRounding ||
        std::abs(place.b) > kRounding || std::abs(place.c) > kRounding) {
        return place;
    }
    const Transform toFrame = display().toFrame();
    const Vec pixel = toFrame(place(corner));
    // Halves are frequent: all go the same way, however their sums were rounded.
    const auto whole = [](float value) { return std::floor(value + 0.5f + 1.0f / 64); };
    place.x += (whole(pixel.x) - pixel.x) / toFrame.a;
    place.y += (whole(pixel.y) - pixel.y) / toFrame.d;
    return place;
}

}  // namespace

Label::Label(std::string text, std::string font, float fontSize, Align align, Size box)
    : _text(std::move(text)), _font(std::move(font)), _fontSize(fontSize), _align(align), _box(box)
{
    setAnchor(0.5f, 0.5f);
    typeset();
}

void Label::setText(std::string text)
{
    if (text == _text) return;
    _text = std::move(text);
    typeset();
}

void Label::setAlign(Align align)
{
    if (std::exchange(_align, align) != align) typeset();
}

void Label::setBox(Size box)
{
    if (std::exchange(_box, box) != box) typeset();
}

void Label::typeset()
{
    // A single line looks the same whatever its alignment.
    const bool hasLines = _box.width > 0 || _text.find('\n') != std::string::npos;
    _typeset =
        Typeset::find({_text, _font, _fontSize, hasLines ? _align : Align::Left, _box.width});
    const Size size = _typeset->size();
    setSize(_box.width > 0 ? _box.width : size.width, _box.height > 0 ? _box.height : size.height);
}

void Label::draw(Canvas& canvas, const Paint& paint)
{
    if (paint.opacity > 0) drawPicture(canvas, paint, _typeset->picture(), 0);
}

void Label::drawOutline(Canvas& canvas, const Paint& paint, float offset, int directions) const
{
    if (paint.opacity == 0) return;
    // By whole pixels, so that the outline is equally wide on all sides.
    const float scale = display().pixelsPerPoint();
    const float reach = std::max(1.0f, std::round(offset * scale));
    drawPicture(canvas, paint, _typeset->outline(static_cast<int>(reach), directions),
                reach / scale);
}

// The picture is `margin` points larger than the text on each side.
void Label::drawPicture(Canvas& canvas, const Paint& paint, const Texture* picture,
                        float margin) const
{
    if (!picture) return;
    const Size seen = picture->size();
    const float free = size().width - (seen.width - 2 * margin);
    const float left = _align == Align::Left ? 0 : _align == Align::Center ? free / 2 : free;
    const Vec corner{left - margin, size().height - _typeset->pictureTop() - seen.height + margin};
    canvas.picture(*picture, {0, 0, seen.width, seen.height},
                   {corner.x, corner.y, seen.width, seen.height},
                   {ontoPixels(paint.place, corner), paint.color, paint.opacity});
}

}  // namespace engine
