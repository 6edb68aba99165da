#include "GameLibs/Core/CPPMyStd.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <set>

using namespace CPPMyStd;

using Pieces = std::vector<std::string_view>;

TEST(CPPMyStdTest, CutsAndReplacesTexts)
{
    EXPECT_EQ(split("abc", ","), Pieces{"abc"});
    EXPECT_EQ(split("", ","), Pieces{""});
    EXPECT_EQ(split(",a,,b,", ","), (Pieces{"", "a", "", "b", ""}));
    EXPECT_EQ(split("a\n-\nb\n-", "\n-\n"), (Pieces{"a", "b\n-"}));

    EXPECT_EQ(strReplace("aa", "a", "aa"), "aaaa");
    EXPECT_EQ(strReplace("%num%個、%num%回", "%num%", "3"), "3個、3回");
    EXPECT_EQ(strReplace("a#nb#n", "#n", ""), "ab");

    EXPECT_EQ(urlEncode("Az09-._~"), "Az09-._~");
    EXPECT_EQ(urlEncode("a b&\nあ"), "a%20b%26%0A%E3%81%82");
    EXPECT_EQ(createTrwReplaceString("USER_NAME"), "<##USER_NAME##>");
}

TEST(CPPMyStdTest, CountsWhatAPersonSees)
{
    const struct
    {
        const char* text;
        int count;
    } cases[] = {{"", 0},     {"abc", 3},      {"あいう", 3}, {"\xEF\xBB\xBFあいう", 3},
                 {"a😀é", 3}, {"\x81\x81", 2},  // broken
                 {"a\xE3", 2}};
    for (const auto& [text, count] : cases) {
        EXPECT_EQ(wordCount(text), count) << text;
    }
}

TEST(CPPMyStdTest, WritesNumbers)
{
    const struct
    {
        std::int64_t number;
        const char* text;
    } cases[] = {{0, "0"},
                 {999, "999"},
                 {1000, "1,000"},
                 {1234567, "1,234,567"},
                 {4'000'000'000, "4,000,000,000"},
                 {-1234, "-1234"}};
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(createNumberWithComma(number), text);
    }
    EXPECT_EQ(int10ToString2(11), "1011");
    EXPECT_EQ(int10ToString2(0), "0");
    EXPECT_EQ(int10ToString2(-3), "0");
    EXPECT_EQ(string2ToInt10("1011"), 11);
    EXPECT_EQ(string2ToInt10("0001111111111"), 1023);
    EXPECT_EQ(string2ToInt10(""), 0);
}

TEST(CPPMyStdTest, WritesTimes)
{
    const struct
    {
        long seconds;
        int units;
        bool wideHours;
        const char* text;
    } cases[] = {
        {3725, 7, false, "01:02:05"},  {3725, 3, false, "02:05"}, {59, 3, false, "00:59"},
        {90000, 4, false, "25"},       {360000, 4, true, "00"},   {360000, 4, false, "40"},
        {356400, 5, true, "99:00"},    {-1, 7, false, ""},        {10, 0, false, ""},
        {900060, 10, false, "250:01"},
    };
    for (const auto& [seconds, units, wideHours, text] : cases) {
        EXPECT_EQ(createTimeString(seconds, units, wideHours), text) << seconds;
    }
}

TEST(CPPMyStdTest, DatesAreInTheDevicesTime)
{
    setenv("TZ", "JST-9", 1);
    EXPECT_EQ(unixTimeToDate(1'400'000'000), "2014-05-14 01:53:20");
    EXPECT_EQ(dateToUnixTime("2014-05-14 01:53:20"), 1'400'000'000);
    EXPECT_EQ(dateToUnixTime("2014-5-4 1:3:2"), dateToUnixTime("2014-05-04 01:03:02"));
    for (const char* none : {"", "0", "2014-05-14", "soon", "99999999999999999-01-01 00:00:00",
                             "0000-00-00 00:00:00", "1970-01-01 00:00:00"}) {
        EXPECT_EQ(dateToUnixTime(none), 0) << none;
    }
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);  // summer and winter
    for (const std::time_t time : {1'400'000'000, 1'390'000'000}) {
        EXPECT_EQ(dateToUnixTime(unixTimeToDate(time)), time);
    }
    unsetenv("TZ");
}

TEST(CPPMyStdTest, ChanceReachesBothEndsAndNoFurther)
{
    std::set<int> seen;
    for (int i = 0; i < 1000; ++i) {
        seen.insert(randInt(-1, 2));
        const float part = randFloat();
        ASSERT_TRUE(part >= 0 && part < 1);
    }
    EXPECT_EQ(seen, (std::set{-1, 0, 1, 2}));
    EXPECT_EQ(randInt(5, 5), 5);

    const std::string id = createInquiryID(128);
    EXPECT_EQ(id.size(), 128u);
    EXPECT_TRUE(std::all_of(id.begin(), id.end(), [](char c) { return std::isalnum(c); }));
    EXPECT_EQ(createInquiryID(-1), "");
}
