#pragma once

#include <string>

#include "engine/Sprite.h"

// Pictures of one kind, told apart by a number. Some came with the application, and others have
// been downloaded since:
//
//     icon->add(createPicture(kItemPicture, item.image));
struct PictureFamily
{
    const char* name;  // the file name before the number; "" when none came with the application
    const char* path;  // a downloaded file's path before the number
};

// The picture of that name among the application's own, or else the downloaded one of that path.
engine::Ref<engine::Texture> findPicture(const std::string& name, const std::string& path);

// Returns null for the number 0, and for a missing picture, which is logged. Some numbers have
// variants, whose absence is no fault. An animation takes the texture's name().
engine::Ref<engine::Texture> findPicture(const PictureFamily& family, unsigned number,
                                         const std::string& variant = {});
engine::Ref<engine::Sprite> createPicture(const PictureFamily& family, unsigned number,
                                          const std::string& variant = {});

// An icon: a picture on its base and behind its frame. Each of the three may be missing.
engine::Ref<engine::Sprite> createFramed(const engine::Ref<engine::Sprite>& picture,
                                         const std::string& base, const std::string& frame);
