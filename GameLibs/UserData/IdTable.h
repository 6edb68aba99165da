#pragma once

#include <cstddef>
#include <set>
#include <utility>

#include "GameLibs/UserData/UserTable.h"

// Things that the player either has or hasn't, such as titles: a set of ids.
class IdTable : public UserTable
{
public:
    // `piece` is the index of the id within a record.
    IdTable(UserData& user, Request request, std::size_t piece = 0)
        : UserTable(user, std::move(request)), _piece(piece)
    {
    }

    const std::set<unsigned>& records() const { return _ids; }

protected:
    void read(const Reply& reply) override
    {
        _ids.clear();
        for (const Row& record : reply.listed()) {
            _ids.insert(record.id(_piece));
        }
    }

    std::set<unsigned> _ids;

private:
    const std::size_t _piece;
};
