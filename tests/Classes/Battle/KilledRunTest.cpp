#include <sys/inotify.h>
#include <unistd.h>

#include <filesystem>
#include <map>

#include "GameLibs/GameData/Places.h"
#include "engine/Files.h"
#include "tests/Classes/Battle/FinishedRun.h"

namespace {

// The server's tables that a run changes.
constexpr const char* kTables[] = {"user_data", "user_chara", "monsters",     "weapons",
                                   "items",     "effects",    "parties",      "dungeons",
                                   "run",       "guest",      "guest_rewards"};

// All that outlives a kill.
struct Moment
{
    std::string name;
    std::map<std::string, std::string> files;
    std::map<std::string, standin::Table> tables;
};

// Notes a moment after each file that the game writes or deletes, also within a frame, and after
// each request that changes the server's record.
class Chronicle
{
public:
    explicit Chronicle(FinishedRun& game) : _game(game)
    {
        for (const auto& file : std::filesystem::directory_iterator(_folder)) {
            readFile(file.path().filename());
        }
        inotify_add_watch(_watch, _folder.c_str(), IN_MOVED_TO | IN_DELETE);
    }
    ~Chronicle() { close(_watch); }

    // After each frame.
    void note()
    {
        const std::vector<std::string> asked = _game.takeAsked();
        if (!asked.empty()) _lastAsked = asked.back();
        // The server may run a script between two tables: a reading counts when the next agrees.
        for (auto tables = readTables(); tables != _now.tables; tables = readTables()) {
            _now.tables = tables;
        }
        keep(_lastAsked);

        alignas(inotify_event) char events[16384];
        const ssize_t length = read(_watch, events, sizeof events);
        for (ssize_t at = 0; at < length;) {
            const auto* const event = reinterpret_cast<const inotify_event*>(events + at);
            at += static_cast<ssize_t>(sizeof *event + event->len);
            const bool isDeleted = event->mask & IN_DELETE;
            if (isDeleted)
                _now.files.erase(event->name);
            else
                readFile(event->name);
            keep((isDeleted ? "deleting " : "writing ") + std::string(event->name));
        }
    }

    void killAt(const Moment& moment) const
    {
        _game.kill();
        for (const auto& file : std::filesystem::directory_iterator(_folder)) {
            if (file.path().extension() == ".dat") std::filesystem::remove(file);
        }
        for (const auto& [name, content] : moment.files) {
            engine::files::write(_folder + name, content);
        }
        for (const auto& [name, rows] : moment.tables) {
            _game.record.change(name, [&](standin::Table& table) { table = rows; });
        }
    }

    std::vector<Moment> moments;

private:
    std::map<std::string, standin::Table> readTables() const
    {
        std::map<std::string, standin::Table> tables;
        for (const char* table : kTables) {
            tables[table] = _game.record.rows(table);
        }
        return tables;
    }
    void readFile(const std::string& name)
    {
        if (name.ends_with(".dat"))
            _now.files[name] = engine::files::read(_folder + name).value_or("");
    }
    void keep(const std::string& name)
    {
        _now.name = name;
        const bool isNew = moments.empty() || moments.back().files != _now.files ||
                           moments.back().tables != _now.tables;
        if (isNew) moments.push_back(_now);
    }

    FinishedRun& _game;
    const std::string _folder = engine::files::writableFolder();
    const int _watch = inotify_init1(IN_NONBLOCK);
    std::string _lastAsked;
    Moment _now;
};

// Plays a frame of the run as fast as a player can. Returns true on the last result screen.
bool hurry(FinishedRun& game)
{
    if (game.isIn(battle::State::BattleMain)) game.fight().debugEnemyKill();
    game.skipTalk();
    const bool isResult =
        game.place() == place::kBattleResultMonster || game.place() == place::kBattleResultTreasure;
    if (!isResult) return game.place() == place::kBattleResultBonus;
    const bool isLast = game.place() == place::kBattleResultTreasure && !game.run().firstClear;
    if (isLast) return true;
    const char* const button = game.sees("戻る") ? "戻る" : "次へ";
    game.tap(game.sees(button) ? game.find(button) : engine::Vec{160, 200});
    return false;
}

}  // namespace

