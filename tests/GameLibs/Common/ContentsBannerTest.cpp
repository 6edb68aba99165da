#include "GameLibs/Common/ContentsBanner.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "tests/GameLibs/ServerStage.h"

using namespace engine;

namespace {

constexpr char kPictures[] = "/resource/contents_banner_download/image/";
constexpr char kFolder[] = "image/UI/contentsBanner/";

class ContentsBannerTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        files::makeFolder(folder + kFolder);  // as the Java part would
        const std::string picture = *files::read(std::string(paths::kResources) + "/hd/button.png");
        for (const char* name : {"a.png", "b.png", "c.png"}) {
            setReply(kPictures + std::string(name), picture);
        }
    }

    // Loads the banners, and returns the pictures that were requested.
    std::string load(const std::string& reply)
    {
        setReply("/contents_banner/get_data.php", reply);
        EXPECT_TRUE(stepUntil([this] { return banners.checkAndRequestBannerLoad(); }));
        std::string pictures;
        for (const Asked& request : asked()) {
            if (request.path.starts_with(kPictures)) {
                pictures += request.path.substr(strlen(kPictures)) + " ";
            }
        }
        return pictures;
    }

    ContentsBanner banners;
};

}  // namespace

TEST_F(ContentsBannerTest, KeepsThePicturesThatTheServerLists)
{
    setReply(kPictures + std::string("none.png"), "", 404);
    EXPECT_EQ(load("1,3,a.png@http://a/@60,none.png@@1,b.png@@40,2,4.0,0"),
              "a.png none.png b.png ");
    EXPECT_GT(CPPMyStd::getFileSize(std::string(kFolder) + "b.png"), 0);
    EXPECT_EQ(CPPMyStd::readFile("contents_banner_download.txt"), "a.png\nnone.png\nb.png\n");

    CPPMyStd::writeFile(std::string(kFolder) + "b.png", "");
    EXPECT_EQ(load("1,2,b.png@@40,c.png@@1,2,4.0,0"), "b.png c.png ");
    EXPECT_LT(CPPMyStd::getFileSize(std::string(kFolder) + "a.png"), 0);
    EXPECT_EQ(load("1,2,b.png@@40,c.png@@1,2,4.0,0"), "");
}

TEST_F(ContentsBannerTest, WhatIsEmptyAtTheEndMayBeMissing)
{
    for (const char* const reply : {"1,1,a.png@http://a/,1,4.0,0", "1,1,a.png@@1,1"}) {
        load(reply);
        EXPECT_TRUE(banners.showsBanners()) << reply;
    }
}

TEST_F(ContentsBannerTest, NeitherWritesNorDeletesAnythingElse)
{
    CPPMyStd::writeFile("3.dat", "id");
    CPPMyStd::writeFile("contents_banner_download.txt", "../../../3.dat\n..\n");
    EXPECT_EQ(load("1,3,../../../3.dat@@1,@@1,a.png@@1,3,4.0,0"), "a.png ");
    EXPECT_EQ(CPPMyStd::readFile("3.dat"), "id");
}

TEST_F(ContentsBannerTest, WithoutBannersTheStartGoesOn)
{
    loadDefines("SERVER_RETURN_CODE_DATA_NONE@5");
    asked();
    for (const char* reply : {"1,0", "1", "5", "1,2,a.png@@1,b.png@@1,2,4.0,1", "1,9,a.png@@1",
                              "1,2147483647,a.png", "1,-1,a.png@@1,1,4.0,0"}) {
        EXPECT_EQ(load(reply), "") << reply;
        EXPECT_FALSE(banners.showsBanners()) << reply;
        banners.setViewBanner(0);
        banners.addBannerFadeIn(*scene, 100, 0);
        EXPECT_TRUE(scene->children().empty());
    }
}

TEST_F(ContentsBannerTest, PicturesAreFetchedEvenWhenNoneIsToBeShown)
{
    EXPECT_NE(load("1,1,a.png@@1,0,4.0,0"), "");
    EXPECT_FALSE(banners.showsBanners());
}

TEST_F(ContentsBannerTest, DrawsByWeight)
{
    const std::vector<_contentsBannerImageData> two = {{"a", "", 60}, {"b", "", 40}};
    EXPECT_EQ(bannerHit(two, 59), 0u);
    EXPECT_EQ(bannerHit(two, 60), 1u);
    EXPECT_EQ(bannerHit(two, 100), 1u);

    load("1,3,a.png@@60,b.png@@40,c.png@@0,2,4.0,0");
    for (const int count : {0, 1, 2, 9}) {
        banners.setViewBanner(count);
        EXPECT_EQ(banners.viewBanners().size(), count == 0 ? 2u : std::min<std::size_t>(count, 3));
    }
}

TEST_F(ContentsBannerTest, BannersTakeTurnsAndOpenTheirPage)
{
    load("1,3,a.png@http://a/@1,b.png@http://a/@1,none@@1,3,2.0,0");
    banners.setViewBanner(0);
    banners.addBannerFadeIn(*scene, 100, 1);
    const Node* const carousel = scene->child(100);
    ASSERT_TRUE(carousel);
    ASSERT_EQ(carousel->children().size(), 2u);
    const auto look = [&] {
        std::string opacities;
        for (const auto& banner : carousel->children()) {
            opacities += std::to_string(banner->opacity()) + " ";
        }
        return opacities;
    };
    // Every 3 seconds, counted from the end of the first fade.
    const struct
    {
        int steps;
        const char* opacities;
    } course[] = {{30, "0 0 "}, {23, "255 0 "}, {89, "255 0 "}, {25, "0 11 "}, {60, "0 255 "}};
    for (const auto& [count, opacities] : course) {
        steps(count);
        EXPECT_EQ(look(), opacities) << count;
    }

    const auto press = [&](Vec from, Vec to) {
        bool opens = false;
        listenToLog([&](const std::string& line) { opens |= line == "URL:http://a/"; });
        director().fingerDown(1, from);
        director().fingerUp(1, to);
        steps(1);
        listenToLog({});
        return opens;
    };
    const Vec banner{display().windowSize().width / 2, 10};
    EXPECT_TRUE(press(banner, banner));
    EXPECT_FALSE(press(banner, {1, 300}));
    EXPECT_FALSE(press({1, 300}, banner));
}
