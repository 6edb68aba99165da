#include "standin/server/Downloads.h"

#include <zip.h>

#include <map>
#include <set>

#include "standin/server/Data.h"

namespace standin {

namespace fs = std::filesystem;

namespace {

// The paths at which a resource may lie; pictures have the folder "hd".
std::vector<fs::path> places(const fs::path& resources, const std::string& name)
{
    return {resources / "hd" / name, resources / name};
}

bool isArchive(const fs::path& folder)
{
    std::error_code error;
    return folder.extension() == ".zip" && fs::is_directory(folder, error);
}

// The files below a folder by their names there; an archive counts as one.
std::set<std::string> filesBelow(const fs::path& folder)
{
    std::set<std::string> names;
    std::error_code error;
    for (auto it = fs::recursive_directory_iterator(folder, error); it != end(it); ++it) {
        if (isArchive(it->path())) it.disable_recursion_pending();
        if (isArchive(it->path()) || it->is_regular_file())
            names.insert(it->path().lexically_relative(folder));
    }
    return names;
}

std::string list(const std::set<std::string>& names)
{
    std::string text;
    for (const std::string& name : names) {
        text += name + "\n";
    }
    return text;
}

std::string pack(const std::map<std::string, std::string>& files)
{
    zip_source_t* const packed = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_source_keep(packed);
    zip_t* const zip = zip_open_from_source(packed, ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : files) {
        zip_source_t* const content = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
        const auto entry = zip_file_add(zip, name.c_str(), content, 0);
        // Uncompressed: pictures wouldn't shrink, and compressing takes time.
        zip_set_file_compression(zip, static_cast<zip_uint64_t>(entry), ZIP_CM_STORE, 0);
    }
    zip_close(zip);

    zip_source_open(packed);
    zip_source_seek(packed, 0, SEEK_END);
    std::string bytes(static_cast<std::size_t>(zip_source_tell(packed)), '\0');
    zip_source_seek(packed, 0, SEEK_SET);
    zip_source_read(packed, bytes.data(), bytes.size());
    zip_source_close(packed);
    zip_source_free(packed);
    return bytes;
}

// The game finds an archive's files in a folder of the archive's name, through a list.
std::string packFolder(const fs::path& folder)
{
    const std::string base = folder.stem().string() + "/";
    const std::set<std::string> names = filesBelow(folder);
    std::map<std::string, std::string> files{{base + "list.txt", list(names)}};
    for (const std::string& name : names) {
        files[base + name] = readFile(folder / name).value_or("");
    }
    return pack(files);
}

}  // namespace

std::optional<std::string> download(const fs::path& resources, const std::string& path)
{
    constexpr std::string_view kRoot = "/resource/";
    constexpr std::string_view kBanners = "/img/campaign/";  // of the summon catalogue
    if (path.starts_with(kBanners)) {
        return download(resources, "/resource/campaign/" + path.substr(kBanners.size()));
    }
    if (!path.starts_with(kRoot) || path.find("..") != path.npos) return std::nullopt;
    const std::string name = path.substr(kRoot.size());
    if (name.starts_with('/')) return std::nullopt;  // leads out of the resources
    for (const std::string folder : {"download", "update"}) {
        if (name != folder + "/" + folder + ".txt") continue;
        std::set<std::string> names;
        for (const fs::path& place : places(resources, folder)) {
            names.merge(filesBelow(place));
        }
        return list(names);
    }
    for (const fs::path& place : places(resources, name)) {
        if (isArchive(place)) return packFolder(place);
        if (auto bytes = readFile(place)) return bytes;
    }
    return std::nullopt;
}

}  // namespace standin
