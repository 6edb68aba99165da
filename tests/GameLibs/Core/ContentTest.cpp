#include "GameLibs/Core/Content.h"

#include "GameLibs/Core/Reply.h"

// A reply can end anywhere. Each body here is whole; each of `cuts` is the same one, cut short.
TEST(ContentTest, KnowsWhereAReplyBreaksOff)
{
    const struct
    {
        Content content;
        std::vector<std::string> whole;
        std::vector<std::string> cuts;
    } cases[] = {
        {Content::none(), {"1", "1,", "1,5"}, {}},
        {Content::fields(2), {"1,,", "1,a,b"}, {"1", "1,a"}},
        {Content::values(2), {"1,,0", "1,a,b"}, {"1", "1,a", "1,a,"}},
        {Content::record(3), {"1,1,a@b@c", "1,1,@@"}, {"1", "1,1", "1,1,", "1,1,a@b"}},
        {Content::foundRecord(2), {"1,0", "1,1,a@b"}, {"1", "1,", "1,1", "1,1,a"}},
        {Content::counted(3, 2),
         {"1,0", "1,0,", "1,2,,a@b,c@d", "1,1,,a@b,more"},
         {"1", "1,", "1,2", "1,2,,a@b", "1,2,,a@b,", "1,2,,a@b,c"}},
        {Content::counted(3, 2, 1), {"1,0", "1,1,,a@b,7"}, {"1,1,,a@b"}},
        {Content::records(3, 2),
         {"1,0", "1,00", "1, 0", "1,,", "1,,,", "1,,,a@b"},
         {"1", "1,", "1,2", "1,,,a", "1,,,a@b,c"}},
        {Content::records(2, 2, 1), {"1,,a@b"}, {"1", "1,", "1,0", "1,,a"}},
        {Content::countedPieces(), {"1,0", "1,0,", "1,2,a@b"}, {"1", "1,", "1,2", "1,2,a"}},
    };
    for (const auto& [content, whole, cuts] : cases) {
        for (const std::string& body : whole) {
            EXPECT_TRUE(content.isWholeIn(Reply(body))) << body;
        }
        for (const std::string& body : cuts) {
            EXPECT_FALSE(content.isWholeIn(Reply(body))) << body;
        }
    }
}
