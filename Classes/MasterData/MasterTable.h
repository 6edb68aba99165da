#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/GameData/Records.h"

// A master table of records by id, which stands in their first column. A new one says what it is
// called and numbered, and reads a row, a line for each column (see AreaMaster); then it becomes a
// member of MasterData. Define the constructor in the source file: an inline one makes every screen
// compile readAll() anew.
template <class Record>
class MasterTable : public MasterRows
{
public:
    using MasterRows::MasterRows;

    // An empty record for an id that the table lacks.
    const Record& find(unsigned id) const { return valueAt(_records, id); }
    // In the order of their ids.
    const std::map<unsigned, Record>& records() const { return _records; }
    // The ids of those records that fit, in their order.
    template <class Fits>
    std::vector<unsigned> idsWhere(Fits fits) const
    {
        std::vector<unsigned> ids;
        for (const auto& [id, record] : _records) {
            if (fits(record)) ids.push_back(id);
        }
        return ids;
    }

protected:
    virtual Record read(const Row& row) const = 0;

private:
    void readAll(const std::vector<Row>& rows) override
    {
        std::map<unsigned, Record> records;
        for (const Row& row : rows) {
            records.insert_or_assign(row.id(0), read(row));
        }
        _records = std::move(records);
    }

    std::map<unsigned, Record> _records;
};
