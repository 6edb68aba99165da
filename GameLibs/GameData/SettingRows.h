#pragma once

#include <cstddef>
#include <vector>

#include "GameLibs/Core/Reply.h"

// The server's text for one setting, cut into rows and columns. A row that wasn't sent reads
// as an empty one. The first column of a row is a remark.
class SettingRows
{
public:
    // Each piece from `first` on is a row.
    explicit SettingRows(const Row& pieces, std::size_t first = 0)
    {
        for (std::size_t i = first; i < pieces.size(); ++i) {
            _rows.push_back(pieces.list(i, "@"));
        }
    }

    std::size_t size() const { return _rows.size(); }
    const Row& operator[](std::size_t row) const
    {
        static const Row none;
        return row < size() ? _rows[row] : none;
    }
    auto begin() const { return _rows.begin(); }
    auto end() const { return _rows.end(); }

private:
    std::vector<Row> _rows;
};
