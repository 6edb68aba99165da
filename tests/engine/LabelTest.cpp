#include "engine/Label.h"

#include "tests/engine/Screen.h"

using namespace engine;

namespace {

constexpr char kFont[] = "FOT-PopJoyStd-B.ttf";

class LabelTest : public Screen
{
protected:
    LabelTest() { files::setResourceFolders({paths::kResources}); }
};

// A text's lines with "|" between them, where `characters` Japanese ones fit into a line.
std::string lines(const std::string& text, int characters)
{
    const auto typeset =
        Typeset::find({text, kFont, 10, Align::Left, static_cast<float>(characters) * 10 + 1});
    std::string all;
    for (const std::string& line : typeset->lines()) {
        all += (all.empty() ? "" : "|") + line;
    }
    return all;
}

}  // namespace

TEST_F(LabelTest, BreaksLinesWhereJapaneseMay)
{
    const std::tuple<std::string, int, std::string> cases[] = {
        {"冒険に出かけよう", 4, "冒険に出|かけよう"},
        {"冒険だ\n\n出かけよう", 4, "冒険だ||出かけよ|う"},
        {"今日は、冒険。", 3, "今日|は、冒|険。"},
        {"もう一回ちょっと", 5, "もう一回|ちょっと"},
        {"剣と「盾」だ", 3, "剣と|「盾」|だ"},
        {"攻撃が５０％アップ", 5, "攻撃が|５０％アッ|プ"},
        {"冒険に\r\n出か\tけよう\r", 6, "冒険に|出か けよう"},
        {"Good luck 冒険者", 6, "Good luck|冒険者"},
        {"Unbreakable", 4, "Unbrea|kable"},
        {"。。。。。", 2, "。。|。。|。"},
        {"", 3, ""},
    };
    for (const auto& [text, width, expected] : cases) {
        EXPECT_EQ(lines(text, width), expected) << text;
    }
}

TEST_F(LabelTest, KnowsItsSizeAtOnceAndInEveryWindowAlike)
{
    const Label line("冒険", kFont, 10);
    EXPECT_NEAR(line.size().width, 20, 1);
    EXPECT_FLOAT_EQ(line.size().height, 12);
    EXPECT_FLOAT_EQ(Label("冒険\n者", kFont, 10).size().height, 24);
    EXPECT_EQ(Label("冒険", kFont, 10, Align::Center, {100, 50}).size(), (Size{100, 50}));
    display().setFrameSize({333, 777});
    EXPECT_EQ(Label("冒険", kFont, 10).size(), line.size());
}

TEST_F(LabelTest, EqualTextsShareOnePictureAsLongAsOneIsShown)
{
    const auto picture = [](const char* text, Align align) {
        return Typeset::find({text, kFont, 10, align, 0});
    };
    auto* first = scene->add(make<Label>("冒険", kFont, 10));
    auto* second = scene->add(make<Label>("冒険", kFont, 10, Align::Right));
    const Weak<Typeset> shared = picture("冒険", Align::Left);
    first->setText("者");
    EXPECT_TRUE(shared);
    look();
    EXPECT_EQ(canvas->costs().drawCalls, 1);
    second->removeFromParent();
    EXPECT_FALSE(shared);
}

TEST_F(LabelTest, StaysSharpBetweenThePixels)
{
    Label* label = scene->add(make<Label>("冒険", kFont, 20));
    const auto look = [&](Vec position) {
        label->setPosition(position);
        this->look();
        const auto* texels = static_cast<const std::uint32_t*>(frame->pixels);
        return std::vector(texels, texels + kPixels * kPixels);
    };
    const auto whole = look({50, 50});
    EXPECT_EQ(look({50.1f, 49.9f}), whole);
    EXPECT_NE(look({51, 50}), whole);
}

TEST_F(LabelTest, HasATexelForEveryPixelOfTheFrame)
{
    const auto typeset = Typeset::find({"冒険", kFont, 20, Align::Left, 0});
    EXPECT_EQ(typeset->picture()->texelsPerPoint(), 2);
    display().setFrameSize({500, 700});
    EXPECT_EQ(typeset->picture()->texelsPerPoint(), 5);
    EXPECT_NEAR(typeset->picture()->size().width, typeset->size().width, 1);
}

TEST_F(LabelTest, AMissingFontIsReplacedByOneInUse)
{
    const Size size = Label("冒険", kFont, 10).size();
    EXPECT_EQ(Label("冒険", "Missing.ttf", 10).size(), size);
}

TEST_F(LabelTest, AFontIsFoundOnceItsFolderIsKnown)
{
    files::setResourceFolders({});
    Label("冒険", kFont, 10).size();
    files::setResourceFolders({paths::kResources});
    EXPECT_GT(Label("冒険", kFont, 10).size().width, 0);
}
