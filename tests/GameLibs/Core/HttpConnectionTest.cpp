#include "GameLibs/Core/HttpConnection.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "tests/GameLibs/ServerStage.h"

namespace {

constexpr const char* kDefines =
    "SERVER_RETURN_CODE_VERSION_UP@2,SERVER_RETURN_CODE_MAINTENANCE@3,"
    "SERVER_RETURN_CODE_APPPACK_ERROR@7,SERVER_RETURN_CODE_PARAM_ERROR@8";

// With the define table loaded, and the home screen shown.
class HttpConnectionTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines(kDefines);
        asked();
        above.situation.phase = Situation::Playing;
    }
    void TearDown() override
    {
        CPPMyStd::deleteFile("11.dat");
        engine::http::setTimeouts(30, 60);
        engine::gameClock().followRealTime();
        ServerStage::TearDown();
    }

    void ask(const std::string& tag, const std::string& fields = "")
    {
        link.connect({.path = "/" + tag, .tag = tag, .reply = Content::none(), .fields = fields});
    }
};

}  // namespace

TEST_F(HttpConnectionTest, AsksAsTheServerExpects)
{
    link.connect({.path = "/a.php", .tag = "A", .reply = Content::none(), .fields = "&x=1&y=%2C"});
    link.connect(
        {.path = "/a.php", .tag = "B", .reply = Content::none(), .ignoresCommonProcessing = true});
    link.connect({.path = "/a.php", .tag = "C", .reply = Content::none(), .asNobody = true});
    link.connectImage("/a.png", "D");
    waitForReplies();
    CPPMyStd::writeFile("11.dat", "");
    ask("E");
    CPPMyStd::writeFile("11.dat", "1234");  // an adventure is running
    ask("F");
    waitForReplies();

    const auto requests = asked();
    ASSERT_EQ(requests.size(), 6u);
    const struct
    {
        std::string body;
        std::string agent;
        std::string type;
    } expected[] = {
        {"own_id=42&os_type=2&x=1&y=%2C", "phone", ""},
        {"own_id=42&os_type=2&common_proc_ignore_flgs=1", "phone", ""},
        {"own_id=0&os_type=2", "", ""},
        {"", "", "image/png;"},
        {"own_id=42&os_type=2", "phone", ""},
        {"own_id=42&os_type=2&common_proc_ignore_flgs=1", "phone", ""},
    };
    for (std::size_t i = 0; i < requests.size(); ++i) {
        const auto header = [&](const char* name) {
            const auto found = requests[i].headers.find(name);
            return found == requests[i].headers.end() ? "" : found->second;
        };
        const std::string form = "application/x-www-form-urlencoded; charset=utf-8";
        EXPECT_EQ(requests[i].body, expected[i].body);
        EXPECT_EQ(header("User-Agent"), expected[i].agent) << i;
        EXPECT_EQ(header("Content-Type"), expected[i].type.empty() ? form : expected[i].type) << i;
    }
}

TEST_F(HttpConnectionTest, FilesRepliesUntilTheyAreDeleted)
{
    const std::string picture("\x89PNG,\0,", 7);
    setReply("/A", "1,two,,4");
    setReply("/a.png", picture);
    setReply("/C", "OK");
    EXPECT_FALSE(isFiled("A"));
    ask("A");
    link.connectImage("/a.png", "B");
    ask("C");
    waitForReplies();
    EXPECT_EQ(link.getRequestData("A")->text(3), "4");
    EXPECT_EQ(link.getRequestData("B")->number(0), 200);
    EXPECT_EQ(link.getRequestData("B")->text(1), picture);
    EXPECT_EQ(link.getRequestData("C")->code(), 1);

    link.deleteRequestData("A");
    EXPECT_FALSE(isFiled("A"));
    ask("C");
    EXPECT_FALSE(isFiled("C"));
}

