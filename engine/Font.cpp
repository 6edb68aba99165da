#include "engine/Font.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <optional>

#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {

namespace {

// More sizes than this are left over from earlier sizes of the window.
constexpr std::size_t kMostOpen = 48;

struct Closer
{
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};

struct Fonts
{
    std::map<std::string, std::optional<std::string>> files;  // empty: reported as missing
    std::map<std::pair<const std::string*, unsigned>, std::unique_ptr<TTF_Font, Closer>> open;
};

// Never destroyed: labels that outlive main() may still open a font.
Fonts& fonts()
{
    static auto* const fonts = new Fonts;
    return *fonts;
}

const std::string* fontFile(const std::string& name)
{
    auto& files = fonts().files;
    const bool isNew = !files.contains(name);
    // A missing font is looked for again: the resource folders may have been set since.
    if (!files[name]) files[name] = files::readResource(name);
    if (!files[name] && isNew) warn("No font %s", name.c_str());
    if (files[name]) return &*files[name];
    for (const auto& [other, file] : files) {
        if (file) return &*file;
    }
    return nullptr;
}

}  // namespace

TTF_Font* openFont(const std::string& name, float pixels)
{
    if (!TTF_WasInit()) TTF_Init();
    const std::string* file = fontFile(name);
    // SDL_ttf takes whole points only, but any resolution: one point of 72 to the inch is a pixel.
    const auto resolution = static_cast<unsigned>(std::lround(std::max(0.0f, pixels) * 72));
    if (!file || resolution == 0) return nullptr;

    auto& open = fonts().open;
    const auto known = open.find({file, resolution});
    if (known != open.end()) return known->second.get();

    if (open.size() >= kMostOpen) open.clear();
    SDL_RWops* bytes = SDL_RWFromConstMem(file->data(), static_cast<int>(file->size()));
    TTF_Font* font = TTF_OpenFontDPIRW(bytes, 1, 1, resolution, resolution);
    if (font) {
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    } else {
        warn("%s is no font: %s", name.c_str(), TTF_GetError());
    }
    open[{file, resolution}].reset(font);
    return font;
}

}  // namespace engine
