#include "tests/Classes/TestBed.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <stdexcept>

#include "standin/server/Rows.h"

using standin::Table;

namespace {

auto rowsWith(const ServerTables::Where& where)
{
    return [&where](const standin::Row& row) {
        return standin::text(row, where.column) == where.value.text;
    };
}

// The folder lies in memory where the system offers that: the game saves a thousand small files. A
// container's 64 MB are too little for many tests at once.
std::filesystem::path makePhoneFolder()
{
    const std::filesystem::path memory = "/dev/shm";
    constexpr std::uintmax_t kEnough = 1'000'000'000;  // bytes
    const bool hasMemory =
        access(memory.c_str(), W_OK) == 0 && std::filesystem::space(memory).available > kEnough;
    std::string name =
        (hasMemory ? memory : std::filesystem::temp_directory_path()) / "velnor-test-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("Can't make " + name);
    return name;
}

}  // namespace

// --- ServerTables

ServerTables::ServerTables(standin::Server& server, std::string prefix,
                           std::function<std::time_t()> clock)
    : _server(server), _prefix(std::move(prefix)), _clock(std::move(clock))
{
}

void ServerTables::set(const std::string& table, const Cell& key, const Cell& value)
{
    set(table, {0, key}, 1, value);
}

long ServerTables::number(const std::string& table, const Cell& key) const
{
    return number(table, {0, key}, 1);
}

std::string ServerTables::text(const std::string& table, const Cell& key) const
{
    return text(table, {0, key}, 1);
}

void ServerTables::set(const std::string& table, const Where& where, std::size_t column,
                       const Cell& value)
{
    if (!has(table, where))
        throw std::out_of_range("The table " + table + " has no row with " + where.value.text);
    change(table, [&](Table& rows) {
        for (standin::Row& row : rows) {
            if (!rowsWith(where)(row)) continue;
            if (row.size() <= column) row.resize(column + 1);
            row[column] = value.text;
        }
    });
}

long ServerTables::number(const std::string& table, const Where& where, std::size_t column) const
{
    return standin::number(text(table, where, column));
}

std::string ServerTables::text(const std::string& table, const Where& where,
                               std::size_t column) const
{
    const Table all = rows(table);
    const auto row = std::ranges::find_if(all, rowsWith(where));
    return row == all.end() ? "" : standin::text(*row, column);
}

Table ServerTables::rows(const std::string& table) const
{
    return _server.table(_prefix + table, _clock());
}

bool ServerTables::has(const std::string& table, const Where& where) const
{
    return std::ranges::any_of(rows(table), rowsWith(where));
}

void ServerTables::add(const std::string& table, const std::vector<Cell>& row)
{
    change(table, [&row](Table& rows) {
        rows.emplace_back();
        for (const Cell& cell : row) {
            rows.back().push_back(cell.text);
        }
    });
}

void ServerTables::remove(const std::string& table, const Where& where)
{
    change(table, [&where](Table& rows) { std::erase_if(rows, rowsWith(where)); });
}

void ServerTables::clear(const std::string& table)
{
    change(table, [](Table& rows) { rows.clear(); });
}

void ServerTables::change(const std::string& table, const std::function<void(Table&)>& change)
{
    Table changed = rows(table);
    change(changed);
    _server.setTable(_prefix + table, std::move(changed), _clock());
}

// --- PlayerRecord

PlayerRecord::PlayerRecord(standin::Server& server, std::function<std::time_t()> clock)
    : ServerTables(server, "player/", std::move(clock))
{
}

long PlayerRecord::gold() const
{
    return number(userData::kTable, userData::kGold);
}

long PlayerRecord::stones() const
{
    return number(userData::kTable, userData::kPaidStones) +
           number(userData::kTable, userData::kFreeStones);
}

long PlayerRecord::actionPoints() const
{
    return number(chara::kTable, chara::kActionPoints);
}

long PlayerRecord::items(unsigned id) const
{
    return number("items", {1, id}, 2);
}

// --- TestBed

TestBed::TestBed(const Start& start)
    : server({.newcomer = start.player, .seed = static_cast<std::uint32_t>(start.seed)}),
      record(server, [this] { return now(); }),
      world(server, "", [this] { return now(); }),
      phone(makePhoneFolder()),
      _start(start)
{
    // SDL would catch SIGTERM and SIGINT, which then don't end a hanging game.
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    // Two 32-bit words: this is the first launch, and the opening has been seen.
    if (start.player == "new" && !start.opening) saveFile("6.dat", {"\1\0\0\0\0\0\0\0", 8});
}

TestBed::~TestBed()
{
    std::error_code error;
    std::filesystem::remove_all(phone, error);
}

std::string TestBed::words(Place place)
{
    return std::to_string(place.scene) + " " + std::to_string(place.subScreen);
}

std::string TestBed::shotFile(const std::string& name)
{
    const char* const folder = std::getenv("VELNOR_SHOTS");
    if (!folder) return "";
    std::filesystem::create_directories(folder);
    return std::filesystem::path(folder) / (name + ".png");
}

std::time_t TestBed::now() const
{
    return standin::readDate(_start.clock);
}

int TestBed::asked(const std::string& path) const
{
    return static_cast<int>(server.requests(path).size());
}

std::string TestBed::sent(const std::string& path, const std::string& field) const
{
    const auto requests = server.requests(path);
    if (requests.empty()) throw std::out_of_range("The game hasn't asked for " + path);
    return standin::Form(requests.back().body).field(field);
}

std::vector<std::string> TestBed::takeAsked()
{
    const auto requests = server.requests();
    std::vector<std::string> paths;
    for (; _taken < requests.size(); ++_taken) {
        if (requests[_taken].path.ends_with(".php")) paths.push_back(requests[_taken].path);
    }
    return paths;
}

std::optional<std::string> TestBed::savedFile(const std::string& name) const
{
    return standin::readFile(phone / name);
}

void TestBed::saveFile(const std::string& name, const std::string& content) const
{
    std::filesystem::create_directories((phone / name).parent_path());
    std::filesystem::remove(phone / name);  // the file may be a link into the built resources
    std::ofstream(phone / name, std::ios::binary) << content;
}