TEST_F(HttpConnectionTest, WhatEditorsLeaveSpoilsNoReply)
{
    const std::pair<std::string, std::string> cases[] = {{"1,name\n", "1,name"},
                                                         {"1,a\nb\r\n\n", "1,a\nb"},
                                                         {"1,a.png\r,b.png\r", "1,a.png,b.png"},
                                                         {"OK\r\n", "1"},
                                                         {"1,rows\n-\n", "1,rows\n-\n"},
                                                         {"1,rows\n-\n\r\n", "1,rows\n-\n"},
                                                         {"\xEF\xBB\xBF"
                                                          "1,\xEF\xBB\xBF"
                                                          "5",
                                                          "1,5"}};
    for (const auto& [sent, filed] : cases) {
        setReply("/A", sent);
        setReply("/a.png", sent);
        ask("A");
        link.connectImage("/a.png", "B");
        waitForReplies();
        ASSERT_TRUE(isFiled("A")) << sent;
        EXPECT_EQ(link.getRequestData("A")->body(), filed);
        EXPECT_EQ(link.getRequestData("B")->text(1), sent);
    }
}

TEST_F(HttpConnectionTest, OneRetrySendsAgainAllThatFailed)
{
    setReply("/A", "99,why");
    setReply("/B", "", 500);
    setReply("/C", "1");
    setReply("/d.png", [](const auto&, httplib::Response& reply) {  // breaks off
        reply.set_content_provider(1, "image/png", [](auto, auto, auto&) { return false; });
    });
    ask("C");
    link.connectImage("/d.png", "D");
    ask("B");
    ask("A", "&gold=1");
    ask("A", "&gold=2");
    waitForReplies();
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::ConnectError, kNoReply, ""}}));
    asked();

    for (const char* path : {"/A", "/B", "/d.png"}) {
        setReply(path, "1");
    }
    link.setPlayer("phone 2", 42);
    link.connectRetry();
    waitForReplies();
    EXPECT_TRUE(isFiled("A") && isFiled("B") && isFiled("D"));
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 3u);  // in the order in which they first went out, not by tag
    EXPECT_EQ(requests[2].body, "own_id=42&os_type=2&gold=2");
    EXPECT_EQ(requests[2].headers.find("User-Agent")->second, "phone 2");
    EXPECT_EQ(requests[1].path, "/B");
    EXPECT_EQ(requests[0].path, "/d.png");

    link.connectRetry();
    waitForReplies();
    EXPECT_TRUE(asked().empty());
}

TEST_F(HttpConnectionTest, ForgetsWhatWasGivenUp)
{
    setReply("/A", "99");
    ask("A");
    waitForReplies();
    setReply("/A", "", 500);
    setReply("/B", "3,closed until noon");
    ask("A");
    ask("B");
    waitForReplies();
    EXPECT_EQ(above.shown.back(), (Above::Shown{Notice::Maintenance, 3, "closed until noon"}));
    asked();
    link.connectRetry();
    waitForReplies();
    EXPECT_TRUE(asked().empty());

    // A request that is still on its way belongs to the old account as well.
    setReply("/A", "99");
    ask("A");
    link.setPlayer("phone", 43);
    waitForReplies();
    EXPECT_EQ(above.shown.size(), 2u);
}

TEST_F(HttpConnectionTest, RepeatsByItselfInABattleAndAtTheStart)
{
    constexpr int kReplySteps = 4;  // in a replayed run
    engine::gameClock().replayFrom(0);
    for (const Situation& place : {Situation{.phase = Situation::Battle}, Situation{}}) {
        const int pause = place.phase == Situation::Battle ? 60 : 30;
        above.situation = place;
        setReply("/A", "", 500);
        ask("A");
        steps(kReplySteps);
        setReply("/A", "1");
        asked();
        steps(pause - 2);
        EXPECT_TRUE(asked().empty());
        steps(1 + kReplySteps);
        EXPECT_TRUE(isFiled("A"));
        EXPECT_TRUE(above.shown.empty());
    }

    // A battle that was left asks for nothing any more, except for what never waits for Retry. Its
    // changes still reach the server.
    const struct
    {
        bool isAwaited, isDispensable, isSent;
    } requests[] = {{true, false, false}, {true, true, true}, {false, false, true}};
    for (const auto& each : requests) {
        above.situation = {.phase = Situation::Battle};
        setReply("/A", "", 500);
        link.connect({.path = "/A",
                      .tag = "A",
                      .reply = Content::none(),
                      .awaited = each.isAwaited,
                      .dispensable = each.isDispensable});
        steps(kReplySteps);
        asked();
        above.situation = {.phase = Situation::Playing};
        setReply("/A", "1");
        steps(100);
        EXPECT_EQ(!asked().empty(), each.isSent);
    }
}

