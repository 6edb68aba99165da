#pragma once

#include <cstddef>
#include <vector>

#include "Classes/MasterData/MasterRows.h"

// A master table with a row for each level, beginning at level 1.
template <class Record>
class LevelTable : public MasterRows
{
public:
    using MasterRows::MasterRows;

    // Returns an empty record for a level that the table lacks.
    Record at(int level) const
    {
        return level > 0 && level <= maxLevel() ? _levels[static_cast<std::size_t>(level - 1)]
                                                : Record();
    }
    int maxLevel() const { return static_cast<int>(_levels.size()); }

protected:
    virtual Record read(const Row& row) const = 0;

private:
    void readAll(const std::vector<Row>& rows) override
    {
        _levels.clear();
        for (const Row& row : rows) {
            _levels.push_back(read(row));
        }
    }

    std::vector<Record> _levels;
};
