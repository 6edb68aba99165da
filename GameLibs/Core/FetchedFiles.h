#pragma once

#include <string>
#include <string_view>
#include <vector>

// The names in a list from the server or an archive, one a line, without those that lead out of the
// writable folder or to the game's own records.
std::vector<std::string> namesIn(std::string_view list);
// Whether a name from the server is that of a file, and no way out of the folder it is meant for.
bool isFileName(std::string_view name);

// Detects the log-in page that a hotspot sends for every request until the player has logged in. A
// table may begin with a comment, a picture can't.
bool isWebPage(std::string_view content, bool isPicture);

// Writes a file that was fetched, and makes the folders it lies in.
bool keepFile(const std::string& name, std::string_view content);
// The same, but only for a whole picture. While it is being uploaded, the server sends a part,
// which would stay under this name for good.
void keepPicture(const std::string& name, std::string_view content);