TEST_F(HttpConnectionTest, WhatNoScreenWaitsForIsSentWithTheFirstRequestAfterATunnel)
{
    using Paths = std::vector<std::string>;
    engine::gameClock().replayFrom(0);
    const std::string server = serverHost();
    const auto leaveATunnel = [&] {
        setServerHost("localhost:1");  // nobody listens
        link.connect({.path = "/Mark",
                      .tag = "Mark",
                      .reply = Content::none(),
                      .awaited = false,
                      .dispensable = true});
        steps(100);
        setServerHost(server);
    };
    setReply("/Mark", "1");
    leaveATunnel();
    link.connectRetry();
    steps(300);
    EXPECT_TRUE(asked().empty());
    setReply("/A", "", 500);
    ask("A");
    EXPECT_EQ(askedPaths(), Paths{"/A"}) << "the server is in trouble";
    setReply("/A", "1");
    link.connectRetry();
    steps(10);
    EXPECT_EQ(askedPaths(), (Paths{"/A", "/Mark"}));
    EXPECT_TRUE(isFiled("Mark"));

    leaveATunnel();
    engine::gameClock().replayFrom(24 * 3600);
    ask("A");
    steps(10);
    EXPECT_EQ(askedPaths(), Paths{"/A"}) << "the mark is of yesterday";
}

TEST_F(HttpConnectionTest, OnlyAServerWithErrorsIsGivenTimeAtTheStart)
{
    engine::gameClock().replayFrom(0);
    above.situation = {};
    const auto expectPauses = [this](const std::vector<int>& pauses) {
        for (const int pause : pauses) {
            int waited = 0;
            while (asked().empty() && waited < 300) {
                steps(1);
                ++waited;
            }
            EXPECT_NEAR(waited, pause, 6);
        }
    };
    setReply("/A", "", 503);
    ask("A");
    expectPauses({0, 30, 60, 120, 240, 240});
    setReply("/A", [](const auto&, httplib::Response& reply) {  // breaks off
        reply.set_content_provider(1, "text/plain", [](auto, auto, auto&) { return false; });
    });
    expectPauses({240, 30, 30});
}

TEST_F(HttpConnectionTest, APaymentThatIsRefusedAfterALostReplyIsDone)
{
    constexpr const char* kRefusal = "8,nothing left";
    const struct
    {
        const char* reply;  // to the first request
        int status;
        bool isDone;
    } cases[] = {{"", 500, true},
                 {"", 200, true},
                 {"<b>error</b>", 200, true},
                 {kRefusal, 200, false},
                 {"", engine::http::kNotSent, false}};
    const std::string server = serverHost();
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        setReply("/A", each.reply, each.status);
        if (each.status == engine::http::kNotSent) setServerHost("localhost:1");  // nobody listens
        link.connect({.path = "/A", .tag = "A", .reply = Content::none(), .pays = true});
        waitForReplies();
        setServerHost(server);
        setReply("/A", kRefusal);
        link.connectRetry();
        waitForReplies();
        EXPECT_EQ(isFiled("A"), each.isDone);
        EXPECT_TRUE(!isFiled("A") || !link.getRequestData("A")->isWhole());
        link.deleteRequestData("A");
    }
}

