#include "standin/server/Data.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <iomanip>
#include <map>
#include <regex>
#include <sstream>

#include "standin/server/Log.h"

namespace standin {

namespace fs = std::filesystem;

namespace {

using Defines = std::map<std::string, std::string>;

Defines readDefines(const fs::path& folder)
{
    Defines defines;
    for (const Row& row : readTable(readFile(folder / "define.txt").value_or(""))) {
        if (row.size() > 1) defines[row[0]] = row[1];
    }
    return defines;
}

std::string lookUp(const Defines& defines, const std::string& name)
{
    const auto found = defines.find(name);
    if (found != defines.end()) return found->second;
    log("There is no define %s", name.c_str());
    return "0";
}

bool isDefine(const std::string& name)
{
    return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char c) {
        return std::isupper(c) || std::isdigit(c) || c == '_';
    });
}

std::string workOut(const std::string& text, const Defines& defines, std::time_t now)
{
    std::string result;
    std::size_t done = 0;
    for (std::size_t open; (open = text.find('{', done)) != std::string::npos;) {
        const std::size_t close = text.find('}', open);
        if (close == std::string::npos) break;
        const std::string inside = text.substr(open + 1, close - open - 1);
        result += text.substr(done, open - done);
        result += isDefine(inside) ? lookUp(defines, inside)
                                   : workOutDate(inside, now).value_or("{" + inside + "}");
        done = close + 1;
    }
    return result + text.substr(done);
}

}  // namespace

std::optional<std::string> readFile(const fs::path& path)
{
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    content << file.rdbuf();
    return content.str();
}

Row cut(std::string_view text, char separator)
{
    Row row;
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(separator, start)) != text.npos; start = end + 1) {
        row.emplace_back(text.substr(start, end - start));
    }
    row.emplace_back(text.substr(start));
    return row;
}

Table readTable(std::string_view text)
{
    Table table;
    for (const std::string& line : cut(text, '\n')) {
        if (!line.empty() && line.front() != '#') table.push_back(cut(line, '\t'));
    }
    return table;
}

fs::path Data::find(const std::string& name) const
{
    const fs::path file = _folder / (name + ".txt");
    const std::string wanted = fs::path(name).filename();
    std::error_code error;
    if (fs::exists(file, error) || wanted.find_first_not_of("0123456789") != wanted.npos)
        return file;
    for (const auto& entry : fs::directory_iterator(file.parent_path(), error)) {
        const std::string number = cut(entry.path().stem().string(), '-')[0];
        if (number == wanted || number == "0" + wanted) return entry.path();
    }
    return file;
}

Table Data::table(const std::string& name, std::time_t now) const
{
    const fs::path file = find(name);
    const auto text = readFile(file);
    if (!text) {
        log("There is no table %s", file.c_str());
        return {};
    }
    const Defines defines = readDefines(_folder);
    Table table = readTable(*text);
    for (Row& row : table) {
        for (std::string& column : row) {
            column = workOut(column, defines, now);
            if (column.find_first_of(",@") != column.npos)
                log("%s: \"%s\" can't hold a \",\" or \"@\"", file.c_str(), column.c_str());
        }
    }
    return table;
}

std::string Data::define(const std::string& name) const
{
    return lookUp(readDefines(_folder), name);
}

std::optional<std::string> workOutDate(const std::string& text, std::time_t now)
{
    static const std::regex whole(
        "(now|today)((?:[+-][0-9]+[dhms])*)(?: ([0-9]+):([0-9]+))?(?: as (.+))?");
    static const std::regex step("([+-][0-9]+)([dhms])");
    std::smatch found;
    if (!std::regex_match(text, found, whole)) return std::nullopt;

    std::tm date{};
    localtime_r(&now, &date);
    if (found[1] == "today") date.tm_hour = date.tm_min = date.tm_sec = 0;
    const std::string steps = found[2];
    for (std::sregex_iterator it(steps.begin(), steps.end(), step), end; it != end; ++it) {
        const int count = std::stoi((*it)[1]);
        const char unit = *(*it)[2].first;
        (unit == 'd'   ? date.tm_mday
         : unit == 'h' ? date.tm_hour
         : unit == 'm' ? date.tm_min
                       : date.tm_sec) += count;
    }
    if (found[3].matched) {
        date.tm_hour = std::stoi(found[3]);
        date.tm_min = std::stoi(found[4]);
        date.tm_sec = 0;
    }
    date.tm_isdst = -1;
    std::mktime(&date);
    std::ostringstream out;
    out << std::put_time(&date, found[5].matched ? found[5].str().c_str() : "%Y-%m-%d %H:%M:%S");
    return out.str();
}

}  // namespace standin
