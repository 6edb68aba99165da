#include "GameLibs/Widgets/PictureFamily.h"

#include "engine/Files.h"
#include "engine/Log.h"

using namespace engine;

Ref<Texture> findPicture(const std::string& name, const std::string& path)
{
    return files::find(name) ? Texture::load(name) : Texture::loadStored(path);
}

Ref<Texture> findPicture(const PictureFamily& family, unsigned number, const std::string& variant)
{
    if (number == 0) return nullptr;
    const std::string file = std::to_string(number) + variant + ".png";
    const std::string path = family.path + file;
    const Ref<Texture> picture =
        *family.name ? findPicture(family.name + file, path) : Texture::loadStored(path);
    if (!picture && variant.empty()) logMissing("No picture " + path);
    return picture;
}

Ref<Sprite> createPicture(const PictureFamily& family, unsigned number, const std::string& variant)
{
    return Sprite::create(findPicture(family, number, variant));
}

Ref<Sprite> createFramed(const Ref<Sprite>& picture, const std::string& base,
                         const std::string& frame)
{
    const auto icon = make<Sprite>(Texture::load(base));
    icon->setTintsChildren(true);
    for (const Ref<Sprite>& part : {picture, Sprite::create(frame)}) {
        if (part) icon->add(part)->setPosition(icon->size().width / 2, icon->size().height / 2);
    }
    return icon;
}
