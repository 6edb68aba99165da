#include "Classes/Story/MessageMachine.h"

#include <gtest/gtest.h>

namespace {

TEST(MessageMachineTest, AMessageRisesStaysAndSinks)
{
    constexpr struct
    {
        int frame, index, opacity, rise;
    } kMoments[] = {
        {1, 1, 8, 1},      {31, 1, 248, 31}, {32, 1, 255, 31}, {104, 1, 255, 31},
        {105, 1, 247, 30}, {135, 1, 7, 0},   {136, 2, 0, 0},   {285, 2, 255, 31},
        {316, 2, 7, 0},    {317, 3, 0, 0},   {400, 3, 0, 0},
    };
    MessageMachine messages({75, 120});
    int frame = 0;
    for (const auto& moment : kMoments) {
        for (; frame < moment.frame; ++frame) {
            messages.step();
        }
        SCOPED_TRACE(frame);
        EXPECT_EQ(messages.index(), moment.index);
        EXPECT_EQ(messages.opacity(), moment.opacity);
        EXPECT_EQ(messages.rise(), moment.rise);
        EXPECT_EQ(messages.isDone(), moment.index == 3);
    }
}

TEST(MessageMachineTest, ATouchStartsTheNextMessageAfresh)
{
    MessageMachine messages({75, 75});
    for (int frame = 0; frame < 100; ++frame) {
        messages.step();
    }
    messages.advance();
    EXPECT_EQ(messages.opacity(), 0);
    EXPECT_EQ(messages.rise(), 0);
    int frames = 0;
    for (; !messages.isDone(); ++frames) {
        messages.step();
    }
    EXPECT_EQ(frames, 136);
}

}  // namespace
