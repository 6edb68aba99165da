#include "engine/ProgressBar.h"

#include <algorithm>
#include <optional>

namespace engine {

namespace {

Action progress(float seconds, std::optional<float> from, float to)
{
    return change(seconds, [=](Node& node) -> Change {
        auto* bar = dynamic_cast<ProgressBar*>(&node);
        const float start = from.value_or(bar ? bar->percent() : 0);
        return [=](Node&, float part) {
            if (bar) bar->setPercent(part == 1 ? to : start + (to - start) * part);
        };
    });
}

}  // namespace

ProgressBar::ProgressBar(Ref<Texture> texture, Edge from) : Sprite(std::move(texture)), _from(from)
{
}

void ProgressBar::setPercent(float percent)
{
    _percent = std::clamp(percent, 0.0f, 100.0f);
}

void ProgressBar::draw(Canvas& canvas, const Paint& paint)
{
    const float width = size().width;
    const float height = size().height;
    const float across = width * _percent / 100;
    const float up = height * _percent / 100;
    switch (_from) {
        case Edge::Left:
            return drawPiece(canvas, paint, {0, 0, across, height});
        case Edge::Right:
            return drawPiece(canvas, paint, {width - across, 0, across, height});
        case Edge::Bottom:
            return drawPiece(canvas, paint, {0, 0, width, up});
        case Edge::Top:
            return drawPiece(canvas, paint, {0, height - up, width, up});
    }
}

Action progressTo(float seconds, float percent)
{
    return progress(seconds, std::nullopt, percent);
}

Action progressFromTo(float seconds, float from, float to)
{
    return progress(seconds, from, to);
}

}  // namespace engine
