#pragma once

#include <cstddef>
#include <ctime>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A text from the server split at a separator and read by position. A column that wasn't sent reads
// as "" or 0. A row only points into its text, which must outlive it.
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
    // The text from the column on, with its separators: a last column may hold any text.
    std::string_view rest(std::size_t column) const;
    // The column's text, with "#n" turned into line breaks.
    std::string lines(std::size_t column) const;
    // The column's leading sign and digits; 0 without digits.
    int number(std::size_t column) const;
    unsigned id(std::size_t column) const;
    double decimal(std::size_t column) const;
    bool flag(std::size_t column) const { return number(column) > 0; }
    // "YYYY-MM-DD hh:mm:ss" in the device's time; 0 for any other text.
    std::time_t date(std::size_t column) const;

    // Reads a column that counts the groups of `width` columns after it, capped at the groups sent.
    std::size_t count(std::size_t column, std::size_t width = 1) const;

    // A column split further; an empty column gives an empty list.
    Row list(std::size_t column, std::string_view separator) const;
    std::vector<int> numbers(std::size_t column, std::string_view separator) const;
    std::vector<unsigned> ids(std::size_t column, std::string_view separator) const;
    // A list whose pieces are lists again: "1:5_2:7".
    std::vector<Row> rows(std::size_t column, std::string_view separator,
                          std::string_view inner) const;

protected:
    std::vector<std::string_view> _pieces;
};

// A whole reply of the server, split at ",". Field 0 is its result code.
class Reply : public Row
{
public:
    explicit Reply(std::string body);
    // The reply to a request for a picture: field 0 is the HTTP status, field 1 all of the bytes.
    Reply(int status, std::string bytes);

    int code() const { return number(0); }
    // False for a success that lacks a part of the request's content, which only a request that
    // pays (Request::pays) gets, and for a change that the server had carried out before its reply
    // was lost, and refuses to repeat.
    bool isWhole() const { return _isWhole; }
    void markShort() { _isWhole = false; }
    // True when the caller can book what the request has changed. After a short success, or one of
    // a repeated request, which the server may have carried out each time, it reloads that instead.
    bool isBookable() const { return _isWhole && !_isRepeated; }
    void markRepeated() { _isRepeated = true; }
    // False when the reply may have broken off before this field's value. If it goes on after an
    // empty field, the server has no value.
    bool reaches(std::size_t field) const { return !text(field).empty() || size() > field + 1; }
    // True when field 1, which counts what follows or names it by its id, says that there is none.
    // It must be a 0 indeed: a failing script may print a warning there.
    bool countsNone() const;
    // The fields from `first` on, each split at "@".
    std::vector<Row> records(std::size_t first) const;
    // Like records(), but only as many as field 1 announces.
    std::vector<Row> listed(std::size_t first = 3) const;
    const std::string& body() const { return *_body; }

private:
    std::shared_ptr<const std::string> _body;  // shared by copies, whose pieces point into it
    bool _isWhole = true;
    bool _isRepeated = false;
};
