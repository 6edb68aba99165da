#include "engine/Texture.h"

#include <SDL_surface.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <map>
#include <utility>

#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

struct Cached
{
    Ref<Texture> texture;  // null: the file is no picture
    fs::file_time_type written;
};

// By resource name, and by full path for files of the writable folder.
using Cache = std::map<std::string, Cached>;

// Never destroyed: by the end of the program the graphics card may be gone.
Cache& cache()
{
    static auto* const cache = new Cache;
    return *cache;
}

// Many pictures are never seen, such as those of pressed buttons: a PNG's first bytes tell its
// size, and the rest can wait until it is drawn.
Ref<Texture> readTexture(const std::string& name, const std::string& path)
{
    const auto source = [path] { return readOrTake(path); };
    const float scale = display().contentScale();
    std::array<char, 24> start{};
    std::ifstream(path, std::ios::binary).read(start.data(), start.size());
    if (const auto size = pngSize(std::as_bytes(std::span(start))))
        return make<Texture>(name, *size, scale, source);
    const Pixels pixels = source();
    return pixels ? make<Texture>(name, pixels, scale, source) : nullptr;
}

}  // namespace

Ref<Texture> Texture::load(const std::string& name)
{
    const auto known = cache().find(name);
    if (known != cache().end()) return known->second.texture;
    const auto path = files::find(name);
    if (!path) {
        logMissing("No picture " + name);
        return nullptr;
    }
    const Ref<Texture> texture = readTexture(name, *path);
    cache()[name] = {texture, {}};
    return texture;
}

void Texture::loadAhead(const std::vector<std::string>& names)
{
    // A cached texture may have read only its size so far, or the card may have lost it.
    const auto hasPixels = [](const std::string& key) {
        const auto known = cache().find(key);
        const Texture* const texture =
            known == cache().end() ? nullptr : known->second.texture.get();
        return texture && (texture->_pixels || texture->_spot.isOnCard());
    };
    std::vector<std::string> paths;
    for (const std::string& name : names) {
        // The application's own picture comes first, as in load(): a download may have its name.
        const std::string stored = files::writableFolder() + name;
        if (hasPixels(name) || hasPixels(stored)) continue;
        if (const auto path = files::find(name)) {
            paths.push_back(*path);
        } else if (files::size(stored)) {
            paths.push_back(stored);
        }
    }
    readAhead(paths);
}

Ref<Texture> Texture::loadStored(const std::string& path)
{
    if (!files::staysInside(path)) return nullptr;
    const std::string fullPath = files::writableFolder() + path;
    std::error_code error;
    const auto written = fs::last_write_time(fullPath, error);
    if (error) return nullptr;
    const auto known = cache().find(fullPath);
    if (known != cache().end() && known->second.written == written) return known->second.texture;
    const Ref<Texture> texture = readTexture(path, fullPath);
    cache()[fullPath] = {texture, written};
    return texture;
}

Ref<Texture> Texture::decode(std::span<const std::byte> bytes)
{
    const Pixels pixels = decodePixels(bytes);
    if (!pixels) return nullptr;
    const auto copy = std::make_shared<const std::vector<std::byte>>(bytes.begin(), bytes.end());
    return make<Texture>(std::string(), pixels, display().contentScale(),
                         [copy] { return decodePixels(*copy); });
}

void Texture::freeUnused()
{
    std::erase_if(cache(), [](const auto& entry) {
        const Ref<Texture>& texture = entry.second.texture;
        return !texture || texture.isOnlyOwner();
    });
}

std::vector<std::string> Texture::cachedNames()
{
    std::vector<std::string> names;
    for (const auto& [name, cached] : cache()) {
        if (cached.texture) names.push_back(name);
    }
    return names;
}

void Texture::forget(const std::string& name)
{
    cache().erase(name);
    cache().erase(files::writableFolder() + name);
}

Texture::Texture(std::string name, Size texels, float texelsPerPoint, Source source)
    : _name(std::move(name)),
      _texelsPerPoint(texelsPerPoint),
      _size{texels.width / texelsPerPoint, texels.height / texelsPerPoint},
      _source(std::move(source))
{
}

Texture::Texture(std::string name, Pixels pixels, float texelsPerPoint, Source source)
    : Texture(std::move(name), {static_cast<float>(pixels->w), static_cast<float>(pixels->h)},
              texelsPerPoint, std::move(source))
{
    _pixels = std::move(pixels);
}

const Spot& Texture::spot(Pages& pages) const
{
    if (_spot.isOnCard()) return _spot;
    if (!_pixels && _source) _pixels = _source();
    if (_pixels) _spot = pages.place(_pixels);
    _pixels = nullptr;
    if (!_spot.isOnCard()) _source = nullptr;  // trying again in every frame would only cost time
    return _spot;
}

}  // namespace engine
