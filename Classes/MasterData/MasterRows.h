#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/ServerTable.h"

// The rows of a table, as the server and the application's own files have it; empty lines are
// skipped. The rows point into the text, which must outlive them.
std::vector<Row> masterRows(std::string_view text);

// A table that is the same for all players. The server sends it as rows of text, alone or together
// with others, and knows it by its shelf, "master" or "csv", and its number there.
//
// MasterTable keeps records by id, LevelTable a record for each level; what fits neither derives
// from this and reads all rows itself.
class MasterRows : public ServerTable
{
public:
    MasterRows(std::string tag, int number, std::string shelf = "master");

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // Takes the rows as its new content.
    void take(std::string_view text);

    int number() const { return _number; }
    const std::string& shelf() const { return _shelf; }

protected:
    // Replaces the table's whole content.
    virtual void readAll(const std::vector<Row>& rows) = 0;

private:
    const int _number;
    const std::string _shelf;
    Exchange _exchange;
};
