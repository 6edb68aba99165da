#include "GameLibs/Widgets/Binary.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Files.h"
#include "engine/Log.h"

using namespace engine;

namespace Binary {

Ref<Texture> readBinaryGraphicToTexture(const std::string& path, bool throughCache)
{
    if (throughCache) return Texture::loadStored(path);
    if (!files::staysInside(path) || CPPMyStd::getFileSize(path) <= 0) {
        warn("FileSizeError: %s", path.c_str());
        return nullptr;
    }
    const auto bytes = CPPMyStd::readFile(path);
    const auto texture = bytes ? Texture::decode(std::as_bytes(std::span(*bytes))) : nullptr;
    if (!texture) warn("ReadFileError: %s", path.c_str());
    return texture;
}

Ref<Sprite> createSprite(const std::string& path, bool throughCache)
{
    return Sprite::create(readBinaryGraphicToTexture(path, throughCache));
}

}  // namespace Binary
