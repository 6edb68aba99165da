#include "GameLibs/Widgets/ExLabel.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"
#include "engine/Canvas.h"
#include "engine/Director.h"

using namespace engine;

namespace {

constexpr std::string_view kMark = "<style>";
constexpr std::string_view kColorName = "#col";
constexpr std::string_view kVergeColorName = "#verge-col";
constexpr Color kNegative{255, 51, 51};

constexpr float kLeastScale = 0.3f;  // of a text that has to fit into a box
constexpr float kScaleStep = 0.05f;

constexpr int kVergeZ = -1;
constexpr int kMostDirections = 8;

// The outline behind a text.
class Verge : public Label
{
public:
    explicit Verge(const TextStyle& style)
        : Label("", kGameFont, style.size), _offset(style.vergeOffset), _count(style.vergeCount)
    {
    }
    std::string caption() const override { return {}; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override
    {
        drawOutline(canvas, paint, _offset, _count);
    }

private:
    float _offset;
    int _count;
};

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
    _style.vergeCount = std::clamp(style.vergeCount, 0, kMostDirections);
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
        remove(_pieces.back().text);
        remove(_pieces.back().verge);
        _pieces.pop_back();
    }
    while (_pieces.size() < parts.size()) {
        addPiece();
    }
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Piece& piece = _pieces[i];
        piece.part = parts[i];
        piece.text->setText(parts[i].text);
        if (piece.verge) piece.verge->setText(parts[i].text);
    }
    applyColors();
    layOut();
}

void ExLabel::addPiece()
{
    const auto addLabel = [this](const Ref<Label>& label, int z) {
        label->setAnchor(0, 0);
        label->setAlign(_align);
        label->setBox(_box);
        label->setOpacity(opacity());
        return add(label, z);
    };
    Label* const verge = _style.vergeOffset > 0 && _style.vergeCount > 0
                             ? addLabel(make<Verge>(_style), kVergeZ)
                             : nullptr;
    _pieces.push_back({{}, addLabel(make<Label>("", kGameFont, _style.size), 0), verge});
}

// --- Places and colours

// Lines follow each other at the height of their font, whatever air that has, and the first one's
// middle is half of it below where the middle of the block would put it.
void ExLabel::layOut()
{
    const std::size_t lines = _pieces.back().part.line + 1;
    std::vector<float> widths(lines);
    for (const Piece& piece : _pieces) {
        widths[piece.part.line] += piece.text->size().width;
    }
    const float height = _pieces[0].text->size().height;
    const float width = *std::max_element(widths.begin(), widths.end());
    setSize(width, height * static_cast<float>(lines));

    const float top = _styled ? (static_cast<float>(lines) / 2 - 1) * _style.size : 0;
    std::vector<float> ends(lines);
    for (const Piece& piece : _pieces) {
        const std::size_t line = piece.part.line;
        const Vec place{
            anchor().x * (width - widths[line]) + ends[line],
            anchor().y * (size().height - height) + top - static_cast<float>(line) * _style.size};
        piece.text->setPosition(place);
        if (piece.verge) piece.verge->setPosition(place);
        ends[line] += piece.text->size().width;
    }
}

void ExLabel::applyColors()
{
    for (const Piece& piece : _pieces) {
        piece.text->setColor(piece.part.color.value_or(color()));
        if (piece.verge) piece.verge->setColor(piece.part.vergeColor.value_or(_style.vergeColor));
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
    applyColors();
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
        piece.text->setAlign(align);
        if (piece.verge) piece.verge->setAlign(align);
    }
}

void ExLabel::setDimensions(Size box)
{
    _box = box;
    for (const Piece& piece : _pieces) {
        piece.text->setBox(box);
        if (piece.verge) piece.verge->setBox(box);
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
