#pragma once

#include <span>
#include <string>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

// A picture on the graphics card. Small ones share large pages, so that drawing them in any order
// doesn't interrupt a batch.
class Texture : public Object
{
public:
    // One texture per name, looked up among the application's resources; nothing when absent.
    static Ref<Texture> load(const std::string& name);
    // The same for a path within the writable folder.
    static Ref<Texture> loadStored(const std::string& path);
    // From the bytes of a PNG or JPEG, uncached; nothing when they are no picture.
    static Ref<Texture> decode(std::span<const std::byte> bytes);

    // Frees what only the cache still holds.
    static void freeUnused();
    // The next load reads the file again.
    static void forget(const std::string& name);

    Size size() const { return _size; }  // in points
    const std::string& name() const { return _name; }

private:
    Size _size;
    std::string _name;
};

}  // namespace engine