TEST_F(HttpConnectionTest, BrokenRepliesLeadToTheRetry)
{
    httplib::Server silent;  // accepts connections, but never replies
    const std::string server = serverHost();
    const std::string silentHost =
        "127.0.0.1:" + std::to_string(silent.bind_to_any_port("127.0.0.1"));
    setReply("/truncated", [](const auto&, httplib::Response& reply) {
        reply.set_content_provider(100, "text/plain",
                                   [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                       return sink.write("1,half", 6) && false;
                                   });
    });
    setReply("/garbled", std::string("\0\xff@,,,\x80", 7));
    setReply("/empty", "");
    setReply("/unknown", "", 404);
    const struct
    {
        std::string host;
        std::string tag;
        int code;
    } cases[] = {{server, "truncated", kNoReply},
                 {server, "garbled", 0},
                 {server, "empty", 0},
                 {silentHost, "silence", kNoReply},
                 {"127.0.0.1:1", "nowhere", kNoReply},
                 {server, "unknown", 404}};
    engine::takeMissing();
    for (const auto& each : cases) {
        above = {.situation = {.phase = Situation::Playing}, .shown = {}};
        if (each.tag == "silence") engine::http::setTimeouts(0.2, 0.2);
        setServerHost(each.host);
        ask(each.tag);
        setServerHost(server);
        ASSERT_TRUE(stepUntil([] { return !above.shown.empty(); })) << each.tag;
        EXPECT_EQ(above.shown[0], (Above::Shown{Notice::ConnectError, each.code, ""})) << each.tag;
        EXPECT_FALSE(isFiled(each.tag));
        EXPECT_EQ(!engine::takeMissing().empty(), each.tag == "unknown");

        setReply("/" + each.tag, "1");
        link.connectRetry();
        waitForReplies();
        EXPECT_TRUE(isFiled(each.tag)) << each.tag;
    }
}

TEST_F(HttpConnectionTest, TheLoaderAsksWhileTheMainThreadListens)
{
    constexpr int kQuestions = 50;
    std::atomic<int> replied = 0;
    std::atomic<bool> givenUp = false;
    std::thread loader([&] {
        Exchange exchanges[] = {{"/A", "A", Content::none()},
                                {"/B", "B", Content::none()},
                                {"/C", "C", Content::none()}};
        while (replied < kQuestions) {
            Exchange& exchange = exchanges[replied % 3];
            exchange.ask();
            // Polls without a pause, so that each reply arrives in the middle of a poll.
            while (!exchange.check()) {
                if (givenUp) return;
                define("SERVER_RETURN_CODE_SUCCESS");
            }
            ++replied;
        }
    });
    Exchange exchange("/Main", "Main", Content::none());
    EXPECT_TRUE(stepUntil([&] {
        if (exchange.check()) exchange.ask();
        return replied == kQuestions;
    }));
    givenUp = true;
    loader.join();
}

TEST_F(HttpConnectionTest, KeepsTheLinkToTheStore)
{
    EXPECT_EQ(link.updateUrl(), getStoreURL()) << "before the server has named another page";
    setReply("/A", "2,,,market://velnor");
    ask("A");
    waitForReplies();
    EXPECT_TRUE(isFiled("A"));
    setReply("/A", "2,,,market://velnor2");
    ask("A");
    waitForReplies();
    EXPECT_EQ(above.shown.size(), 1u);
    EXPECT_EQ(link.updateUrl(), "market://velnor2");
}

TEST_F(HttpConnectionTest, ReportsWhatNobodyExpected)
{
    setReply("/A", "99,a&b=c+d%");
    ask("A");
    waitForReplies();
    waitForReplies();  // for the error report
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[1].path, "/error_report/insert.php");
    const std::string& body = requests[1].body;
    EXPECT_TRUE(
        body.starts_with("own_id=42&type=1&error=99%2Ca%26b%3Dc%2Bd%25"
                         "&file=HttpConnectionTest.cpp&line="))
        << body;
    EXPECT_TRUE(body.ends_with("&os=2&common_proc_ignore_flgs=1")) << body;

    setReply("/A", "7");
    link.connectRetry();
    waitForReplies();
    EXPECT_EQ(above.shown.back(), (Above::Shown{Notice::ConnectError, 7, "既に購入済みです"}));
}
