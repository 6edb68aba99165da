#pragma once

#include <map>
#include <source_location>
#include <string>
#include <vector>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/UserData/UserTable.h"

// Things that the player owns one by one, each under a unique id that the server has given it. A
// new table names the folder of its scripts, and reads and writes a record, a line for each piece.
template <class Record>
class OwnedTable : public UserTable
{
public:
    OwnedTable(UserData& user, const std::string& folder, const std::string& tag,
               std::source_location place = std::source_location::current())
        : UserTable(user, {.path = folder + "select.php", .tag = tag + "Select", .caller = place}),
          _folder(folder),
          _tag(tag),
          _insertion(folder + "insert.php", tag + "Insert")
    {
    }

    // An empty record for one that the player doesn't own.
    const Record& find(unsigned uniqueId) const { return valueAt(_records, uniqueId); }
    const std::map<unsigned, Record>& records() const { return _records; }

    // Asks the server to add records. Poll the check once a frame: true when they are in the table
    // with their unique ids.
    void add(const std::vector<Record>& records)
    {
        std::vector<std::string> values;
        for (const Record& record : records) {
            values.push_back(writeRecord(record));
        }
        _insertion.ask(numbered("param", values));
    }
    bool checkAdd()
    {
        return _insertion.check([this](const Reply&) { select(); }) && checkSelect();
    }

    // Removes the records, up to the first that the player doesn't own. Set `tellServer` unless the
    // server has removed them itself.
    void erase(const std::vector<unsigned>& uniqueIds, bool tellServer = false)
    {
        std::vector<unsigned> erased;
        for (const unsigned id : uniqueIds) {
            if (_records.erase(id) == 0) break;
            erased.push_back(id);
        }
        if (!tellServer || erased.empty()) return;
        tell("delete", "Delete" + std::to_string(erased.front()), "&ids=" + CPPMyStd::join(erased));
    }

protected:
    virtual Record readRecord(const Row& row) const = 0;
    // Formats a new record for the server.
    virtual std::string writeRecord(const Record& record) const = 0;

    void read(const Reply& reply) override
    {
        _records.clear();
        for (const Row& row : reply.listed()) {
            _records.emplace(row.id(1), readRecord(row));
        }
    }

    // Null for one that the player doesn't own.
    Record* change(unsigned uniqueId)
    {
        const auto found = _records.find(uniqueId);
        return found == _records.end() ? nullptr : &found->second;
    }

    // Sends the server a change already made here, without awaiting the reply. On a retry only the
    // latest request under the same tag is sent again.
    void tell(const std::string& script, const std::string& tag, const std::string& fields) const
    {
        HttpConnection::getInstance().connect({.path = _folder + script + ".php",
                                               .tag = _tag + tag,
                                               .fields = fields,
                                               .awaited = false});
    }

    std::map<unsigned, Record> _records;

private:
    const std::string _folder;
    const std::string _tag;
    Exchange _insertion;
};
