#include <algorithm>

#include "Classes/Launch.h"
#include "Classes/Startup/TitleScene.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/Read.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

constexpr Vec kGround{5, 100};       // where nothing but the title's ground lies
constexpr Vec kNoPlace{160, 70};     // where a question's No will be
constexpr int kEntranceSteps = 150;  // until every part has appeared
constexpr int kCurtainSteps = 12;    // until the menu has opened or closed

class TitleTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        files::setResourceFolders({paths::kResources});
        display().setFrameSize({640, 960});
        fitDisplay();
        files::setWritableFolder(folder);
        setServerHost(server.address());
    }
    void TearDown() override
    {
        HttpConnection::getInstance().forgetFailed();
        forgetGame();
        files::setSearchPaths({});
        Stage::TearDown();
    }

    void open()
    {
        scene->removeAll();
        title = scene->add(TitleScene::create());
        next = Next::Stay;
    }
    // Steps the title until it returns another page.
    void run(int count)
    {
        for (int i = 0; i < count && next == Next::Stay; ++i) {
            steps(1);
            next = title->proc();
        }
    }
    void press(Vec place)
    {
        tap(place);
        run(1);
    }
    void press(const std::string& caption) { press(placeOf(caption)); }

    const Node* find(const std::string& caption) const { return ::find(*scene, caption); }
    Vec placeOf(const std::string& caption) const
    {
        const Node* const node = find(caption);
        EXPECT_TRUE(node) << caption;
        return node ? node->toWindow({node->size().width / 2, node->size().height / 2}) : Vec();
    }

    const TempFolder folder;
    standin::Server server;
    TitleScene* title = nullptr;
    Next next = Next::Stay;
};

}  // namespace

TEST_F(TitleTest, ATouchBringsAllAtOnceAndTheNextOneStarts)
{
    const char* parts[] = {"t_Fernandes.png", "t_Logo.png", "t_SubLogo.png", "t_Tarnwick.png"};
    const auto look = [&] {
        std::string look;
        for (const char* name : parts) {
            const Node* const part = find(name);
            if (!part) continue;
            const Vec place = part->toWindow({0, 0});
            look += std::string(name) + " " + std::to_string(place.x) + " " +
                    std::to_string(place.y) + " " + std::to_string(part->size().width) + " " +
                    std::to_string(part->opacity()) + "\n";
        }
        return look;
    };
    open();
    run(kEntranceSteps);
    const std::string whole = look();
    EXPECT_EQ(std::ranges::count(whole, '\n'), 4);

    open();
    run(5);
    press(kGround);  // still dark
    run(15);
    EXPECT_FALSE(find("t_TouchStart.png"));
    EXPECT_NE(look(), whole);
    press(kGround);
    EXPECT_TRUE(find("t_TouchStart.png"));
    EXPECT_EQ(look(), whole);
    EXPECT_EQ(next, Next::Stay);
    press(kGround);
    EXPECT_EQ(next, Next::Game);
}

TEST_F(TitleTest, TheMenuOffersWhatIsPossible)
{
    const struct
    {
        const char* button;
        Next next;
        bool transferLocked = false;
    } cases[] = {
        {"データ修復", Next::Game},
        {"transferButtonBase.png", Next::Transfer},
        {"transferButtonSelect.png", Next::Stay, true},
    };
    constexpr const char* kFetched[] = {"update.txt", "image/gacha/banner.png"};
    for (const auto& [button, expected, locked] : cases) {
        UserData::getInstance().settings.transferLocked = locked;
        files::makeFolder(folder + "image/gacha");
        for (const char* const file : kFetched) {
            CPPMyStd::writeFile(file, "saved");
        }
        open();
        run(kEntranceSteps);
        press("メニュー");
        press("データ修復");  // behind the curtain
        run(kCurtainSteps);
        press(kGround);
        EXPECT_EQ(next, Next::Stay) << button;
        press(button);
        EXPECT_EQ(next, expected) << button;
        for (const char* const file : kFetched) {
            EXPECT_EQ(CPPMyStd::getFileSize(file) > 0, expected != Next::Game) << button << file;
        }
    }

    press("メニュー");
    run(kCurtainSteps);
    EXPECT_FALSE(find("データ修復"));
    press(kGround);
    EXPECT_EQ(next, Next::Game);
}

TEST_F(TitleTest, AnInquiryNeverHoldsThePlayer)
{
    DefineData::getInstance().httpConnect();
    const auto waitUntil = [this](auto condition) {
        return stepUntil([&] {
            run(1);
            return condition();
        });
    };
    open();
    ASSERT_TRUE(waitUntil([] { return DefineData::getInstance().checkRequestData(); }));
    run(kEntranceSteps);
    press("メニュー");
    run(kCurtainSteps);
    const auto isWaiting = [this] { return find("connectFernandes.png") != nullptr; };
    const auto ask = [&](standin::Trouble trouble) {
        trouble.delay = std::chrono::milliseconds(100);  // the player is faster
        server.spoil("/inquiry/regist.php", trouble);
        press("お問い合わせ");
        EXPECT_TRUE(isWaiting());
        press("データ修復");
        EXPECT_EQ(next, Next::Stay);
    };

    bool opensPage = false;
    listenToLog([&](const std::string& line) {
        opensPage |= line.find("app/inquiry/index.php") != line.npos;
    });
    ask({});
    EXPECT_TRUE(waitUntil([&] { return !isWaiting(); }));
    listenToLog({});
    EXPECT_TRUE(opensPage);

    ask({.refusal = {"PARAM_ERROR", {"no"}}});
    EXPECT_TRUE(waitUntil([&] { return !isWaiting(); }));

    // Without a reply the menu can be closed all the same.
    ask({.cut = true});
    press("メニュー");
    EXPECT_FALSE(isWaiting());
    run(kCurtainSteps);
    press(kGround);
    EXPECT_EQ(next, Next::Game);
}

TEST_F(TitleTest, AsksWhetherABrokenOffAdventureGoesOn)
{
    for (const bool goesOn : {true, false}) {
        for (const char* file : {"11.dat", "18.dat", "38.dat"}) {
            CPPMyStd::writeFile(file, "run");
        }
        open();
        run(kEntranceSteps);
        press(kNoPlace);
        EXPECT_EQ(next, Next::Stay);
        run(4);
        press(kNoPlace);  // the second half of a double tap
        press("メニュー");
        run(kCurtainSteps);
        EXPECT_FALSE(find("データ修復"));
        EXPECT_EQ(next, Next::Stay);

        // Both taps come in one long frame, and only the first counts.
        for (const char* answer : {goesOn ? "はい" : "いいえ", goesOn ? "いいえ" : "はい"}) {
            tap(placeOf(answer));
        }
        run(1);
        EXPECT_EQ(next, Next::Game);
        for (const char* file : {"11.dat", "18.dat"}) {
            EXPECT_EQ(CPPMyStd::getFileSize(file) > 0, goesOn) << file;
        }
        EXPECT_LT(CPPMyStd::getFileSize("38.dat"), 0);  // the speed-up has ended either way
    }
}
