#include "GameLibs/View/Dialog.h"

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/ViewAnime.h"
#include "engine/Files.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

const Dialog::Lines kLines{{3, 0, "one", 0}, {3, 0, "two", 0}, {4, 1, "three", 0}};

class DialogTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        display().setContentScale(2);
        files::setResourceFolders({RESOURCES_FOLDER});
        files::setSearchPaths({"hd"});
        view = scene->add(make<ViewAnime>());
    }
    void TearDown() override
    {
        Stage::TearDown();
        UserData::delInstance();
        GameData::delInstance();
    }

    static void tap(Vec place)
    {
        director().fingerDown(0, place);
        director().fingerUp(0, place);
        steps(1);
    }
    static std::string read(const Node& node)
    {
        const auto* const label = dynamic_cast<const ExLabel*>(&node);
        std::string text = label ? label->text() : "";
        for (const Ref<Node>& child : node.children()) {
            text += read(*child);
        }
        return text;
    }

    static constexpr Vec kNext{160, 146};
    static constexpr Vec kSkip{300, 280};
    static constexpr Vec kElsewhere{160, 40};

    ViewAnime* view = nullptr;
    int ended = 0;
    const Call<> end{scene.get(), [this] { ++ended; }};
};

}  // namespace

TEST_F(DialogTest, GoesOnLineByLine)
{
    Dialog* const talk = scene->add(Dialog::create(kLines, end));
    const Node* const speaker = view->children().back().get();
    EXPECT_EQ(read(*view), "one");
    tap(kElsewhere);
    EXPECT_EQ(read(*view), "one");
    tap(kNext);
    EXPECT_EQ(read(*view), "two");
    EXPECT_EQ(view->children().back(), speaker);  // the same bust stays
    tap(kNext);
    EXPECT_EQ(read(*view), "three");
    EXPECT_EQ(ended, 0);
    tap(kNext);
    tap(kNext);
    EXPECT_EQ(ended, 1);

    // Something is shown in the talk, and the button closes it.
    talk->removeSkipButton();
    talk->talk({}, end);
    tap(kSkip);
    EXPECT_EQ(ended, 1);
    tap(kNext);
    EXPECT_EQ(ended, 2);
    scene->remove(talk);
    EXPECT_EQ(read(*view), "");
}

TEST_F(DialogTest, CanBeSkippedAndEndsWithoutAStage)
{
    scene->add(Dialog::create(kLines, end));
    tap(kSkip);
    EXPECT_EQ(ended, 1);
    scene->removeAll();
    scene->add(Dialog::create(kLines, end, {.battle = true}));
    tap({300, 240});
    EXPECT_EQ(ended, 2);
}
