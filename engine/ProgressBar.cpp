#include "engine/ProgressBar.h"

#include <algorithm>

namespace engine {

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
    return change(seconds, [percent](Node& node) -> Change {
        auto* bar = dynamic_cast<ProgressBar*>(&node);
        const float start = bar ? bar->percent() : 0;
        return [=](Node&, float part) {
            if (bar) bar->setPercent(part == 1 ? percent : start + (percent - start) * part);
        };
    });
}

}  // namespace engine
