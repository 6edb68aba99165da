#pragma once

#include <ctime>
#include <optional>
#include <string>

#include "standin/server/Data.h"

namespace standin {

// The web page at a path, as HTML, from the table "pages"; nothing where there is none. `id` picks
// one campaign's page. The list of all campaigns has those for beginners only for one.
std::optional<std::string> webPage(const Data& data, const std::string& path, const std::string& id,
                                   bool isBeginner, std::time_t now);

}  // namespace standin
