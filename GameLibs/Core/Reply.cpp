#include "GameLibs/Core/Reply.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

// Cuts what atoi skips and std::from_chars doesn't: blanks and a plus sign.
std::string_view fromFirstDigit(std::string_view text)
{
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

// Reads a number as atoi does, but clamps one that is too large.
std::int64_t leadingNumber(std::string_view text)
{
    text = fromFirstDigit(text);
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc::result_out_of_range) return number;
    return text[0] == '-' ? std::numeric_limits<std::int64_t>::min()
                          : std::numeric_limits<std::int64_t>::max();
}

}  // namespace

Row::Row(std::string_view text, std::string_view separator)
    : _pieces(CPPMyStd::split(text, separator))
{
}

std::string_view Row::rest(std::size_t column) const
{
    if (column >= _pieces.size()) return {};
    const std::string_view last = _pieces.back();
    return {_pieces[column].data(), last.data() + last.size()};
}

std::string Row::lines(std::size_t column) const
{
    return CPPMyStd::strReplace(text(column), "#n", "\n");
}

int Row::number(std::size_t column) const
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(
        std::clamp<std::int64_t>(leadingNumber(text(column)), Limits::min(), Limits::max()));
}

unsigned Row::id(std::size_t column) const
{
    return static_cast<unsigned>(leadingNumber(text(column)));
}

double Row::decimal(std::size_t column) const
{
    const std::string_view text = fromFirstDigit(this->text(column));
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::isfinite(number) ? number : 0;
}

std::time_t Row::date(std::size_t column) const
{
    return CPPMyStd::dateToUnixTime(text(column));
}

std::size_t Row::count(std::size_t column, std::size_t width) const
{
    if (column >= size()) return 0;
    const std::size_t sent = (size() - column - 1 + width - 1) / width;
    return std::min<std::size_t>(std::max(number(column), 0), sent);
}

Row Row::list(std::size_t column, std::string_view separator) const
{
    const std::string_view text = this->text(column);
    return text.empty() ? Row() : Row(text, separator);
}

std::vector<int> Row::numbers(std::size_t column, std::string_view separator) const
{
    const Row pieces = list(column, separator);
    std::vector<int> numbers(pieces.size());
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        numbers[i] = pieces.number(i);
    }
    return numbers;
}

std::vector<unsigned> Row::ids(std::size_t column, std::string_view separator) const
{
    const Row pieces = list(column, separator);
    std::vector<unsigned> ids(pieces.size());
    for (std::size_t i = 0; i < ids.size(); ++i) {
        ids[i] = pieces.id(i);
    }
    return ids;
}

std::vector<Row> Row::rows(std::size_t column, std::string_view separator,
                           std::string_view inner) const
{
    const Row pieces = list(column, separator);
    std::vector<Row> rows(pieces.size());
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i] = pieces.list(i, inner);
    }
    return rows;
}

Reply::Reply(std::string body) : _body(std::make_shared<const std::string>(std::move(body)))
{
    static_cast<Row&>(*this) = Row(*_body, ",");
}

Reply::Reply(int status, std::string bytes)
    : _body(std::make_shared<const std::string>(std::to_string(status) + std::move(bytes)))
{
    const std::string_view body = *_body;
    const std::size_t digits = std::to_string(status).size();
    _pieces = {body.substr(0, digits), body.substr(digits)};
}

bool Reply::countsNone() const
{
    return fromFirstDigit(text(1)).starts_with('0') && number(1) == 0;
}

std::vector<Row> Reply::records(std::size_t first) const
{
    std::vector<Row> records;
    for (std::size_t field = first; field < size(); ++field) {
        records.push_back(list(field, "@"));
    }
    return records;
}

std::vector<Row> Reply::listed(std::size_t first) const
{
    std::vector<Row> listed = records(first);
    const auto count = static_cast<std::size_t>(std::max(number(1), 0));
    if (listed.size() > count) listed.resize(count);
    // An empty line in the server's table is no record.
    std::erase_if(listed, [](const Row& record) { return record.size() == 0; });
    return listed;
}
