#include "engine/Files.h"

#include <fcntl.h>
#include <unistd.h>
#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>
#include <mutex>
#include <shared_mutex>

#include "engine/Log.h"

namespace engine::files {

namespace {

namespace fs = std::filesystem;

// The limits of an entry and of a whole archive, unpacked, in bytes. No resources come near them,
// but a broken or hostile archive may claim any size.
constexpr zip_uint64_t kLargestEntry = 64 << 20;
constexpr zip_uint64_t kLargestArchive = 512 << 20;
// An archive may unpack to kFreeBytes and kMostGrowth times its own size. Pictures hardly grow;
// what grows a thousandfold only fills the device.
constexpr zip_uint64_t kFreeBytes = 16 << 20;
constexpr zip_uint64_t kMostGrowth = 20;

struct Places
{
    std::shared_mutex lock;
    std::vector<std::string> resources;
    std::vector<std::string> searchPaths;
    std::string writable;
};

// Never destroyed, like the lock below: threads may still ask while the program ends.
Places& places()
{
    static auto* const places = new Places;
    return *places;
}

// Keeps a reader from seeing a half-appended line.
std::shared_mutex& contentLock()
{
    static auto* const lock = new std::shared_mutex;
    return *lock;
}

bool isFile(const std::string& path)
{
    std::error_code error;
    return fs::is_regular_file(path, error);
}

bool store(const std::string& path, std::string_view content, std::ios::openmode mode)
{
    std::ofstream file(path, std::ios::binary | mode);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    file.close();
    return !file.fail();
}

// Waits until a file's content, or a folder's list of files, is on the disk.
bool sync(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    const bool synced = fsync(file) == 0;
    close(file);
    return synced;
}

zip_uint64_t unpackedSize(zip* archive)
{
    zip_uint64_t size = 0;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i) {
        zip_stat_t about;
        if (zip_stat_index(archive, static_cast<zip_uint64_t>(i), 0, &about) != 0) continue;
        // A larger entry can't be read, and counting it might overflow.
        if (about.size <= kLargestEntry) size += about.size;
    }
    return size;
}

}  // namespace

void setResourceFolders(std::vector<std::string> folders)
{
    const std::unique_lock lock(places().lock);
    places().resources = std::move(folders);
}

void setSearchPaths(std::vector<std::string> subfolders)
{
    const std::unique_lock lock(places().lock);
    places().searchPaths = std::move(subfolders);
}

std::optional<std::string> find(const std::string& name)
{
    if (!staysInside(name)) return std::nullopt;
    const std::shared_lock lock(places().lock);
    for (const fs::path folder : places().resources) {
        for (const std::string& subfolder : places().searchPaths) {
            if (auto path = (folder / subfolder / name).string(); isFile(path)) return path;
        }
        if (auto path = (folder / name).string(); isFile(path)) return path;
    }
    return std::nullopt;
}

std::optional<std::string> readResource(const std::string& name)
{
    const auto path = find(name);
    return path ? read(*path) : std::nullopt;
}

bool isResource(const std::string& path)
{
    const std::shared_lock lock(places().lock);
    return std::ranges::any_of(places().resources, [&path](const std::string& folder) {
        return staysInside(fs::path(path).lexically_relative(folder));
    });
}

void setWritableFolder(std::string folder)
{
    if (!folder.empty() && folder.back() != '/') folder += '/';
    const std::unique_lock lock(places().lock);
    places().writable = std::move(folder);
}

std::string writableFolder()
{
    const std::shared_lock lock(places().lock);
    return places().writable;
}

bool staysInside(const std::string& name)
{
    const fs::path path(name);
    if (path.empty() || path.is_absolute()) return false;
    for (const fs::path& part : path) {
        if (part == "..") return false;
    }
    return true;
}

std::optional<std::string> read(const std::string& path)
{
    const std::shared_lock lock(contentLock());
    std::error_code error;
    const auto size = fs::file_size(path, error);
    if (error) return std::nullopt;
    std::string content(size, '\0');
    std::ifstream file(path, std::ios::binary);
    file.read(content.data(), static_cast<std::streamsize>(size));
    if (!file) return std::nullopt;
    return content;
}

bool write(const std::string& path, std::string_view content, Outlasts what)
{
    const std::unique_lock lock(contentLock());
    const std::string beside = path + ".new";
    const bool syncs = what == Outlasts::PowerCut;
    std::error_code error;
    if (store(beside, content, std::ios::trunc) && (!syncs || sync(beside))) {
        fs::rename(beside, path, error);
        if (syncs && !error) sync(fs::path(path).parent_path());
        if (!error) return true;
    }
    warn("Can't write %s", path.c_str());
    fs::remove(beside, error);
    return false;
}

bool append(const std::string& path, std::string_view content)
{
    const std::unique_lock lock(contentLock());
    std::error_code error;
    const auto before = fs::file_size(path, error);
    const auto size = error ? 0 : before;
    if (store(path, content, std::ios::app)) return true;
    warn("Can't append to %s", path.c_str());
    fs::resize_file(path, size, error);  // half a line would spoil the next one as well
    return false;
}

bool remove(const std::string& path)
{
    std::error_code error;
    return fs::remove(path, error);
}

std::optional<std::size_t> size(const std::string& path)
{
    const std::shared_lock lock(contentLock());
    std::error_code error;
    const auto size = fs::file_size(path, error);
    if (error) return std::nullopt;
    return size;
}

bool makeFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    return fs::is_directory(path, error);
}

Archive::Archive(const std::string& path)
    : _zip(zip_open(path.c_str(), ZIP_RDONLY, nullptr), zip_discard)
{
    const zip_uint64_t most = kFreeBytes + kMostGrowth * size(path).value_or(0);
    if (_zip && unpackedSize(_zip.get()) > std::min(most, kLargestArchive)) {
        warn("%s is too large unpacked", path.c_str());
        _zip.reset();
    }
}

bool Archive::has(const std::string& entry) const
{
    return _zip && zip_name_locate(_zip.get(), entry.c_str(), 0) >= 0;
}

std::optional<std::string> Archive::read(const std::string& entry) const
{
    if (!_zip) return std::nullopt;
    zip_stat_t about;
    if (zip_stat(_zip.get(), entry.c_str(), 0, &about) != 0 || !(about.valid & ZIP_STAT_SIZE) ||
        about.size > kLargestEntry) {
        return std::nullopt;
    }
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
        zip_fopen_index(_zip.get(), about.index, 0), &zip_fclose);
    if (!file) return std::nullopt;
    std::string content(about.size, '\0');
    const auto size = static_cast<zip_int64_t>(about.size);
    if (zip_fread(file.get(), content.data(), about.size) != size) return std::nullopt;
    // Only reading past the end compares the checksum.
    char rest;
    if (zip_fread(file.get(), &rest, 1) != 0) return std::nullopt;
    return content;
}

}  // namespace engine::files
