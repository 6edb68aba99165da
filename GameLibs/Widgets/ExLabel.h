#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Label.h"

// A text with an outline: nearly all that the player reads.
//
//     add(ExLabel::create(generalText("Atk"), whiteText(11)))->setPosition(40, 20);
class ExLabel : public engine::Node
{
public:
    static engine::Ref<ExLabel> create(const std::string& text, const TextStyle& style);
    // Its lines stand close, the first of them half a line below the middle, and each of them
    // aligns with the anchor. A part of a line may have colours of its own; "default" is the
    // label's:
    //
    //     "あと<style>#col:255,51,51:#verge-col:43,43,43<style>3日"
    static engine::Ref<ExLabel> createWithStyle(const std::string& text, const TextStyle& style);
    // Red when the number is negative.
    static engine::Ref<ExLabel> createSmallNumberString(const std::string& text, TextStyle style);

    ExLabel(std::string text, const TextStyle& style, bool styled);

    // Setting an equal text costs nothing. size() is right at once.
    void setString(const std::string& text);
    // The same for a text that has colours of its own where the old one had none, or the other way.
    void setStringWithInit(const std::string& text);
    const std::string& text() const { return _text; }

    // The text's colour, except where a part has its own.
    void setColor(engine::Color color) override;
    void setVergeColor(engine::Color color);
    void setColor(engine::Color color, engine::Color vergeColor);
    // The whole label fades, with what was put on it.
    void setOpacity(std::uint8_t opacity) override;

    void setAnchor(engine::Vec anchor) override;
    using Node::setAnchor;
    void setHorizontalAlignment(engine::Align align);
    // The text breaks into lines within this box.
    void setDimensions(engine::Size box);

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
        engine::Label* text;
        engine::Label* verge;  // null without an outline
    };

    static std::vector<Part> cut(const std::string& text);
    void build();
    void addPiece();
    void layOut();
    void colour();

    std::string _text;
    TextStyle _style;
    bool _styled;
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

    // Counting always starts from the last number set, whatever is shown just now.
    void setNumber(std::int64_t number, float seconds = 0);

private:
    void count();
    void stop();

    std::int64_t _target;
    std::int64_t _start = 0;
    double _step = 0;  // 0: nothing counts
    double _progress = 0;
};
