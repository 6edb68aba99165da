#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "standin/server/Data.h"

namespace standin {

// Columns of the table "user_chara" that scripts reckon with; players/veteran.txt explains all.
namespace chara {
inline constexpr char kExperience[] = "5";
inline constexpr char kLevel[] = "6";
inline constexpr char kWorkshop[] = "7";
inline constexpr char kUnion[] = "11";
inline constexpr char kActionPoints[] = "12";
inline constexpr char kMostActionPoints[] = "13";
inline constexpr char kActionPointsSince[] = "14";
inline constexpr char kParty[] = "18";
}  // namespace chara

// Begins the name of a table that is a player's own.
inline constexpr std::string_view kPlayersTable = "player/";

// All that the server knows of one player: tables by name, in one text file. A "[name]" line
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
    // its number, its value, and what it means. Nothing when the table has no such column.
    std::string* column(const std::string& name, const std::string& number);
    // The same for a column that every player should have.
    std::string& value(const std::string& name, const std::string& number);

private:
    std::map<std::string, Table> _tables;
};

// The players of this server: known ones from their files, new ones from a template.
class Players
{
public:
    // Without a folder they last as long as this object.
    Players(std::filesystem::path folder, const Data& data, const std::string& newcomer);

    std::uint32_t nextId() const;
    bool knows(std::uint32_t id) const;
    // Makes the player when there is none of that id.
    Player& player(std::uint32_t id, std::time_t now);
    // The player who has registered last. Before anybody has, the one who will be next.
    Player& latest(std::time_t now);
    // Saves the players whose data has changed.
    void save();
    // Takes back the changes since the last save().
    void undo();

    // Allows one transfer of the player to another device, from this address and for a short time.
    void openForTransfer(std::uint32_t id, const std::string& address, std::time_t now);
    bool transfer(std::uint32_t id, const std::string& address, std::time_t now);

private:
    struct Known
    {
        Player player;
        Player before;
        std::string saved;  // in the file
    };
    std::filesystem::path file(std::uint32_t id) const;

    std::filesystem::path _folder;
    const Data& _data;
    std::string _newcomer;
    std::map<std::uint32_t, Known> _known;
    std::optional<Player> _next;  // made by latest(), and not registered yet

    struct Opened
    {
        std::uint32_t id = 0;
        std::time_t time = 0;
    };
    std::map<std::string, Opened> _openedTo;  // by address
};

}  // namespace standin
