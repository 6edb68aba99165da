#include "standin/server/Data.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <fstream>
#include <iomanip>
#include <sstream>

#include "standin/server/Log.h"

namespace standin {

namespace fs = std::filesystem;

namespace {

std::string lookUp(const Table& defines, const std::string& name)
{
    for (const Row& row : defines) {
        if (row.size() > 1 && row[0] == name) return row[1];
    }
    log("There is no define %s", name.c_str());
    return "0";
}

bool isDefine(const std::string& name)
{
    return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char c) {
        return std::isupper(c) || std::isdigit(c) || c == '_';
    });
}

std::string workOut(const std::string& text, const Table& defines, std::time_t now)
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
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    Table table;
    for (std::string& line : cut(text, '\n')) {
        if (line.ends_with('\r')) line.pop_back();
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

Table Data::read(const std::string& name) const
{
    const fs::path file = find(name);
    if (const auto rows = _replaced.find(file); rows != _replaced.end()) return rows->second;
    const auto text = readFile(file);
    if (!text) log("There is no table %s", file.c_str());
    return readTable(text.value_or(""));
}

Table Data::table(const std::string& name, std::time_t now) const
{
    Table table = workedOut(read(name), now);
    for (Row& row : table) {
        if (row == Row{"-"}) row = {""};
        for (const std::string& column : row) {
            if (column.find_first_of(",@") != column.npos)
                log("%s: \"%s\" can't hold a \",\" or \"@\"", name.c_str(), column.c_str());
        }
    }
    return table;
}

Table Data::workedOut(Table table, std::time_t now) const
{
    std::optional<Table> defines;  // most tables need none
    for (Row& row : table) {
        for (std::string& column : row) {
            if (column.find('{') == column.npos) continue;
            if (!defines) {
                defines = read("define");
                defines->push_back({"SERVER", _address});
            }
            column = workOut(column, *defines, now);
        }
    }
    return table;
}

void Data::replace(const std::string& name, Table rows)
{
    _replaced[find(name)] = std::move(rows);
}

std::string Data::define(const std::string& name) const
{
    return lookUp(read("define"), name);
}

std::optional<std::string> workOutDate(const std::string& text, std::time_t now)
{
    const bool fromMidnight = text.starts_with("today");
    if (!fromMidnight && !text.starts_with("now")) return std::nullopt;
    const char* rest = text.c_str() + (fromMidnight ? 5 : 3);
    std::tm date{};
    localtime_r(&now, &date);
    if (fromMidnight) date.tm_hour = date.tm_min = date.tm_sec = 0;

    int count = 0;
    int minutes = 0;
    int length = 0;
    char unit[2] = {};
    while (std::sscanf(rest, "%d%1[dhm]%n", &count, unit, &length) == 2) {
        (*unit == 'd' ? date.tm_mday : *unit == 'h' ? date.tm_hour : date.tm_min) += count;
        rest += length;
    }
    if (std::sscanf(rest, " %d:%d%n", &count, &minutes, &length) == 2) {
        date.tm_hour = count;
        date.tm_min = minutes;
        date.tm_sec = 0;
        rest += length;
    }
    const std::string format = *rest ? rest : " as %Y-%m-%d %H:%M:%S";
    if (!format.starts_with(" as ")) {
        log("{%s} is no date", text.c_str());
        return std::nullopt;
    }
    date.tm_isdst = -1;
    std::mktime(&date);
    std::ostringstream out;
    out << std::put_time(&date, format.c_str() + 4);
    return out.str();
}

}  // namespace standin
