#include "engine/Store.h"

#include <iomanip>
#include <limits>
#include <map>
#include <sstream>

#include "engine/Files.h"

namespace engine::store {

namespace {

std::string path()
{
    return files::writableFolder() + "store.txt";
}

// One line each: "key" value
std::map<std::string, float> load()
{
    std::map<std::string, float> values;
    std::istringstream text(files::read(path()).value_or(""));
    std::string key;
    for (float value = 0; text >> std::quoted(key) >> value;) {
        values[key] = value;
    }
    return values;
}

}  // namespace

float number(const std::string& key, float otherwise)
{
    const auto values = load();
    const auto found = values.find(key);
    return found == values.end() ? otherwise : found->second;
}

void setNumber(const std::string& key, float value)
{
    auto values = load();
    values[key] = value;
    std::ostringstream text;
    text.precision(std::numeric_limits<float>::max_digits10);
    for (const auto& [name, number] : values) {
        text << std::quoted(name) << ' ' << number << '\n';
    }
    files::write(path(), text.str());
}

}  // namespace engine::store
