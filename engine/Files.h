#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct zip;

// Files of the application (resources, read only) and of the player (the writable folder).
// Everything here may be called from any thread.
namespace engine::files {

// --- Resources

// Where resources lie; a folder given earlier is searched first.
void setResourceFolders(std::vector<std::string> folders);
// Subfolders to look into before the resource folder itself.
void setSearchPaths(std::vector<std::string> subfolders);
// The full path of a resource, or nothing. A missing resource is not logged.
std::optional<std::string> find(const std::string& name);
std::optional<std::string> readResource(const std::string& name);
// Whether a full path lies below one of the resource folders.
bool isResource(const std::string& path);

// --- The writable folder. Its path ends with "/".

void setWritableFolder(std::string folder);
std::string writableFolder();
// Whether a relative name, as a server or an archive gives it, leads nowhere outside its folder.
bool staysInside(const std::string& name);

// --- Whole files, by full path

std::optional<std::string> read(const std::string& path);
// What a write must outlast. A power cut some seconds later may leave an empty file, unless the
// write has waited for the disk, which takes some milliseconds.
enum class Outlasts { Kill, PowerCut };
// Writes atomically: afterwards there is the old file or the new one. Returns false on failure.
bool write(const std::string& path, std::string_view content, Outlasts what = Outlasts::Kill);
bool append(const std::string& path, std::string_view content);
bool remove(const std::string& path);
std::optional<std::size_t> size(const std::string& path);
// Makes the folder and those above it.
bool makeFolder(const std::string& path);

// A zip archive. Opening it takes long when it has many entries, reading one doesn't. No entry can
// be read from one that would unpack to more than any real archive.
class Archive
{
public:
    explicit Archive(const std::string& path);
    bool isOpen() const { return _zip != nullptr; }
    bool has(const std::string& entry) const;
    // An entry, unpacked.
    std::optional<std::string> read(const std::string& entry) const;

private:
    std::unique_ptr<zip, void (*)(zip*)> _zip;
};

}  // namespace engine::files