TEST(KilledRunTest, AfterAKillAtAnyMomentTheRewardsComeOnce)
{
    FinishedRun game;
    game.lockFourthPlaces();
    game.record.set("user_chara", chara::kExperience,
                    game.world.number("levels/1", {0, 85}, 2) - 1);
    game.start();
    const long goldBefore = game.record.gold();
    const long stonesBefore = game.record.stones();

    Chronicle chronicle(game);
    game.setOutWithStranger(125);
    game.waitUntil([] { return GameData::getInstance().requestsOpen(); });
    BattleItem::getInstance().battleItemEffectConfirmed({game.kHourglass});
    game.waitUntil([&] {
        chronicle.note();
        return hurry(game);
    });
    const Moment whole = chronicle.moments.back();
    const long won = game.record.gold() - goldBefore;
    const long exp = game.record.number("user_chara", chara::kExperience);
    const long hourglasses = game.record.items(game.kHourglass);
    ASSERT_GT(won, 0);

    int resumed = 0;
    bool hasBegun = false;
    for (const Moment& moment : chronicle.moments) {
        SCOPED_TRACE("killed after " + moment.name);
        chronicle.killAt(moment);
        game.start();
        ASSERT_EQ(game.scene() != nullptr || game.place() == place::kBattleResultMonster,
                  moment.files.contains("11.dat"));
        if (moment.files.contains("11.dat")) {
            hasBegun = true;
            ++resumed;
            game.waitUntil([&] { return hurry(game); });
            game.settle();
            EXPECT_EQ(game.record.items(game.kHourglass), hourglasses);
        }

        game.expectServersBooks();
        EXPECT_EQ(game.record.gold(), goldBefore + (hasBegun ? won : 0));
        EXPECT_EQ(game.record.stones(), stonesBefore + (hasBegun ? 1 : 0));
        EXPECT_EQ(game.record.number("guest_rewards", game.kStranger), hasBegun ? won / 2 : 0);
        EXPECT_EQ(game.record.number("parties", {0, 4}, standin::partySlot::kMain),
                  hasBegun ? 0 : -1);
        if (!hasBegun) continue;
        EXPECT_EQ(game.record.number("user_chara", chara::kExperience), exp);
        EXPECT_EQ(game.record.rows("monsters"), whole.tables.at("monsters"));
    }
    EXPECT_GE(resumed, 10);
}

TEST(KilledRunTest, ARunWithoutAStageIsDropped)
{
    FinishedRun game;
    game.start();
    game.enter(2);
    game.kill();
    game.saveFile("13.dat", "24,0,1_&");
    game.start();
    EXPECT_EQ(game.place(), place::kHome);
    EXPECT_FALSE(game.savedFile("11.dat"));
}

TEST(KilledRunTest, TheGuestAndTheLootOfWonStagesComeBack)
{
    FinishedRun game;
    game.start();
    game.enterWithStranger(2);
    const StageResultData first = game.run().stageResults[0];
    const std::string code = game.run().entryCode;
    game.skipTo(2);
    game.kill();
    // As if the second stage's loot had been saved, but not its victory.
    game.saveFile("21.dat", std::string("\x7f\0\0\0", 4));
    game.saveFile("22.dat", "9,9,9");
    game.start();

    const RunProgress progress = RunFiles::resume().value();
    const auto& boxes = progress.treasureCounts;
    EXPECT_EQ(progress.stageNo, 1);
    EXPECT_EQ(progress.expTotal, first.exp);
    EXPECT_EQ(boxes[0] + boxes[1] + boxes[2], std::ssize(first.treasures));
    EXPECT_EQ(game.run().entryCode, code);
    EXPECT_EQ(game.savedFile("16.dat"), "201,6,0,0,0,0,0,20000186,くろねこ男爵,3,0");
}

// The start loads all members of a small union, and some of a large one.
TEST(KilledRunTest, OnlyAStrangerIsAskedIntoTheUnion)
{
    struct Case
    {
        const char* name;
        bool isMember;
        bool hasLargeUnion;
    };
    FinishedRun game;
    game.record.clear("applicants");
    // Strangers of about this level come at the start.
    game.record.set("user_chara", chara::kLevel, 6);
    const standin::Table all = game.record.rows("allies");
    for (const auto& [name, isMember, hasLargeUnion] :
         {Case{"stranger", false, false}, {"member", true, false}, {"large union", false, true}}) {
        SCOPED_TRACE(name);
        game.record.change("allies", [&](standin::Table& allies) {
            allies = hasLargeUnion ? all : standin::Table{all[0]};
            if (isMember) allies[0][0] = std::to_string(game.kStranger);
        });
        game.start();
        game.enterWithStranger(2);
        game.kill();
        game.start();
        EXPECT_EQ(game.run().guestData.friendFlag, isMember || hasLargeUnion);
        EXPECT_EQ(game.run().guestData.level, isMember ? 0 : 6);
    }
}

TEST(KilledRunTest, AClearedAreasTitleComesThoughTheClearWasCounted)
{
    constexpr unsigned kLastOfArea = 223;
    constexpr unsigned kTitle = 1006;
    FinishedRun game;
    game.record.set("dungeons", {standin::kKey, kLastOfArea}, standin::ownDungeon::kState, 1);
    game.record.remove("titles", {standin::kKey, kTitle});
    game.start();
    game.enter(kLastOfArea);
    game.winRun();
    game.waitUntil([&] { return game.asked(game.kClear) == 1; });
    game.start();
    game.reach(place::kBattleResultMonster);
    EXPECT_TRUE(game.record.has("titles", {standin::kKey, kTitle}));

    game.record.remove("titles", {standin::kKey, kTitle});  // as if it had never got there
    for (const int status : {500, 200}) {
        game.server.spoil("/user_title/insert.php", {.status = status});
        game.start();
        game.enter(kLastOfArea);
        game.winRun();
        game.passExperience();
        game.passTreasures();
        EXPECT_EQ(game.record.has("titles", {standin::kKey, kTitle}), status == 200);
    }
}
