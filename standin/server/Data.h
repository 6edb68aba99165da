#pragma once

#include <ctime>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace standin {

using Row = std::vector<std::string>;
using Table = std::vector<Row>;

Row cut(std::string_view text, char separator);

// A line is a row, and a tab separates its columns. Lines that begin with "#" are comments.
Table readTable(std::string_view text);

std::optional<std::string> readFile(const std::filesystem::path& path);

// The tables that all players share. Each use reads the file again, so that a change shows at once.
class Data
{
public:
    explicit Data(std::filesystem::path folder) : _folder(std::move(folder)) {}
    // What "{SERVER}" stands for in a table.
    void setAddress(std::string address) { _address = std::move(address); }

    // A table by its file's name, "notices", or by the number that the name begins with,
    // "settings/4"; empty when there is no such file. Dates and defines in braces are replaced by
    // their values. A line with only a "-" is an empty row.
    Table table(const std::string& name, std::time_t now) const;

    // Replaces the dates and defines in braces by their values.
    Table workedOut(Table table, std::time_t now) const;
    // Uses these rows in place of the table's file from now on.
    void replace(const std::string& name, Table rows);

    // The number behind a define name.
    std::string define(const std::string& name) const;

private:
    std::filesystem::path find(const std::string& name) const;
    Table read(const std::string& name) const;

    std::filesystem::path _folder;
    std::string _address;
    std::map<std::filesystem::path, Table> _replaced;
};

// "now-3d", "today+1d 05:00", "now+8h as %s"; nothing when the text is no date.
std::optional<std::string> workOutDate(const std::string& text, std::time_t now);

}  // namespace standin
