#include "GameLibs/Widgets/ExLabel.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"
#include "engine/Director.h"

using namespace engine;

namespace {

constexpr std::string_view kMark = "<style>";
constexpr std::string_view kColorName = "#col";
constexpr std::string_view kVergeColorName = "#verge-col";
constexpr Color kNegative{255, 51, 51};

constexpr float kLeastScale = 0.3f;  // of a text that has to fit into a box
constexpr float kScaleStep = 0.05f;

std::optional<Color> readColor(std::string_view value)
{
    const Row row(value, ",");
    if (row.size() < 3) return std::nullopt;
    const auto share = [&row](int column) {
        return static_cast<std::uint8_t>(std::clamp(row.number(column), 0, 255));
    };
    return Color{share(0), share(1), share(2)};
}

}  // namespace

// --- Making

Ref<ExLabel> ExLabel::create(const std::string& text, const TextStyle& style)
{
    return make<ExLabel>(text, style, false);
}

Ref<ExLabel> ExLabel::createWithStyle(const std::string& text, const TextStyle& style)
{
    return make<ExLabel>(text, style, true);
}

Ref<ExLabel> ExLabel::createSmallNumberString(const std::string& text, TextStyle style)
{
    if (text.find('-') != std::string::npos) style.color = kNegative;
    return create(text, style);
}

ExLabel::ExLabel(std::string text, const TextStyle& style, bool styled)
    : _text(std::move(text)), _style(style), _styled(styled)
{
    Node::setAnchor({0.5f, 0.5f});
    Node::setColor(style.color);
    build();
}

void ExLabel::setString(const std::string& text)
{
    if (text == _text) return;
    _text = text;
    build();
}

// --- Parts of lines

std::vector<ExLabel::Part> ExLabel::cut(const std::string& text)
{
    std::vector<Part> parts;
    const auto lines = CPPMyStd::split(text, "\n");
    for (std::size_t line = 0; line < lines.size(); ++line) {
        Part next{"", line};
        for (const std::string_view piece : CPPMyStd::split(lines[line], kMark)) {
            const Row row(piece, ":");
            bool isText = true;
            for (std::size_t i = 0; i < row.size(); i += 2) {
                const bool verge = row.text(i).find(kVergeColorName) != std::string_view::npos;
                if (!verge && row.text(i).find(kColorName) == std::string_view::npos) continue;
                (verge ? next.vergeColor : next.color) = readColor(row.text(i + 1));
                isText = false;
            }
            if (!isText) continue;
            next.text = piece;
            parts.push_back(std::exchange(next, Part{"", line}));
        }
    }
    if (parts.empty()) parts.emplace_back();  // nothing but colours
    return parts;
}

void ExLabel::build()
{
    const std::vector<Part> parts = _styled ? cut(_text) : std::vector<Part>{{_text}};
    while (_pieces.size() > parts.size()) {
        remove(_pieces.back().label);
        _pieces.pop_back();
    }
    while (_pieces.size() < parts.size()) {
        Label* const label = add(make<Label>("", kGameFont, _style.size, _align, _box));
        label->setAnchor(0, 0);
        label->setOpacity(opacity());
        _pieces.push_back({{}, label});
    }
    for (std::size_t i = 0; i < parts.size(); ++i) {
        _pieces[i].part = parts[i];
        _pieces[i].label->setText(parts[i].text);
    }
    applyColors();
    layOut();
}

// --- Places and colours

// Lines follow each other at the height of their font, whatever air that has, and the first one's
// middle is half of it below where the middle of the block would put it.
void ExLabel::layOut()
{
    const std::size_t lines = _pieces.back().part.line + 1;
    std::vector<float> widths(lines);
    for (const Piece& piece : _pieces) {
        widths[piece.part.line] += piece.label->size().width;
    }
    const float height = _pieces[0].label->size().height;
    const float width = *std::max_element(widths.begin(), widths.end());
    setSize(width, height * static_cast<float>(lines));

    const float top = _styled ? (static_cast<float>(lines) / 2 - 1) * _style.size : 0;
    std::vector<float> ends(lines);
    for (const Piece& piece : _pieces) {
        const std::size_t line = piece.part.line;
        const Vec place{
            anchor().x * (width - widths[line]) + ends[line],
            anchor().y * (size().height - height) + top - static_cast<float>(line) * _style.size};
        piece.label->setPosition(place);
        ends[line] += piece.label->size().width;
    }
}

void ExLabel::applyColors()
{
    for (const Piece& piece : _pieces) {
        piece.label->setColor(piece.part.color.value_or(color()));
    }
}

void ExLabel::draw(Canvas& canvas, const Paint& paint)
{
    if (_style.vergeOffset <= 0 || _style.vergeCount <= 0) return;
    for (const Piece& piece : _pieces) {
        const Color color = piece.part.vergeColor.value_or(_style.vergeColor);
        piece.label->drawOutline(
            canvas, {paint.place * piece.label->toParent(), paint.tint * color, paint.opacity},
            _style.vergeOffset, _style.vergeCount);
    }
}

void ExLabel::setColor(Color color)
{
    Node::setColor(color);
    applyColors();
}

void ExLabel::setVergeColor(Color color)
{
    _style.vergeColor = color;
}

void ExLabel::setColor(Color color, Color vergeColor)
{
    setVergeColor(vergeColor);
    setColor(color);
}

void ExLabel::setOpacity(std::uint8_t opacity)
{
    Node::setOpacity(opacity);
    for (const Ref<Node>& child : children()) {
        child->setOpacity(opacity);
    }
}

void ExLabel::setAnchor(Vec anchor)
{
    Node::setAnchor(anchor);
    layOut();
}

void ExLabel::setHorizontalAlignment(Align align)
{
    _align = align;
    for (const Piece& piece : _pieces) {
        piece.label->setAlign(align);
    }
}

void ExLabel::setDimensions(Size box)
{
    _box = box;
    for (const Piece& piece : _pieces) {
        piece.label->setBox(box);
    }
    layOut();
}

void ExLabel::fitDimensions(Size box)
{
    float scale = 1;
    setDimensions({box.width, 0});
    while (size().height * scale > box.height && scale > kLeastScale) {
        scale -= kScaleStep;
        setDimensions({box.width / scale, 0});
    }
    setScale(scale);
    setDimensions({box.width / scale, box.height / scale});
}

// --- Numbers

Ref<ExLabelNumber> ExLabelNumber::create(std::int64_t number, const TextStyle& style)
{
    return make<ExLabelNumber>(number, style);
}

ExLabelNumber::ExLabelNumber(std::int64_t number, const TextStyle& style)
    : ExLabel(CPPMyStd::createNumberWithComma(number), style, false), _target(number)
{
}

void ExLabelNumber::setNumber(std::int64_t number, float seconds)
{
    const bool counts = _step != 0;
    if (number == _target && (!counts || seconds > 0)) return;
    _start = std::exchange(_target, number);
    if (seconds <= 0) {
        stop();
        return;
    }
    _step = static_cast<double>(_target - _start) / (seconds * kStepsPerSecond);
    _progress = 0;
    schedule(&ExLabelNumber::count);
}

void ExLabelNumber::stop()
{
    _step = 0;
    unschedule(&ExLabelNumber::count);
    setString(CPPMyStd::createNumberWithComma(_target));
}

void ExLabelNumber::count()
{
    _progress += _step;
    const auto value = _start + static_cast<std::int64_t>(std::ceil(_progress));
    if (_step > 0 ? value >= _target : value <= _target) {
        stop();
    } else {
        setString(CPPMyStd::createNumberWithComma(value));
    }
}
