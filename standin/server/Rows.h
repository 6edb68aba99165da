#pragma once

#include <cstddef>
#include <ctime>
#include <optional>
#include <string>

#include "standin/server/Data.h"

// Reads and writes the numbers and dates in a table's texts. A missing column reads as "" or 0.
namespace standin {

std::string text(const Row& row, std::size_t column);
long number(const Row& row, std::size_t column);
long number(const std::string& text);
void set(Row& row, std::size_t column, long value);
void increase(Row& row, std::size_t column, long amount = 1);
void increase(std::string& text, long amount = 1);

// The first row with this value in the column; null when there is none.
Row* find(Table& table, std::size_t column, const std::string& value);
// A copy of the row with this id in column 0; empty when there is none.
Row find(const Table& table, const std::string& id);
// The row that has the same value in the column as `fresh`, which is appended when there is none.
Row& findOrAdd(Table& table, std::size_t column, const Row& fresh);

// The number for a new row of a player's list: one above the highest in the column kKey.
long nextNumber(const Table& table);

// Sets a bit in a column of base-2 digits, highest bit first. False when it was set already.
bool setBit(std::string& digits, long bit);

inline constexpr long kHourSeconds = 3600;
inline constexpr long kDaySeconds = 24 * kHourSeconds;

// "2015-08-01 12:00:00", and the same without the time of day.
std::string dateText(std::time_t time);
std::string dayText(std::time_t time);
// 0 for a text that is no date.
std::time_t readDate(const std::string& text);
// Whether `now` lies between the dates in column `from` and the next column, both included.
bool isWithinDates(const Row& row, std::size_t from, std::time_t now);
// The same for columns that hold several dates joined by "_": the index of the first period that
// holds `now`. As in the game, a period's last second doesn't count.
std::optional<std::size_t> findPeriod(const Row& row, std::size_t from, std::time_t now);
// Of the rows with that id, or of all without one, the row whose dates hold `now`, or else the
// first: what is over and what comes next may stand in a table too.
Row findPresent(const Table& table, std::size_t from, std::time_t now,
                const std::optional<std::string>& id = {});

std::string join(const std::vector<std::string>& pieces, const std::string& joint);
// A table from a text such as "1:2_3:4"; no row for "".
Table cutRows(const std::string& text, char rowJoint, char columnJoint);
// Each row as one text.
std::vector<std::string> joinRows(const Table& table, const std::string& joint);

}  // namespace standin
