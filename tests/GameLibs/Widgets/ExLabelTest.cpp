#include "GameLibs/Widgets/ExLabel.h"

#include "engine/Files.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

constexpr Color kRed{255, 51, 51};
constexpr Color kDark{43, 43, 43};

class ExLabelTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        files::setResourceFolders({paths::kResources});
    }

    // A text as the player sees it: where it begins, counted from the label's position, and how
    // high its middle lies.
    struct Seen
    {
        std::string text;
        Color color;
        float left;
        float middle;
        float right;
    };
    static std::vector<Seen> look(const ExLabel& label)
    {
        std::vector<Seen> seen;
        for (const Ref<Node>& child : label.children()) {
            if (child->caption().empty()) continue;
            const Vec corner = child->toWindow(Vec{}) - label.position();
            const Size size = child->size();
            seen.push_back({child->caption(), child->color(), corner.x, corner.y + size.height / 2,
                            corner.x + size.width});
        }
        return seen;
    }
};

}  // namespace

TEST_F(ExLabelTest, LinesOfAStyledTextStandCloseAndAlignAtTheAnchor)
{
    const auto label = ExLabel::createWithStyle("長い一行\n短い", whiteText(20));
    auto seen = look(*label);
    ASSERT_EQ(seen.size(), 2u);
    EXPECT_FLOAT_EQ(seen[0].middle, 0);
    EXPECT_FLOAT_EQ(seen[1].middle, -20);
    EXPECT_FLOAT_EQ(seen[1].left, -seen[1].right);

    label->setAnchor(0, 0.5f);
    seen = look(*label);
    EXPECT_FLOAT_EQ(seen[0].left, 0);
    EXPECT_FLOAT_EQ(seen[1].left, 0);
    EXPECT_FLOAT_EQ(seen[1].middle, -20);
}

TEST_F(ExLabelTest, ATextThatIsTooLongForItsBoxShrinks)
{
    const Size box{200, 60};
    const auto label = ExLabel::create("短い", whiteText(14));
    label->fitDimensions(box);
    EXPECT_EQ(label->scaleX(), 1);

    label->setString(
        "とても長い文が、箱の下から出てしまわないように、文字を小さくします。"
        "それでも全部読めます。だれも、途中で切れた文を送りたくはありません。");
    label->fitDimensions(box);
    const float scale = label->scaleX();
    EXPECT_LT(scale, 1);
    label->setDimensions({box.width / scale, 0});  // as high as the text
    EXPECT_LE(label->size().height * scale, box.height);
}

TEST_F(ExLabelTest, PartsOfALineHaveColoursOfTheirOwn)
{
    const auto label = ExLabel::createWithStyle(
        "あと<style>#col:255,51,51:#verge-col:43,43,43<style>3<style>#col:default<style>日: "
        "#1\nまで",
        yellowText(10));
    const auto seen = look(*label);
    ASSERT_EQ(seen.size(), 4u);
    const Color yellow = yellowText(10).color;
    const std::pair<std::string, Color> expected[] = {
        {"あと", yellow}, {"3", kRed}, {"日: #1", yellow}, {"まで", yellow}};
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(seen[i].text, expected[i].first);
        EXPECT_EQ(seen[i].color, expected[i].second) << seen[i].text;
    }
    EXPECT_FLOAT_EQ(seen[0].right, seen[1].left);
    EXPECT_FLOAT_EQ(seen[1].right, seen[2].left);
    EXPECT_FLOAT_EQ(seen[0].left, -seen[2].right);

    label->setColor(kDark);
    EXPECT_EQ(look(*label)[0].color, kDark);
    EXPECT_EQ(look(*label)[1].color, kRed);
    label->setString("<style>#col:255,51,51<style>");  // nothing but a colour
    label->setString("一行");
    EXPECT_EQ(look(*label)[0].text, "一行");
}

TEST_F(ExLabelTest, ATextFadesWithItsLabel)
{
    const auto label = ExLabel::create("魔王", purpleText(11));
    label->setOpacity(100);
    label->setString("勇者");
    EXPECT_EQ(label->children().front()->opacity(), 100);
    EXPECT_EQ(look(*ExLabel::createSmallNumberString("-120", yellowText(11)))[0].color, kRed);
}

TEST_F(ExLabelTest, NumbersCountToTheirTarget)
{
    const auto label = ExLabelNumber::create(0, whiteText(11));
    scene->add(label);
    label->setNumber(5000, 1);
    steps(15);
    EXPECT_EQ(label->text(), "2,500");
    steps(14);
    EXPECT_NE(label->text(), "5,000");
    steps(1);
    EXPECT_EQ(label->text(), "5,000");

    // A new count starts from the last target, and a number without a time ends a count.
    label->setNumber(0, 1);
    steps(3);
    label->setNumber(300, 1);
    steps(1);
    EXPECT_EQ(label->text(), "10");
    label->setNumber(-7);
    steps(5);
    EXPECT_EQ(label->text(), "-7");
}
