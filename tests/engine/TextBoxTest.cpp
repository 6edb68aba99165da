#include "engine/TextBox.h"

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class TextBoxTest : public Stage
{
protected:
    TextBox* box(Vec place)
    {
        const auto made = make<TextBox>(Size{100, 30}, nullptr, "FOT-PopJoyStd-B.ttf");
        made->setPosition(place);
        made->onBegin({scene.get(), [this] { notes += "begin "; }});
        made->onChange({scene.get(), [this](const std::string& text) { notes += text + " "; }});
        made->onEnd({scene.get(), [this] { notes += "end "; }});
        return scene->add(made);
    }
    std::string happened() { return std::exchange(notes, {}); }

    std::string notes;
    TextBox* name = box({100, 100});
};

}  // namespace

TEST_F(TextBoxTest, TellsWhatIsTyped)
{
    typeText("lost");
    EXPECT_EQ(name->text(), "");
    tap({100, 100});
    EXPECT_EQ(editedBox().get(), name);
    typeText("ab");
    typeText("\n");
    typeText("アー");
    typeBackspace();
    typeBackspace();
    typeReturn();
    EXPECT_EQ(happened(), "begin ab abアー abア ab end ");
    EXPECT_FALSE(editedBox());
    typeText("lost");
    typeBackspace();
    typeReturn();
    EXPECT_EQ(happened(), "");
}

TEST_F(TextBoxTest, TakesNoMoreThanItsCharacters)
{
    const struct
    {
        const char* before;
        const char* typed;
        const char* after;
    } cases[] = {
        {"", "アーディと仲間", "アーディ"},
        {"", "a😀bcd", "a😀bc"},
        {"12", "3456", "1234"},
        {"longer already", "x", "longer already"},
    };
    name->setMaxLength(4);
    tap({100, 100});
    for (const auto& [before, typed, after] : cases) {
        name->setText(before);
        typeText(typed);
        EXPECT_EQ(name->text(), after);
    }
}

TEST_F(TextBoxTest, AnInputMethodWorksOnItsTextFirst)
{
    tap({100, 100});
    typeUnfinished("ひか");
    typeReturn();
    typeBackspace();
    EXPECT_EQ(happened(), "begin ");
    typeText("光");
    EXPECT_EQ(happened(), "光 ");
    typeUnfinished("り");
    tap({300, 300});  // text that is still being composed counts as typed
    EXPECT_EQ(happened(), "光り end ");
}

TEST_F(TextBoxTest, ATouchElsewhereEndsAndStillReachesWhatItHits)
{
    struct Button : Node
    {
        bool touchBegan(const Touch&) override
        {
            heard += "button ";
            return true;
        }
        explicit Button(std::string& heard) : heard(heard) {}
        std::string& heard;
    };
    scene->add(make<Button>(notes))->receiveTouches(priority::kScreen, true);
    tap({100, 100});
    tap({100, 100});
    EXPECT_EQ(happened(), "begin ");
    tap({300, 300});
    EXPECT_EQ(happened(), "end button ");
    EXPECT_FALSE(editedBox());
}

TEST_F(TextBoxTest, MayBeRemovedAtAnyTime)
{
    tap({100, 100});
    happened();
    name->removeFromParent();
    EXPECT_FALSE(editedBox());
    EXPECT_EQ(happened(), "");

    TextBox* next = box({100, 100});
    next->onChange({scene.get(), [next](const std::string&) { next->removeFromParent(); }});
    tap({100, 100});
    typeText("a");
    EXPECT_FALSE(editedBox());
}
