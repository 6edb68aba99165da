#include "app/Taps.h"

#include "tests/engine/Stage.h"

#include "app/Tree.h"
#include "engine/TextBox.h"

using namespace engine;

namespace {

// Records the frame and the place of each touch.
class Board : public Layer
{
public:
    Board() { receiveTouches(0, true); }

    bool touchBegan(const Touch& touch) override { return note("down", touch); }
    void touchMoved(const Touch& touch) override { note("move", touch); }
    void touchEnded(const Touch& touch) override { note("up", touch); }

    std::string notes;

private:
    bool note(const std::string& event, const Touch& touch)
    {
        notes += std::to_string(director().steps()) + event +
                 std::to_string(int(touch.position.x)) + "," +
                 std::to_string(int(touch.position.y)) + " ";
        return true;
    }
};

class Sign : public Node
{
public:
    explicit Sign(std::string text) : _text(std::move(text)) { setSize(20, 10); }
    std::string caption() const override { return _text; }

private:
    std::string _text;
};

class Game : public Application
{
public:
    bool launched() override { return true; }
    void toBackground() override { log += "out "; }
    void toForeground() override { log += "in "; }

    std::string log;
};

class TapsTest : public Stage
{
protected:
    void play(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            taps.play(game);
            director().step();
        }
    }

    Board* board = scene->add(make<Board>());
    Game game;
    app::Taps taps;
};

}  // namespace

TEST_F(TapsTest, PlaysFingersAndWaitsForTexts)
{
    ASSERT_EQ(taps.read("# a drag, then whatever comes\n"
                        "2 down 10 20\n"
                        "3 move 11 21\n"
                        "3 up 12 22\n"
                        "\n"
                        "wait 準備\\n完了\n"
                        "2 tap 5 6\n"
                        "tap 出発\n"
                        "1 pause\n"
                        "1 resume\n"),
              "");
    const auto started = director().steps();
    play(10);
    EXPECT_FALSE(taps.isDone());
    Node* const ready = scene->add(make<Sign>("準備\n完了"));
    ready->setVisible(false);
    play(5);
    ready->setVisible(true);
    play(5);
    scene->add(make<Sign>("出発"))->setPosition(100, 200);
    play(4);
    EXPECT_TRUE(taps.isDone());
    EXPECT_EQ(started, 1u);
    EXPECT_EQ(board->notes,
              "3down10,20 4move11,21 4up12,22 18down5,6 19up5,6 22down110,205 23up110,205 ");
    EXPECT_EQ(game.log, "out in ");
}

TEST_F(TapsTest, HoldsAndDrags)
{
    ASSERT_EQ(taps.read("0 hold 5 6 20\n0 drag 10 10 10 40 3\n"), "");
    play(30);
    EXPECT_TRUE(taps.isDone());
    EXPECT_EQ(board->notes,
              "1down5,6 21up5,6 21down10,10 22move10,20 23move10,30 24move10,40 29up10,40 ");
}

TEST_F(TapsTest, TypesDeletesAndTakesAShotMidway)
{
    TextBox* const box = scene->add(make<TextBox>(Size{100, 20}, make<Node>(), ""));
    box->setPosition(160, 240);
    std::string shots;
    app::Taps typing(nullptr, [&](const std::string& file) {
        shots += file + " " + box->text();
        return true;
    });
    ASSERT_EQ(typing.read("0 tap 170 245\n2 type 魔王石\n3 shot a.png\n4 delete\n5 return\n"
                          "6 type x"),
              "");
    taps = typing;
    play(8);
    EXPECT_EQ(shots, "a.png 魔王石");
    EXPECT_EQ(box->text(), "魔王");
}

TEST_F(TapsTest, GivesUpOnATextThatNeverComes)
{
    taps.read("tap nowhere\n");
    scene->add(make<Sign>("nowhere"))->setPosition(-500, 0);
    play(app::Taps::kLongestWait);
    EXPECT_FALSE(taps.isStuck());
    play(1);
    EXPECT_TRUE(taps.isStuck());
    EXPECT_EQ(taps.next(), "line 1: tap nowhere");
}

TEST_F(TapsTest, NamesTheFaultyLine)
{
    for (const char* line : {"tap", "5 tap 3", "5 tap 3 4 5", "5 jump", "-1 back", "type x", "go 5",
                             "1 drag 1 2 3 4"}) {
        EXPECT_EQ(app::Taps().read("1 back\n" + std::string(line)), std::string("line 2: ") + line);
    }
}

TEST_F(TapsTest, TheTreeListsWhatIsntHidden)
{
    Node* const panel = board->add(make<ColorLayer>(kBlack, 200, Size{100, 50}), 0, 7);
    panel->setPosition(10, 20);
    panel->add(make<Sign>("一行目\n二行目"))->setPosition(5, 5);
    panel->add(make<Sign>("hidden"))->setVisible(false);
    EXPECT_EQ(app::describeTree(*scene),
              "Layer tag - at 0,0 size 320x480 opacity 255\n"
              "  Board tag - at 0,0 size 320x480 opacity 255\n"
              "    ColorLayer tag 7 at 10,20 size 100x50 opacity 200\n"
              "      Sign tag - at 15,25 size 20x10 opacity 255 \"一行目\\n二行目\"\n");
}
