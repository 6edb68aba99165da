#pragma once

#include "standin/server/Call.h"

// Builders for the common kinds of script.
namespace standin {

// Replies by a pattern of space-separated words: a number stands for itself, a table's name for
// its rows, and "#" with the name for the count of its rows. A part in braces is a field of the
// request: "#notices notices", "settings/{ini_no}".
Script fields(const std::string& pattern);

// The separators in a table that is sent as one field.
struct Joints
{
    std::string columns;
    std::string rows;
};
// Replies the tables of a folder whose numbers the request lists in the field `choice`.
Script tables(const std::string& folder, const std::string& choice, const Joints& joints);
// Replies one whole table as one field.
Script wholeTable(const std::string& table, const Joints& joints);

// Replies a talk, a field for each scene. Each row of the table is a line, after its scene's
// number.
Script scenes(const std::string& table);

// Read and write a player's numbered columns: those of the field "column_no", unless `always` names
// them. The field "param" has the new values.
Script selectColumns(const std::string& table, const std::vector<std::string>& always = {});
Script updateColumns(const std::string& table);

}  // namespace standin
