#pragma once

#include <compare>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Texture.h"

namespace engine {

enum class Align { Left, Center, Right };

// A text set in lines, and its picture: one for all labels that show the same, gone with the last.
class Typeset : public Object
{
public:
    struct Setting
    {
        std::string text;
        std::string font;
        float fontSize;
        Align align;
        float width;  // 0: only the text's own line breaks

        auto operator<=>(const Setting&) const = default;
    };

    static Ref<Typeset> find(Setting setting);

    explicit Typeset(Setting setting);
    ~Typeset() override;

    const std::vector<std::string>& lines() const { return _lines; }
    // In points, and the same whatever the size of the window.
    Size size() const { return _size; }

    // The picture in white, a texel for each pixel of the frame, and how far below the upper edge
    // it begins. Nothing when there is nothing to see.
    const Texture* picture();
    float pictureTop() const { return _pictureTop; }

private:
    Pixels render(float pixelsPerPoint);

    Setting _setting;
    std::vector<std::string> _lines;
    Size _size;
    Ref<Texture> _picture;
    float _pictureTop = 0;
    float _pixelsPerPoint = 0;  // of the picture
};

}  // namespace engine
