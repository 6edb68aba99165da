#include "GameLibs/Common/Dialog.h"

#include "tests/GameLibs/Read.h"
#include "tests/GameLibs/Stage/ViewStage.h"

using namespace engine;

namespace {

const Dialog::Lines kLines{{3, 0, "one", 0}, {3, 0, "two", 0}, {4, 1, "three", 0}};

class DialogTest : public ViewStage
{
protected:
    const FaceUp* speaker() const
    {
        for (const Ref<Node>& child : view->children()) {
            if (const auto* const face = dynamic_cast<const FaceUp*>(child.get())) return face;
        }
        return nullptr;
    }

    static constexpr Vec kNext{160, 146};
    static constexpr Vec kSkip{300, 280};
    static constexpr Vec kElsewhere{160, 40};

    int ended = 0;
    const Call<> end{scene.get(), [this] { ++ended; }};
};

}  // namespace

TEST_F(DialogTest, GoesOnLineByLine)
{
    Dialog* const talk = scene->add(Dialog::create(kLines, end));
    steps(1);
    const FaceUp* const first = speaker();
    EXPECT_EQ(read(*view), "one");
    tap(kElsewhere);
    EXPECT_EQ(read(*view), "one");
    tap(kNext);
    EXPECT_EQ(read(*view), "two");
    EXPECT_TRUE(first && speaker() == first);  // the same bust stays
    tap(kNext);
    EXPECT_EQ(read(*view), "three");
    EXPECT_EQ(ended, 0);
    tap(kNext);
    tap(kNext);
    EXPECT_EQ(ended, 1);

    // A talk without lines, as for a card, ends at the next press.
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
    steps(1);
    tap(kSkip);
    tap(kNext);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(read(*view), "one");
    scene->removeAll();
    scene->add(Dialog::create(kLines, end, {.battle = true}));
    steps(1);
    tap({300, 240});
    EXPECT_EQ(ended, 2);
}
