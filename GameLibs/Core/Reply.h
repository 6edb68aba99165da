#pragma once

#include <cstddef>
#include <ctime>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A text from the server cut at a separator and read by position: "" and 0 where less was sent.
// It looks into the text it was made from, which must outlive it.
class Row
{
public:
    Row() = default;
    Row(std::string_view text, std::string_view separator);

    std::size_t size() const { return _pieces.size(); }
    std::string_view text(std::size_t column) const
    {
        return column < _pieces.size() ? _pieces[column] : std::string_view();
    }
    // With "#n" turned into line breaks.
    std::string lines(std::size_t column) const;
    // Leading sign and digits; 0 when there are none.
    int number(std::size_t column) const;
    unsigned id(std::size_t column) const;
    double decimal(std::size_t column) const;
    bool flag(std::size_t column) const { return number(column) > 0; }
    // "YYYY-MM-DD hh:mm:ss" in the device's time; 0 when it is none.
    std::time_t date(std::size_t column) const;

    // A column that announces how many groups of columns follow: no more than were sent.
    std::size_t count(std::size_t column, std::size_t width = 1) const;

    // A column cut further; an empty column gives an empty list.
    Row list(std::size_t column, std::string_view separator) const;
    std::vector<int> numbers(std::size_t column, std::string_view separator) const;
    std::vector<unsigned> ids(std::size_t column, std::string_view separator) const;
    // A list whose pieces are lists again: "1:5_2:7".
    std::vector<Row> rows(std::size_t column, std::string_view separator,
                          std::string_view inner) const;

protected:
    std::vector<std::string_view> _pieces;
};

// A whole answer of the server, cut at ",". Field 0 is its result code.
class Reply : public Row
{
public:
    explicit Reply(std::string body);
    // A picture: the status and the bytes as they came.
    Reply(int status, std::string bytes);

    int code() const { return number(0); }
    // All fields from one on, each a record of pieces parted by "@".
    std::vector<Row> records(std::size_t first) const;
    // The same for a list that says in field 1 how many there are. Most begin with field 3.
    std::vector<Row> listed(std::size_t first = 3) const;
    const std::string& body() const { return *_body; }

private:
    std::shared_ptr<const std::string> _body;  // copies look into the same one
};
