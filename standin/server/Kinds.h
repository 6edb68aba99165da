#pragma once

#include "standin/server/Call.h"

// Builders for the common kinds of script.
namespace standin {

// A pattern for the fields of the reply, its words apart by spaces: a number stands for itself,
// a table's name for its rows, and "#" with the name for their number. A part in braces is a field
// of the request: "#notices notices", "settings/{ini_no}".
Script fields(const std::string& pattern);

// Whole tables in one field, those that the request lists under `choice`.
struct Joints
{
    std::string columns;
    std::string rows;
    std::string tables = "\n-\n";
};
Script tables(const std::string& folder, const std::string& choice, const Joints& joints);
// One whole table in a field.
Script wholeTable(const std::string& table, const Joints& joints);

// A row for each line of a talk, the number of its scene first: the lines of a scene make one
// field.
Script scenes(const std::string& table);

// A player's numbered columns: "column_no" says which, or always these; "param" has the new values.
Script selectColumns(const std::string& table, const std::vector<std::string>& always = {});
Script updateColumns(const std::string& table);

}  // namespace standin
