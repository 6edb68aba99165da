#include "engine/KeyFrameNode.h"

#include <filesystem>

#include "tests/engine/Screen.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

namespace fs = std::filesystem;

// Reports its events, and runs the test's reaction to them.
class Reporter : public KeyFrameNode
{
public:
    struct Report
    {
        std::string heard;
        std::function<void()> onEnd;
        std::function<void()> onEvent;
    };
    explicit Reporter(Report& report) : _report(report) {}

private:
    void OnAnimSectionEnd() override { hear("end", _report.onEnd); }
    void OnTimeEvent(int eventId) override { hear(std::to_string(eventId), _report.onEvent); }

    void hear(const std::string& event, const std::function<void()>& react)
    {
        const std::string section = caption().substr(caption().find(' ') + 1);
        _report.heard += section + "-" + event + " ";
        if (react) react();
    }

    Report& _report;
};

class KeyFrameTest : public Screen
{
protected:
    std::string write(const std::string& text)
    {
        const std::string path = folder + std::to_string(++written) + ".sam";
        files::write(path, text);
        return path;
    }
    KeyFrameNode* play(const std::string& text, const std::string& label, bool loop)
    {
        auto* node = scene->add(make<Reporter>(report));
        node->Init(write(text));
        node->PlaySection(label, loop);
        return node;
    }
    std::string stepAndTake(int count)
    {
        steps(count);
        return std::exchange(report.heard, {});
    }

    // The colours at four places of the scene.
    std::string colors()
    {
        look();
        return at(5, 25) + " " + at(25, 25) + " " + at(5, 5) + " " + at(25, 5);
    }

    const TempFolder folder;
    int written = 0;
    Reporter::Report report;
};

}  // namespace

TEST_F(KeyFrameTest, ReportsTheEndOfEveryPass)
{
    struct Case
    {
        const char* file;
        bool loop;
        float speed;
        const char* steps;  // "|" after each
    };
    const Case cases[] = {
        {"section a 2", true, 1, "|a-end |"},
        {"section a 2", false, 1, "|a-end ||"},
        {"section a 4", true, 3, "|a-end |a-end |a-end |"},
        {"section a 1", true, 2, "a-end a-end |a-end a-end |"},
        {"section a 1", true, 0, "||"},
        {"rate 45\nsection a 3", true, 1, "|a-end ||a-end |"},
        {"rate 24\nsection a 4", true, 1, "||||a-end |||||a-end |"},
        {"section b 1", true, 1, "||"},
    };
    for (const Case& c : cases) {
        auto* node = play(c.file, "a", c.loop);
        node->setSpeedFactor(c.speed);
        std::string heard;
        while (heard.size() < std::string(c.steps).size()) {
            heard += stepAndTake(1) + "|";
        }
        EXPECT_EQ(heard, c.steps) << c.file << " at speed " << c.speed;
        node->removeFromParent();
    }
}

TEST_F(KeyFrameTest, ReportsAllEventsThatAStepPassesBeforeTheEnd)
{
    auto* node = play("section a 40\nsection b 40", "a", true);
    node->registerTimeEvent("a", 1, 5);
    node->registerTimeEvent("a", 0.35f, 3);
    node->registerTimeEvent("b", 0.1f, 9);
    node->registerTimeEvent("a", 0.35f, 4);
    node->registerTimeEvent("a", 0, 2);
    for (int pass = 0; pass < 2; ++pass) {
        EXPECT_EQ(stepAndTake(13), "a-2 ");
        EXPECT_EQ(stepAndTake(1), "a-3 a-4 ");
        EXPECT_EQ(stepAndTake(26), "a-5 a-end ");
    }
    node->setSpeedFactor(20);
    director().setAllSpeedFactor(2);
    EXPECT_EQ(stepAndTake(1), "a-2 a-3 a-4 a-5 a-end ");
}

TEST_F(KeyFrameTest, ACallBackMayStartAnotherSection)
{
    auto* node = play("section a 3\nsection b 3", "a", false);
    node->setSpeedFactor(2);
    report.onEnd = [&] { node->PlaySection("b", true); };
    EXPECT_EQ(stepAndTake(2), "a-end ");
    EXPECT_EQ(stepAndTake(1), "b-end ");  // the first section's surplus time counts

    node->registerTimeEvent("b", 0, 1);
    report.onEvent = [&] { node->PlaySection("b", false); };
    steps(1);  // must not go round for ever
}

TEST_F(KeyFrameTest, ACallBackMayPauseOnTheLastFrame)
{
    for (const bool loop : {false, true}) {
        auto* node = play("section a 2", "a", loop);
        report.onEnd = [&] { node->Pause(); };
        EXPECT_EQ(stepAndTake(5), "a-end ");
        EXPECT_TRUE(node->IsPause());
        node->Resume();
        EXPECT_EQ(node->IsPlaying(), loop);
        EXPECT_EQ(stepAndTake(1), "") << "the end again";
        node->removeFromParent();
    }
}

TEST_F(KeyFrameTest, ACallBackMayRemoveTheNode)
{
    const Weak<KeyFrameNode> node = play("section a 1", "a", true);
    node->setSpeedFactor(5);
    report.onEnd = [&] { node->removeFromParent(); };
    EXPECT_EQ(stepAndTake(1), "a-end ");
    EXPECT_FALSE(node);
}

