#include "standin/server/Player.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <stdexcept>
#include <utility>

#include "standin/server/Log.h"
#include "standin/server/Rows.h"

namespace standin {

namespace fs = std::filesystem;

namespace {

// Eight digits, as many as the game lets a player type.
constexpr std::uint32_t kFirstId = 10'000'001;

// Writes atomically: a killed process leaves the old file or the new one.
bool replaceFile(const fs::path& path, const std::string& text)
{
    const fs::path beside = path.string() + ".new";
    std::ofstream file(beside, std::ios::binary);
    file << text;
    file.close();
    std::error_code error;
    if (!file.fail()) fs::rename(beside, path, error);
    return !file.fail() && !error;
}

}  // namespace

void Player::read(const Table& lines)
{
    Table* table = nullptr;
    for (const Row& line : lines) {
        const std::string& first = line[0];
        if (line.size() == 1 && first.starts_with('[') && first.ends_with(']'))
            table = &(_tables[first.substr(1, first.size() - 2)] = {});
        else if (table)
            table->push_back(line);
    }
}

std::string Player::text() const
{
    std::string text;
    for (const auto& [name, table] : _tables) {
        text += "[" + name + "]\n";
        for (const Row& row : table) {
            for (const std::string& column : row) {
                text += column + (&column == &row.back() ? '\n' : '\t');
            }
        }
    }
    return text;
}

std::string* Player::column(const std::string& name, const std::string& number)
{
    Table& columns = table(name);
    const auto found = std::find_if(columns.begin(), columns.end(), [&](const Row& row) {
        return row[0] == number && row.size() > 1;
    });
    return found == columns.end() ? nullptr : &(*found)[1];
}

std::string& Player::value(const std::string& name, const std::string& number)
{
    std::string* const value = column(name, number);
    if (!value) throw std::out_of_range("the player has no column " + number + " in " + name);
    return *value;
}

Players::Players(fs::path folder, const Data& data, const std::string& newcomer)
    : _folder(std::move(folder)), _data(data), _newcomer(newcomer)
{
    std::error_code error;
    if (!_folder.empty()) fs::create_directories(_folder, error);
}

std::uint32_t Players::nextId() const
{
    std::uint32_t last = _known.empty() ? 0 : _known.rbegin()->first;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(_folder, error)) {
        const std::string name = entry.path().stem();
        std::uint32_t id = 0;
        std::from_chars(name.data(), name.data() + name.size(), id);
        last = std::max(last, id);
    }
    return std::max(last + 1, kFirstId);
}

bool Players::knows(std::uint32_t id) const
{
    return _known.contains(id) || (!_folder.empty() && fs::exists(file(id)));
}

fs::path Players::file(std::uint32_t id) const
{
    return _folder / (std::to_string(id) + ".txt");
}

// Before its first table, a template may name another one that it is "like", and "set" numbered
// columns of that one.
Player Players::fromTemplate(const std::string& name, std::time_t now) const
{
    const Table lines = _data.table("players/" + name, now);
    if (lines.empty()) throw std::runtime_error("players/" + name + ".txt is empty or missing");
    for (const Row& line : lines) {  // no first column of a template holds a blank
        if (line[0].find(' ') != line[0].npos || (line[0] == "set" && line.size() < 4))
            throw std::runtime_error("players/" + name + ".txt: \"" + join(line, "\t") +
                                     "\" lacks a tab");
    }
    Player player;
    for (const Row& line : lines) {
        if (line[0] == "like")
            player = fromTemplate(line.at(1), now);
        else if (line[0] == "set")
            player.value(line.at(1), line.at(2)) = line.at(3);
        else
            break;
    }
    player.read(lines);
    return player;
}

Player& Players::player(std::uint32_t id, std::time_t now)
{
    const auto known = _known.find(id);
    if (known != _known.end()) return known->second.player;
    // A mistake in the template throws, and must not leave an empty player behind.
    Player fresh = _next ? *std::exchange(_next, std::nullopt) : fromTemplate(_newcomer, now);
    Known& newcomer = _known[id];
    newcomer.player = fresh;
    // A player saved before the server knew a table or column gets the newcomers' version of it.
    if (!_folder.empty()) newcomer.player.read(readTable(readFile(file(id)).value_or("")));
    for (const char* const table : kColumnTables) {
        for (const Row& column : fresh.table(table)) {
            findOrAdd(newcomer.player.table(table), 0, column);
        }
    }
    newcomer.before = newcomer.player;
    return newcomer.player;
}

Player& Players::latest(std::time_t now)
{
    if (!_known.empty()) return _known.rbegin()->second.player;
    if (!_next) _next = fromTemplate(_newcomer, now);
    return *_next;
}

void Players::save()
{
    for (auto& [id, known] : _known) {
        if (known.isStored && known.before == known.player) continue;
        known.before = known.player;
        known.isStored = _folder.empty() || replaceFile(file(id), known.player.text());
        if (!known.isStored) log("Can't write %s", file(id).c_str());
    }
}

void Players::undo()
{
    for (auto& [id, known] : _known) {
        known.player = known.before;
    }
}

}  // namespace standin
