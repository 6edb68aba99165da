#pragma once

#include <string>

#include "engine/Sprite.h"

// Pictures that were downloaded, by their path in the writable folder. Both functions return
// null for a missing picture.
namespace Binary {

// `throughCache`: all callers with the same path share one texture, which is read anew once the
// file has changed. Otherwise each call reads the file.
engine::Ref<engine::Texture> readBinaryGraphicToTexture(const std::string& path, bool throughCache);
engine::Ref<engine::Sprite> createSprite(const std::string& path, bool throughCache);

}  // namespace Binary
