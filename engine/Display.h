#pragma once

#include "engine/Geometry.h"

namespace engine {

// How the design area, counted in points, lies on the frame, counted in pixels: as large as fits,
// in the middle, with borders where the shapes differ.
class Display
{
public:
    void setFrameSize(Size pixels) { _frame = pixels; }
    void setDesignSize(Size points) { _design = points; }
    // How many pixels of a picture make a point.
    void setContentScale(float scale) { _contentScale = scale; }

    Size frameSize() const { return _frame; }
    // The design area in points: all of it is visible.
    Size windowSize() const { return _design; }
    float contentScale() const { return _contentScale; }

    // Frame pixels to a point.
    float pixelsPerPoint() const;
    // From the design area to frame pixels, whose origin is at the upper left.
    Transform toFrame() const;
    Vec fromFrame(Vec pixel) const { return toFrame().inverse()(pixel); }

private:
    Size _frame{640, 960};
    Size _design{320, 480};
    float _contentScale = 1;
};

Display& display();

}  // namespace engine
