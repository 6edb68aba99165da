#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace standin {

// The files that the game downloads. "/resource/NAME" is the built resource of that name, and the
// lists name all that lies under "download" and "update" there. A folder called "NAME.zip" is sent
// as an archive.
std::optional<std::string> download(const std::filesystem::path& resources,
                                    const std::string& path);

}  // namespace standin
