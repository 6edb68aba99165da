#pragma once

#include <cstddef>
#include <ctime>
#include <string>

#include "standin/server/Data.h"

// Tables hold texts: what scripts need to reckon with them. A column that a row lacks is "" or 0.
namespace standin {

std::string text(const Row& row, std::size_t column);
long number(const Row& row, std::size_t column);
long number(const std::string& text);
void set(Row& row, std::size_t column, long value);

// The first row with this value; nothing when there is none.
Row* find(Table& table, std::size_t column, const std::string& value);
Row find(const Table& table, const std::string& id);

// A player's own things are numbered in their second column.
long nextNumber(const Table& table);

// Sets a bit in a column of base-2 digits, highest bit first. False when it was set already.
bool setBit(std::string& digits, long bit);

std::string dateText(std::time_t time);
std::time_t readDate(const std::string& text);
// Whether `now` lies between the dates in column `from` and the next column, both included.
bool isWithinDates(const Row& row, std::size_t from, std::time_t now);

std::string join(const std::vector<std::string>& pieces, const std::string& joint);

}  // namespace standin
