#include "GameLibs/Core/Reply.h"

#include <gtest/gtest.h>

#include <limits>

TEST(ReplyTest, ReadsWhatIsThereAndNothingElse)
{
    const Reply reply("1,7@a#nb@2.5@1_2__x,,4000000000@ +12abc@-99999999999999999999@1e999@nan");
    ASSERT_EQ(reply.size(), 4u);
    EXPECT_EQ(reply.code(), 1);

    const Row row = reply.list(1, "@");
    EXPECT_EQ(row.number(0), 7);
    EXPECT_EQ(row.lines(1), "a\nb");
    EXPECT_EQ(row.decimal(2), 2.5);
    EXPECT_EQ(row.numbers(3, "_"), (std::vector<int>{1, 2, 0, 0}));
    EXPECT_EQ(row.rest(1), "a#nb@2.5@1_2__x");
    EXPECT_EQ(row.rest(4), "");

    const Row odd = reply.list(3, "@");
    EXPECT_EQ(odd.id(0), 4000000000u);
    EXPECT_EQ(odd.number(0), std::numeric_limits<int>::max());
    EXPECT_EQ(odd.number(1), 12);
    EXPECT_EQ(odd.number(2), std::numeric_limits<int>::min());
    EXPECT_EQ(odd.decimal(3), 0);
    EXPECT_EQ(odd.decimal(4), 0);

    EXPECT_EQ(reply.list(2, "@").size(), 0u);
    EXPECT_EQ(reply.text(99), "");
    EXPECT_EQ(reply.number(99), 0);
    EXPECT_EQ(reply.date(99), 0);
    EXPECT_EQ(reply.list(99, "@").list(99, "_").lines(99), "");
}

TEST(ReplyTest, CopiesOutliveTheirOriginal)
{
    auto original = std::make_unique<Reply>("1,a");
    const Reply copy = *original;
    original.reset();
    EXPECT_EQ(copy.text(1), "a");
}
