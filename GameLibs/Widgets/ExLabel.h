#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Label.h"

// A text with an outline, used for nearly every text of the game.
//
//     add(ExLabel::create(generalText("Atk"), whiteText(11)))->setPosition(40, 20);
class ExLabel : public engine::Node
{
public:
    static engine::Ref<ExLabel> create(const std::string& text, const TextStyle& style);
    // A label with closely spaced lines, together half a line below the label's middle, and each
    // aligned by the anchor. Markup colours a part of a line ("default": the label's colour):
    //
    //     "あと<style>#col:255,51,51:#verge-col:43,43,43<style>3日"
    static engine::Ref<ExLabel> createWithStyle(const std::string& text, const TextStyle& style);
    // The label is red when the number is negative.
    static engine::Ref<ExLabel> createSmallNumberString(const std::string& text, TextStyle style);

    ExLabel(std::string text, const TextStyle& style, bool styled);

    // Setting the same text again costs nothing. size() is updated at once.
    void setString(const std::string& text);
    const std::string& text() const { return _text; }

    // The text's colour, except where a part has its own.
    void setColor(engine::Color color) override;
    void setVergeColor(engine::Color color);
    void setColor(engine::Color color, engine::Color vergeColor);
    // Fades text, outline and children together.
    void setOpacity(std::uint8_t opacity) override;

    void setAnchor(engine::Vec anchor) override;
    using Node::setAnchor;
    void setHorizontalAlignment(engine::Align align);
    // Wraps the text within a box, in points.
    void setDimensions(engine::Size box);
    // The same for a text that may be too long for the box, and then shrinks.
    void fitDimensions(engine::Size box);

protected:
    // Draws the outlines, so that none covers a neighbour's text.
    void draw(engine::Canvas& canvas, const engine::Paint& paint) override;

private:
    // A stretch of a line in one colour.
    struct Part
    {
        std::string text;
        std::size_t line = 0;
        std::optional<engine::Color> color = {};
        std::optional<engine::Color> vergeColor = {};
    };
    struct Piece
    {
        Part part;
        engine::Label* label;
    };

    static std::vector<Part> cut(const std::string& text);
    void build();
    void layOut();
    void applyColors();

    std::string _text;
    TextStyle _style;
    const bool _styled;
    engine::Align _align = engine::Align::Left;
    engine::Size _box;
    std::vector<Piece> _pieces;
};

// A number with commas, which can count from its old value to a new one.
class ExLabelNumber : public ExLabel
{
public:
    static engine::Ref<ExLabelNumber> create(std::int64_t number, const TextStyle& style);

    ExLabelNumber(std::int64_t number, const TextStyle& style);

    // Counts to `number` in `seconds`, starting from the number set last, not the one shown.
    void setNumber(std::int64_t number, float seconds = 0);

private:
    void count();
    void stop();

    std::int64_t _target;
    std::int64_t _start = 0;
    double _step = 0;      // the change in a frame; 0 while the number stands
    double _progress = 0;  // the change so far
};
