#pragma once

#include "Classes/Story/Script.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Node.h"
#include "tests/Classes/Battle/FinishedRun.h"

// The whole game, with ways into a story scene and through its pages.
class StoryGame : public FinishedRun
{
public:
    static constexpr engine::Vec kAnywhere{160, 200};

    using FinishedRun::FinishedRun;

    static ViewAnime& stage() { return *ViewAnime::getInstance(); }
    static bool hasHeaderAndFooter()
    {
        return Header::getInstance().isRunning() && !GameData::getInstance().isFooterHidden();
    }

    // Expects the low stage below the header, with its curtain open.
    static void expectStageAtTop()
    {
        EXPECT_FLOAT_EQ(stage().toWindow({}).y, stageBottom() + kStageHeight / 2);
        EXPECT_EQ(stage().curtain(), Curtain::Open);
    }

    // Opens the scene as the picture book's movie list does.
    void replay(Place scene)
    {
        GameData::getInstance().storyReplay = true;
        goTo(scene);
    }
    // The picture of a message, or null while it can't be seen.
    const engine::Node* message(const std::string& name) const
    {
        const auto found = nodes("message" + name + ".png");
        return found.empty() ? nullptr : found.front();
    }
    void waitForMessage(const std::string& name)
    {
        waitUntil([&] { return message(name) != nullptr; });
    }
    void touchUntil(const std::string& name)
    {
        for (int touches = 0; touches < 200 && !message(name); ++touches) {
            tap(kAnywhere);
            step(2);
        }
        ASSERT_TRUE(message(name)) << name;
    }
};
