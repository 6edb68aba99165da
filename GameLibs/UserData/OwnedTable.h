#pragma once

#include <map>

#include "GameLibs/GameData/Records.h"
#include "GameLibs/UserData/UserTable.h"

// Things that the player owns one by one, each under a unique id that the server has given it.
template <class Record>
class OwnedTable : public UserTable
{
public:
    using UserTable::UserTable;

    // Returns an empty record for an id that the player doesn't own.
    const Record& find(unsigned uniqueId) const { return valueAt(_records, uniqueId); }
    const std::map<unsigned, Record>& records() const { return _records; }

protected:
    virtual Record readRecord(const Row& row) const = 0;

    void read(const Reply& reply) override
    {
        _records.clear();
        for (const Row& row : reply.listed()) {
            _records.emplace(row.id(1), readRecord(row));
        }
    }

    // The record, for changing it; null for an id that the player doesn't own.
    Record* change(unsigned uniqueId)
    {
        const auto found = _records.find(uniqueId);
        return found == _records.end() ? nullptr : &found->second;
    }

    std::map<unsigned, Record> _records;
};
