#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "standin/server/Columns.h"
#include "standin/server/Data.h"

namespace standin {

// The prefix of the name of a table that is a player's own.
inline constexpr std::string_view kPlayersTable = "player/";

// The server's record of one player: tables by name, in one text file. A "[name]" line
// begins a table, whose rows follow as in the shared tables.
class Player
{
public:
    // Tables that aren't in these lines stay as they are.
    void read(const Table& lines);
    std::string text() const;

    // Empty when the player has none yet.
    Table& table(const std::string& name) { return _tables[name]; }

    // The game knows some tables as numbered columns of one record. A row here is such a column:
    // its number, its value and a description. Null when the table has no such column.
    std::string* column(const std::string& name, const std::string& number);
    // The same for a column that every player has; throws when it is missing.
    std::string& value(const std::string& name, const std::string& number);

    bool operator==(const Player&) const = default;

private:
    std::map<std::string, Table> _tables;
};

// The players of this server: known ones from their files, new ones from a template.
class Players
{
public:
    // Without a folder the players last only as long as this object. `newcomer` names the template.
    Players(std::filesystem::path folder, const Data& data, const std::string& newcomer);

    std::uint32_t nextId() const;
    bool knows(std::uint32_t id) const;
    // Makes the player when there is none of that id.
    Player& player(std::uint32_t id, std::time_t now);
    // The player who has registered last; before the first registration, the next one to register.
    Player& latest(std::time_t now);
    // Saves the players whose data has changed.
    void save();
    // Takes back the changes since the last save().
    void undo();

private:
    struct Known
    {
        Player player;
        Player before;          // at the last save(), for undo()
        bool isStored = false;  // the player's file holds `before`
    };
    std::filesystem::path file(std::uint32_t id) const;
    Player fromTemplate(const std::string& name, std::time_t now) const;

    std::filesystem::path _folder;
    const Data& _data;
    std::string _newcomer;
    std::map<std::uint32_t, Known> _known;
    std::optional<Player> _next;  // made by latest(), and not registered yet
};

}  // namespace standin
