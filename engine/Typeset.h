#pragma once

#include <compare>
#include <map>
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
    // it begins. Null for a text without ink.
    const Texture* picture();
    float pictureTop() const { return _pictureTop; }
    // The outline of that picture, as outlineOf() makes it; `reach` is in pixels of the frame.
    const Texture* outline(int reach, int directions);

private:
    Pixels render(float pixelsPerPoint);
    // Renders the picture anew if the window's size has changed, and then returns its pixels.
    Pixels updatePicture();

    Setting _setting;
    std::vector<std::string> _lines;
    Size _size;
    Ref<Texture> _picture;
    std::map<std::pair<int, int>, Ref<Texture>> _outlines;  // by reach and directions
    float _pictureTop = 0;
    float _pixelsPerPoint = 0;  // of the picture
};

}  // namespace engine
