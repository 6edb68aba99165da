#include "tests/fuzz/LoadedGame.h"

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <iterator>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/RunCode.h"
#include "GameLibs/UserData/Rules/TouchActions.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Gauge.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "standin/server/Server.h"
#include "tests/Classes/Battle/Rules/Arena.h"
#include "tests/GameLibs/Above.h"
#include "tests/GameLibs/ForgetGame.h"

namespace http = engine::http;

namespace {

constexpr std::time_t kNow = 1'438'430'400;  // 2015-08-01 12:00:00
constexpr int kPlayer = 10'000'001;
constexpr int kStepsPerStage = 300;

constexpr const char* kNonsense[] = {"",
                                     "0",
                                     "1",
                                     "-1",
                                     "x",
                                     "99999",
                                     "1000000000",
                                     "2147483647",
                                     "-2147483648",
                                     "4294967295",
                                     "99999999999999999999",
                                     "0.0000001",
                                     "-1e38",
                                     "1e300",
                                     "nan",
                                     ",",
                                     "@",
                                     "_",
                                     ":",
                                     "\t"};

// For the game's files, as long as the program runs.
struct Folder
{
    Folder() : path((std::filesystem::temp_directory_path() / "fuzz-XXXXXX").string())
    {
        mkdtemp(path.data());
    }
    ~Folder() { std::filesystem::remove_all(path); }

    std::string path;
};

std::deque<http::Request> asked;

const std::string& soundReply(const http::Request& request)
{
    static standin::Server server;
    static std::map<std::string, std::string> replies;
    const std::string path =
        request.url.substr(request.url.find('/', std::string("http://").size()));
    const auto known = replies.find(path + request.body);
    if (known != replies.end()) return known->second;
    std::string reply = server.ask(path, request.body, kNow).value_or("");
    return replies[path + request.body] = std::move(reply);
}

// Replies until the check is true. Returns false when the game would show an error.
template <class Check>
bool load(Changes& changes, Check check)
{
    while (!check()) {
        if (asked.empty()) return false;
        const http::Request request = std::move(asked.front());
        asked.pop_front();
        http::Reply reply{request.tag, 404, ""};  // there are no pictures
        if (request.method == http::Request::Method::Post)
            reply = {request.tag, 200, changes.applyTo(soundReply(request))};
        request.onReply(reply);
    }
    return true;
}

using Cells = std::vector<std::string_view>;

std::string joined(const Cells& cells, std::string_view separator)
{
    std::string text;
    for (const std::string_view& cell : cells) {
        text.append(&cell == &cells.front() ? "" : separator).append(cell);
    }
    return text;
}

// Puts a value into one column of a table, in all rows.
std::string withColumn(std::string_view table, std::size_t column, const char* value)
{
    const bool isMaster = table.find('\t') != table.npos;
    const char* const rowEnd = isMaster ? "\n" : ",";
    const char* const columnEnd = isMaster ? "\t" : "@";
    std::vector<std::string> rows;
    for (const std::string_view row : CPPMyStd::split(table, rowEnd)) {
        Cells cells = CPPMyStd::split(row, columnEnd);
        if (column < cells.size()) cells[column] = value;
        rows.push_back(joined(cells, columnEnd));
    }
    return joined({rows.begin(), rows.end()}, rowEnd);
}

}  // namespace

// Takes the place of the network.
void http::send(Request request)
{
    asked.push_back(std::move(request));
}

Changes::Changes(const std::uint8_t* bytes, std::size_t size)
{
    for (std::size_t i = 0; i + 4 <= size; i += 4) {
        _changes.push_back(
            {bytes[i], bytes[i + 1], bytes[i + 2], kNonsense[bytes[i + 3] % std::size(kNonsense)]});
    }
}

std::string Changes::applyTo(const std::string& reply)
{
    const int number = _replies++;
    const std::size_t code = reply.find(',') + 1;
    std::string text = reply.substr(code);
    for (const Change& change : _changes) {
        if (change.reply != number) continue;
        constexpr const char* kTableEnd = "\n-\n";
        Cells tables = CPPMyStd::split(text, kTableEnd);
        std::string_view& table = tables[change.table % tables.size()];
        const std::string changed = withColumn(table, change.column, change.value);
        table = changed;
        text = joined(tables, kTableEnd);
    }
    return reply.substr(0, code) + text;
}

void beginFuzzing()
{
    engine::setVerbose(false);
    static const Folder folder;
    engine::files::setWritableFolder(folder.path);
    engine::gameClock().replayFrom(kNow);
    HttpConnection::getInstance().setPlayer("phone", kPlayer);
    Changes none;
    DefineData::getInstance().httpConnect();
    load(none, [] { return DefineData::getInstance().checkRequestData(); });
}

bool loadGame(Changes& changes)
{
    forgetGame();
    HttpConnection::getInstance().forgetFailed();
    asked.clear();
    above = {.situation = {.phase = Situation::Playing}, .shown = {}};

    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    GameData& game = GameData::getInstance();
    master.create();
    if (!load(changes, [&] { return master.checkComplete(1) == 1; })) return false;
    master.masterSelectLoadBroadcast({&master.actions});
    if (!load(changes, [&] { return master.checkMasterSelectLoadBroadcast(); })) return false;
    master.masterSelectLoadStart({&master.evolutions, &master.shop, &master.soulShop});
    if (!load(changes, [&] { return master.isEndMasterSelectLoad(); })) return false;
    user.init();
    if (!load(changes, [&] { return user.checkSelectDataLoad(); })) return false;
    user.selectDataLoad({&user.pictureBook, &user.gachaRelease});
    if (!load(changes, [&] { return user.checkSelectDataLoad(); })) return false;
    game.httpConnect();
    return load(changes, [&] { return game.checkRequestData(100) == 100; });
}

int draw(int lowest, int highest)
{
    return std::max(lowest, highest);
}

void chooseRun(UserData& user, Changes& changes)
{
    const std::string reply = changes.applyTo(
        "1,360:180,1,1_0_120:60_100001:2@100004:1_1:2:0:50,2_1_120:60_100121:1_2:3:1:1,"
        "3_0_120:60_100131:5_1:2:0:50@2:4:101:1@3:5:12:10");
    UserAdventureData& run = user.adventure.adventureData;
    readRunCode(reply.substr(reply.find(',') + 1), run);
    run.selectDungeonId = 10121;
    run.selectAreaId = user.master.dungeons.find(run.selectDungeonId).area;
    run.useSubParty = true;
    run.guestData = {.leader = {.monsterId = 3, .level = 1}};
    user.adventure.setEntryData(9, true);
    setTouchAction(user, GameData::getInstance().settings, draw);
}

void fightOn(battle::Fight& fight)
{
    const auto enemies = Gauge::create("", 0, 1);
    battle::BlindScreen screen;
    for (int stage = 0; stage < std::ssize(fight.field().lineup.stages); ++stage) {
        fight.beginStage(stage);
        fight.start();
        for (int step = 0; step < kStepsPerStage && isFighting(fight.state()); ++step) {
            if (step % 50 == 0) fight.press(step / 50 % battle::kMembers);
            if (step % 50 == 40) fight.release();
            if (step % 7 == 0) fight.tap();
            if (step == 200) fight.senderMemberChangeStart();
            screen.step(fight);
            enemies->follow(fight.condition().enemyHp, fight.condition().enemyHpMax, 20);
        }
        if (isFighting(fight.state())) fight.debugEnemyKill();
        fight.endStage();
    }
}