TEST_F(KeyFrameTest, MovesFromKeyToKey)
{
    const auto file = KeyFrames::load(write(R"(
        sprite Body none at 10 0
        sprite Hand none on Body at 5 0 opacity 100   # carried along
        sprite Hat  none order -1
        section walk 20
        Body 10 at 20 0 turn 90 opacity 51, 15 hold, 20 at 0 0
        Hat  4 picture Hand order 1)"));
    struct Case
    {
        double frame;
        const char* sprites;  // picture, place and opacity, the farthest first
    };
    const Case cases[] = {
        {0, "2 at 0 0, 255; 0 at 10 0, 255; 1 at 15 0, 100; "},
        {4, "0 at 14 0, 173; 1 at 18 -3, 68; 1 at 0 0, 255; "},
        {10, "0 at 20 0, 51; 1 at 20 -5, 20; 1 at 0 0, 255; "},
        {19, "0 at 20 0, 51; 1 at 20 -5, 20; 1 at 0 0, 255; "},
        {20, "0 at 0 0, 51; 1 at 0 -5, 20; 1 at 0 0, 255; "},
    };
    for (const Case& c : cases) {
        std::string sprites;
        for (const KeyFrames::Shown& sprite : file->show(*file->section("walk"), c.frame)) {
            char text[80];
            std::snprintf(text, sizeof text, "%zu at %ld %ld, %ld; ", sprite.picture,
                          std::lround(sprite.place.x), std::lround(sprite.place.y),
                          std::lround(sprite.opacity));
            sprites += text;
        }
        EXPECT_EQ(sprites, c.sprites) << "at frame " << c.frame;
    }
}

TEST_F(KeyFrameTest, DrawsThePicturesOfItsOwnNode)
{
    files::makeFolder(folder + "stored");
    const std::pair<const char*, const char*> pictures[] = {
        {"red", "#f00"}, {"green", "#0f0"}, {"blue", "#00f"}};
    for (const auto& [name, color] : pictures) {
        const bool isDownloaded = name == std::string("blue");
        files::write(folder + (isDownloaded ? "stored/" : "") + name + ".svg",
                     std::string("<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20'>"
                                 "<rect width='20' height='20' fill='") +
                         color + "'/></svg>");
    }
    files::setResourceFolders({folder});
    files::setWritableFolder(folder + "stored");
    display().setContentScale(2);
    const std::string file = R"(
        sprite A red.svg  at 10 10
        sprite B green.svg at 50 10
        section s 9)";
    auto* upper = play(file, "s", true);
    auto* lower = play(file, "s", true);
    upper->setPosition(0, 20);
    for (KeyFrameNode* node : {upper, lower}) {
        node->setScale(0.5f);
        node->setSize(60, 20);
    }
    EXPECT_EQ(colors(), "ff0000 00ff00 ff0000 00ff00");
    lower->replaceSprite("A", "blue.svg");
    lower->replaceSprite("B", "red.svg");
    EXPECT_EQ(colors(), "ff0000 00ff00 0000ff ff0000");
    lower->replaceSprite("A", "missing.svg");
    lower->resumeSprite("B");
    lower->setFlipX(true);
    upper->setOpacity(100);
    upper->setColor({255, 0, 0});
    EXPECT_EQ(colors(), "640000 000000 00ff00 ff0000");
}

TEST_F(KeyFrameTest, ABrokenFileIsLoggedWithItsLine)
{
    const std::string head = "sprite A none\nsection s 9\n";
    const std::pair<std::string, const char*> cases[] = {
        {head + "B 0 at 1 1", "line 3: there is no sprite \"B\""},
        {head + "A 0 at 1", "line 3: something is missing at the end"},
        {head + "A 0 at 1 x", "line 3: \"x\" should be a number"},
        {head + "A 0 at nan 1", "line 3: nan should lie between -1e+06 and 1e+06"},
        {head + "A 10 turn 1", "line 3: 10 should lie between 0 and 9"},
        {head + "\nA 5, 5 turn 1", "line 4: the frames of a sprite's keys must rise"},
        {head + "A 0 tun 1", "line 3: \"tun\" is unknown here"},
        {head + "section s 9", "line 3: \"s\" stands twice"},
        {head + "sprite B none", "line 3: sprites stand before the first section"},
        {"sprite A none on A", "line 1: there is no sprite \"A\""},
        {"sprite A none\nA 0 turn 1", "line 2: keys stand in a section"},
        {"section s 0", "line 1: 0 should lie between 1 and 1e+06"},
        {"rate 30 40", "line 1: \"40\" is too much here"},
    };
    for (const auto& [text, complaint] : cases) {
        testing::internal::CaptureStderr();
        auto* node = play(text, "s", true);
        const std::string log = testing::internal::GetCapturedStderr();
        EXPECT_EQ(log, std::to_string(written) + ".sam, " + complaint + "\n");
        EXPECT_FALSE(node->HasSection("s"));
        steps(9);
    }
}

// Every hand-written animation must be sound, and its pictures must exist.
TEST_F(KeyFrameTest, TheAnimationsThatComeWithUsAreSound)
{
    files::setResourceFolders({paths::kResources});
    files::setSearchPaths({"hd"});
    int count = 0;
    testing::internal::CaptureStderr();
    for (const auto& entry : fs::directory_iterator(paths::kResources)) {
        if (entry.path().extension() != ".sam") continue;
        make<KeyFrameNode>()->Init(entry.path().string());
        ++count;
    }
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    EXPECT_GT(count, 0);
}
