#include "engine/Typeset.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <string_view>

#include "engine/Display.h"
#include "engine/Font.h"
#include "engine/Utf8.h"

namespace engine {

namespace {

// Fonts differ in the air they leave around a line. Layouts count on one height, with the middle
// of Japanese characters in its middle; both as parts of the font size.
constexpr float kLineHeight = 1.2f;
constexpr float kMiddleAboveBaseline = 0.38f;

// Lines are measured at one size, so that they break alike in every window.
constexpr float kMeasuredPixelsPerPoint = 2;

constexpr std::string_view kNeverFirst =
    "、。，．・：；？！゛゜ヽヾゝゞ々ー」』）】〉》〕］｝…‥～"
    "ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.:;?!)]}%"
    "％〜‼⁉ﾞﾟｰ｡､｣･ｧｨｩｪｫｬｭｮｯ";
constexpr std::string_view kNeverLast = "「『（【〈《〔［｛([{";
constexpr std::string_view kWideDigits = "０１２３４５６７８９";

using Settings = std::map<Typeset::Setting, Typeset*>;

// Never destroyed: the last label may be destroyed after main().
Settings& settings()
{
    static auto* const settings = new Settings;
    return *settings;
}

// The character that begins at a place of a text in UTF-8.
std::string_view characterAt(std::string_view text, std::size_t place)
{
    std::size_t end = place + 1;
    while (end < text.size() && !beginsCharacter(text[end]))
        ++end;
    return text.substr(place, end - place);
}

std::size_t characterBefore(std::string_view text, std::size_t place)
{
    do {
        --place;
    } while (place > 0 && !beginsCharacter(text[place]));
    return place;
}

// Characters of three bytes and more are those between which Japanese lines may break.
bool mayBreakAt(std::string_view text, std::size_t place)
{
    const std::string_view before = characterAt(text, characterBefore(text, place));
    const std::string_view after = characterAt(text, place);
    if (before == " ") return after != " ";
    if (before.size() < 3 && after.size() < 3) return false;
    if (kWideDigits.find(before) != kWideDigits.npos && kWideDigits.find(after) != kWideDigits.npos)
        return false;
    return kNeverFirst.find(after) == std::string_view::npos &&
           kNeverLast.find(before) == std::string_view::npos;
}

// Where a line that is too long ends: at the last good place within `fitting` characters, else
// anywhere.
std::size_t findBreak(std::string_view text, int fitting)
{
    std::size_t limit = 0;
    for (int i = 0; i < std::max(1, fitting); ++i) {
        limit += characterAt(text, limit).size();
    }
    for (std::size_t place = limit; place > 0; place = characterBefore(text, place)) {
        if (place < text.size() && mayBreakAt(text, place)) return place;
    }
    return limit;
}

std::string withoutSpaceAtEnd(std::string line)
{
    line.erase(line.find_last_not_of(' ') + 1);
    return line;
}

void wrap(TTF_Font* font, std::string text, int width, std::vector<std::string>& lines)
{
    for (;;) {
        int extent = 0;
        int fitting = 0;
        TTF_MeasureUTF8(font, text.c_str(), width, &extent, &fitting);
        if (fitting >= countCharacters(text)) break;
        const std::size_t end = findBreak(text, fitting);
        if (end >= text.size()) break;
        lines.push_back(withoutSpaceAtEnd(text.substr(0, end)));
        text.erase(0, end);
    }
    lines.push_back(std::move(text));
}

float shareBefore(Align align)
{
    return align == Align::Left ? 0 : align == Align::Center ? 0.5f : 1;
}

// Returns null for an empty line. The text is white, so the order of its colours is of no concern.
Pixels renderLine(TTF_Font* font, const std::string& line)
{
    if (line.empty()) return nullptr;
    SDL_Surface* surface = TTF_RenderUTF8_Blended(font, line.c_str(), {255, 255, 255, 255});
    return surface ? Pixels(surface, SDL_FreeSurface) : nullptr;
}

// `em` is the font size in pixels.
Pixels renderLines(TTF_Font* font, const std::vector<std::string>& texts, float em, Align align)
{
    std::vector<Pixels> lines;
    int widest = 0;
    for (const std::string& text : texts) {
        lines.push_back(renderLine(font, text));
        if (lines.back()) widest = std::max(widest, lines.back()->w);
    }
    if (widest == 0) return nullptr;

    const auto lineTop = [em](std::size_t line) {
        return static_cast<int>(std::lround(em * kLineHeight * static_cast<float>(line)));
    };
    const Pixels whole = makePixels(widest, lineTop(lines.size() - 1) + TTF_FontHeight(font));
    for (std::size_t i = 0; whole && i < lines.size(); ++i) {
        if (!lines[i]) continue;
        const auto rest = static_cast<float>(widest - lines[i]->w);
        SDL_Rect place{static_cast<int>(rest * shareBefore(align)), lineTop(i), 0, 0};
        SDL_BlitSurface(lines[i].get(), nullptr, whole.get(), &place);
    }
    return whole;
}

}  // namespace

Ref<Typeset> Typeset::find(Setting setting)
{
    const auto known = settings().find(setting);
    if (known != settings().end()) return Ref<Typeset>(known->second);
    return make<Typeset>(std::move(setting));
}

Typeset::Typeset(Setting setting) : _setting(std::move(setting))
{
    settings()[_setting] = this;
    TTF_Font* font = openFont(_setting.font, _setting.fontSize * kMeasuredPixelsPerPoint);
    if (!font) return;

    const auto wrapWidth = static_cast<int>(_setting.width * kMeasuredPixelsPerPoint);
    for (std::size_t begin = 0, end = 0; end != std::string::npos; begin = end + 1) {
        end = _setting.text.find('\n', begin);
        std::string line = _setting.text.substr(begin, end - begin);
        // Fonts have a box for what a Windows line end leaves, and for a tab.
        std::erase(line, '\r');
        std::ranges::replace(line, '\t', ' ');
        if (wrapWidth > 0) {
            wrap(font, std::move(line), wrapWidth, _lines);
        } else {
            _lines.push_back(std::move(line));
        }
    }
    int widest = 0;
    for (const std::string& line : _lines) {
        int width = 0;
        if (!line.empty()) TTF_SizeUTF8(font, line.c_str(), &width, nullptr);
        widest = std::max(widest, width);
    }
    _size = {static_cast<float>(widest) / kMeasuredPixelsPerPoint,
             static_cast<float>(_lines.size()) * _setting.fontSize * kLineHeight};
}

Typeset::~Typeset()
{
    settings().erase(_setting);
}

Pixels Typeset::updatePicture()
{
    const float pixelsPerPoint = display().pixelsPerPoint();
    if (_pixelsPerPoint == pixelsPerPoint) return nullptr;
    _pixelsPerPoint = pixelsPerPoint;
    _outlines.clear();
    const Pixels pixels = render(pixelsPerPoint);
    _picture = pixels ? make<Texture>("", pixels, pixelsPerPoint,
                                      [=, this] { return render(pixelsPerPoint); })
                      : nullptr;
    return pixels;
}

const Texture* Typeset::picture()
{
    updatePicture();
    return _picture.get();
}

const Texture* Typeset::outline(int reach, int directions)
{
    const Pixels fresh = updatePicture();
    if (!_picture) return nullptr;
    Ref<Texture>& texture = _outlines[{reach, directions}];
    if (texture) return texture.get();
    const float scale = _pixelsPerPoint;
    const auto source = [=, this] { return outlineOf(render(scale), reach, directions); };
    const Pixels pixels = fresh ? outlineOf(fresh, reach, directions) : source();
    if (pixels) texture = make<Texture>("", pixels, scale, source);
    return texture.get();
}

Pixels Typeset::render(float pixelsPerPoint)
{
    const float em = _setting.fontSize * pixelsPerPoint;
    TTF_Font* font = openFont(_setting.font, em);
    if (!font) return nullptr;
    const Pixels whole = _lines.size() == 1 ? renderLine(font, _lines[0])
                                            : renderLines(font, _lines, em, _setting.align);
    if (!whole) return nullptr;

    // A third of a font's height is air, which would be outlined, uploaded and drawn for nothing.
    int rowsAbove = 0;
    const Pixels ink = withoutEmptyRows(whole, rowsAbove);
    const float baseline = std::round(em * (kLineHeight / 2 + kMiddleAboveBaseline));
    _pictureTop =
        (baseline + static_cast<float>(rowsAbove - TTF_FontAscent(font))) / pixelsPerPoint;
    return ink;
}

}  // namespace engine
