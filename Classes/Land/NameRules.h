#pragma once

#include <optional>
#include <string_view>

// Returns the key of the popup text that says what is wrong with a form; "" when nothing is. A form
// that only changes the name has no password.
std::string_view findInputError(std::string_view name, std::optional<std::string_view> password);
