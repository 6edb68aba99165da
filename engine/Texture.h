#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Page.h"
#include "engine/Ref.h"

namespace engine {

// A picture on the graphics card, which gets it when it is first drawn. Small ones share large
// pages, so that drawing them in any order doesn't interrupt a batch.
class Texture : public Object
{
public:
    // One texture per name, looked up among the application's resources; null when absent.
    // files::find() tells quietly whether there is one.
    static Ref<Texture> load(const std::string& name);
    // The same for a path within the writable folder. A file written anew is read anew.
    static Ref<Texture> loadStored(const std::string& path);
    // Reads pictures beside the main thread, by resource name or path in the writable folder:
    // a later load of these pictures then needn't wait.
    static void loadAhead(const std::vector<std::string>& names);
    // From the bytes of a PNG or JPEG, uncached; null when they are no picture.
    static Ref<Texture> decode(std::span<const std::byte> bytes);

    // Frees the textures that only the cache still holds.
    static void freeUnused();
    // The names of the cached textures. Tests find those that a screen has left behind with it.
    static std::vector<std::string> cachedNames();
    // The next load reads the file again.
    static void forget(const std::string& name);

    // Supplies the pixels: at the first drawing, unless they are already loaded, and again if the
    // graphics card loses them.
    using Source = std::function<Pixels()>;
    Texture(std::string name, Size texels, float texelsPerPoint, Source source);
    Texture(std::string name, Pixels pixels, float texelsPerPoint, Source source);

    Size size() const { return _size; }  // in points
    const std::string& name() const { return _name; }
    float texelsPerPoint() const { return _texelsPerPoint; }

private:
    friend class Canvas;

    const Spot& spot(Pages& pages) const;

    std::string _name;
    float _texelsPerPoint;
    Size _size;
    mutable Source _source;
    mutable Pixels _pixels;  // until the card has them
    mutable Spot _spot;
};

}  // namespace engine
