#include "GameLibs/Widgets/MySuperAnimNode.h"

#include "engine/Files.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

// Two sections of two frames, each frame a step.
class MySuperAnimTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        files::makeFolder(folder + "superAnim");
        files::setWritableFolder(folder);
        files::write(folder + "superAnim/Two.sam", "section a 2\nsection b 2\n");
    }
    void TearDown() override
    {
        Stage::TearDown();
        files::setWritableFolder("");
    }

    // The section after each pair of steps; "." once the node stands still.
    std::string played(const MySuperAnimNode& node, int times)
    {
        std::string sections;
        for (int i = 0; i < times; ++i) {
            steps(2);
            sections += node.IsPause() ? '.' : node.caption().back();
        }
        return sections;
    }

    const TempFolder folder;
};

}  // namespace

TEST_F(MySuperAnimTest, SectionsFollowEachOther)
{
    struct Case
    {
        bool loop;
        std::vector<std::string> labels;
        const char* played;
    };
    const Case cases[] = {
        {false, {"a", "b"}, "b..."},
        {false, {"a", "missing", "b", "a"}, "ba.."},
        {true, {"b"}, "bbbb"},
        {true, {"a", "b"}, "baba"},
        {true, {"a", "missing"}, "aaaa"},
    };
    MySuperAnimNode* const node = scene->add(make<MySuperAnimNode>("Two.sam"));
    for (const Case& c : cases) {
        node->startAnimation(c.loop, c.labels);
        EXPECT_EQ(played(*node, 4), c.played) << c.labels.size();
    }
}

TEST_F(MySuperAnimTest, WithoutAFileItStaysEmpty)
{
    MySuperAnimNode* const node = scene->add(make<MySuperAnimNode>("Missing.sam"));
    node->startAnimation(true, {"a"});
    steps(3);
    EXPECT_FALSE(node->IsPlaying());
}
