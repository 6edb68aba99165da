#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/GameData/Records.h"

// A master table of records by id, which stands in the first column. To add one, follow AreaMaster:
// give its tag and number, read the columns that the game uses, and make it a member of MasterData.
// Define the constructor in the source file: an inline one makes every screen compile
// readAll() anew.
template <class Record>
class MasterTable : public MasterRows
{
public:
    using MasterRows::MasterRows;

    // Returns an empty record for an id that the table lacks.
    const Record& find(unsigned id) const { return valueAt(_records, id); }
    // All records, in the order of their ids.
    const std::map<unsigned, Record>& records() const { return _records; }
    // The ids of the records for which `fits` returns true, in ascending order.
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

    void readAll(const std::vector<Row>& rows) override
    {
        std::map<unsigned, Record> records;
        for (const Row& row : rows) {
            records.insert_or_assign(row.id(0), read(row));
        }
        _records = std::move(records);
    }

private:
    std::map<unsigned, Record> _records;
};
