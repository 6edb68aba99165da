#include "standin/server/Rows.h"

#include <algorithm>
#include <cstdlib>
#include <iomanip>
#include <sstream>
#include <utility>

#include "standin/server/Columns.h"

namespace standin {

std::string text(const Row& row, std::size_t column)
{
    return column < row.size() ? row[column] : "";
}

long number(const std::string& text)
{
    return std::strtol(text.c_str(), nullptr, 10);
}

long number(const Row& row, std::size_t column)
{
    return number(text(row, column));
}

void set(Row& row, std::size_t column, long value)
{
    if (row.size() <= column) row.resize(column + 1, "0");
    row[column] = std::to_string(value);
}

void increase(Row& row, std::size_t column, long amount)
{
    set(row, column, number(row, column) + amount);
}

void increase(std::string& text, long amount)
{
    text = std::to_string(number(text) + amount);
}

Row* find(Table& table, std::size_t column, const std::string& value)
{
    const auto found = std::find_if(table.begin(), table.end(),
                                    [&](const Row& row) { return text(row, column) == value; });
    return found == table.end() ? nullptr : &*found;
}

Row find(const Table& table, const std::string& id)
{
    const auto found = std::find_if(table.begin(), table.end(),
                                    [&](const Row& row) { return text(row, 0) == id; });
    return found == table.end() ? Row() : *found;
}

Row& findOrAdd(Table& table, std::size_t column, const Row& fresh)
{
    Row* const found = find(table, column, fresh.at(column));
    return found ? *found : table.emplace_back(fresh);
}

long nextNumber(const Table& table)
{
    long last = 0;
    for (const Row& row : table) {
        last = std::max(last, number(row, kKey));
    }
    return last + 1;
}

bool setBit(std::string& digits, long bit)
{
    const auto width = static_cast<std::size_t>(bit + 1);
    if (digits.size() < width) digits.insert(0, width - digits.size(), '0');
    return std::exchange(digits[digits.size() - width], '1') != '1';
}

std::string dateText(std::time_t time)
{
    return workOutDate("now", time).value_or("");
}

std::string dayText(std::time_t time)
{
    return cut(dateText(time), ' ').front();
}

std::time_t readDate(const std::string& text)
{
    std::tm date{};
    std::istringstream in(text);
    in >> std::get_time(&date, "%Y-%m-%d %H:%M:%S");
    date.tm_isdst = -1;
    return in.fail() ? 0 : std::mktime(&date);
}

bool isWithinDates(const Row& row, std::size_t from, std::time_t now)
{
    return readDate(text(row, from)) <= now && now <= readDate(text(row, from + 1));
}

std::optional<std::size_t> findPeriod(const Row& row, std::size_t from, std::time_t now)
{
    const Row starts = cut(text(row, from), '_');
    const Row ends = cut(text(row, from + 1), '_');
    for (std::size_t i = 0; i < starts.size(); ++i) {
        if (readDate(starts[i]) <= now && now < readDate(text(ends, i))) return i;
    }
    return std::nullopt;
}

Row findPresent(const Table& table, std::size_t from, std::time_t now,
                const std::optional<std::string>& id)
{
    Row found;
    for (const Row& row : table) {
        if (id && text(row, 0) != *id) continue;
        if (isWithinDates(row, from, now)) return row;
        if (found.empty()) found = row;
    }
    return found;
}

std::string join(const std::vector<std::string>& pieces, const std::string& joint)
{
    std::string text;
    for (const std::string& piece : pieces) {
        if (&piece != &pieces.front()) text += joint;
        text += piece;
    }
    return text;
}

Table cutRows(const std::string& text, char rowJoint, char columnJoint)
{
    Table table;
    for (const std::string& row : cut(text, rowJoint)) {
        if (!row.empty()) table.push_back(cut(row, columnJoint));
    }
    return table;
}

std::vector<std::string> joinRows(const Table& table, const std::string& joint)
{
    std::vector<std::string> rows;
    for (const Row& row : table) {
        rows.push_back(join(row, joint));
    }
    return rows;
}

}  // namespace standin
