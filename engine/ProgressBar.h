#pragma once

#include "engine/Sprite.h"

namespace engine {

enum class Edge { Left, Right, Bottom, Top };

// A picture of which a share can be seen, growing from one edge. Like any sprite it may show
// another part of its picture meanwhile.
class ProgressBar : public Sprite
{
public:
    ProgressBar(Ref<Texture> texture, Edge from);

    // From 0, nothing, to 100, all of it.
    void setPercent(float percent);
    float percent() const { return _percent; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    Edge _from;
    float _percent = 0;
};

Action progressTo(float seconds, float percent);

}  // namespace engine
