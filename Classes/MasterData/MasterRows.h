#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/ServerTable.h"

// Splits a table from the server or from a resource into rows, at line breaks and tabs. Empty lines
// are skipped. The rows point into the text, which must outlive them.
std::vector<Row> masterRows(std::string_view text);

// A table that is the same for all players. The server sends it as rows of text, alone or together
// with others, from the script "master" or "csv", which knows the table by its number.
//
// MasterTable keeps records by id, LevelTable a record for each level; a table that fits neither
// derives from MasterRows and reads all rows itself.
class MasterRows : public ServerTable
{
public:
    // Whether the game can be played without any row. Where it can't, an empty table counts as a
    // reply that has broken off.
    enum class Empty { IsAllowed, IsAnError };
    MasterRows(std::string tag, int number, Empty empty = Empty::IsAllowed,
               std::string script = "master");

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // Replaces the table's content with the rows in `text`.
    void take(std::string_view text);

    bool mayBeEmpty() const { return _empty == Empty::IsAllowed; }
    int number() const { return _number; }
    const std::string& script() const { return _script; }

protected:
    // Replaces the table's whole content.
    virtual void readAll(const std::vector<Row>& rows) = 0;

private:
    const int _number;
    const Empty _empty;
    const std::string _script;
    Exchange _exchange;
};
