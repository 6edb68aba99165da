#include "GameLibs/Core/Content.h"

#include "GameLibs/Core/Reply.h"

namespace {

// What a failing script prints in place of a count.
constexpr char kWarning[] = "1,<br /><b>Warning</b>: Division by zero in <b>0.php</b><br />";

}  // namespace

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
        {Content::values(2), {"1,,0", "1,a,b", "1,a,,", "1,,,0"}, {"1", "1,a", "1,a,"}},
        {Content::record(3), {"1,1,a@b@c", "1,1,@@"}, {"1", "1,1", "1,1,", "1,1,a@b"}},
        {Content::foundRecord(2), {"1,0", "1,1,a@b"}, {"1", "1,", "1,1", "1,1,a", kWarning}},
        {Content::counted(3, 2),
         {"1,0", "1,0,", "1,-1", "1,2,,a@b,c@d", "1,1,,a@b,more", "1,2,,a@b,"},
         {"1", "1,", "1,2", "1,2,,a@b", "1,2,,a@b,c", kWarning}},
        {Content::counted(3, 2, 1), {"1,0", "1,1,,a@b,7"}, {"1,1,,a@b"}},
        {Content::records(3, 2),
         {"1,0", "1,00", "1, 0", "1,,", "1,,,", "1,,,a@b"},
         {"1", "1,", "1,2", "1,,,a", "1,,,a@b,c", kWarning}},
        {Content::records(2, 2, 1), {"1,,a@b"}, {"1", "1,", "1,0", "1,,a"}},
        {Content::countedPieces(),
         {"1,0", "1,0,", "1,-1", "1,2,a@b"},
         {"1", "1,", "1,2", "1,2,a", kWarning}},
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
