#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/Typeset.h"

namespace engine {

// A text in one colour. It is drawn sharply at any window size, and labels with equal text, font
// and size share one picture.
class Label : public Node
{
public:
    // Without a width the text breaks only at its line breaks; with one, which the label keeps,
    // also between words and, but for punctuation and small kana, between Japanese characters. A
    // height is kept too; the text then begins at the top.
    Label(std::string text, std::string font, float fontSize, Align align = Align::Left,
          Size box = {});

    // Setting an equal text costs nothing. size() is right at once.
    void setText(std::string text);
    const std::string& text() const { return _text; }
    void setAlign(Align align);
    void setBox(Size box);

    // For a parent that draws all its labels' outlines below their texts: draws the text's shape,
    // moved by `offset` points in so many directions.
    void drawOutline(Canvas& canvas, const Paint& paint, float offset, int directions) const;

    std::string caption() const override { return _text; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    void typeset();
    void drawPicture(Canvas& canvas, const Paint& paint, const Texture* picture,
                     float margin) const;

    std::string _text;
    std::string _font;
    float _fontSize;
    Align _align;
    Size _box;
    Ref<Typeset> _typeset;
};

}  // namespace engine
