#pragma once

#include <ctime>
#include <optional>
#include <string>

#include "standin/server/Data.h"

namespace standin {

// The web page at a path, as HTML, from the table "pages"; nothing where there is none. `id` picks
// one campaign's page.
std::optional<std::string> webPage(const Data& data, const std::string& path, const std::string& id,
                                   std::time_t now);

}  // namespace standin
