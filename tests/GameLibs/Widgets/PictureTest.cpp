#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Files.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

class WidgetPictureTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
        files::setWritableFolder(folder);
    }

    const TempFolder folder;
};

}  // namespace

TEST_F(WidgetPictureTest, DownloadedPicturesAreSharedOrReadAnew)
{
    const std::string path = "widget.png";
    files::write(files::writableFolder() + path, *files::readResource("badge.png"));
    const auto read = Binary::readBinaryGraphicToTexture;
    EXPECT_EQ(read(path, true), read(path, true));
    EXPECT_NE(read(path, false).get(), read(path, false).get());
    EXPECT_EQ(Binary::createSprite(path, false)->size(), (Size{20, 20}));

    files::write(files::writableFolder() + "empty.png", "");
    files::write(files::writableFolder() + "broken.png", "none");
    for (const char* name : {"none.png", "empty.png", "broken.png", "../widget.png"}) {
        EXPECT_FALSE(Binary::createSprite(name, false)) << name;
        EXPECT_FALSE(Binary::createSprite(name, true)) << name;
    }
}

TEST_F(WidgetPictureTest, DisabledButtonsLieInTheShade)
{
    const auto large = LayoutUtility::createBaseButtonList({"cellBg.png", "決定"});
    EXPECT_EQ(large.normal->children().size(), 1u);
    EXPECT_EQ(large.disabled->children().back()->caption(), "cellMask.png");

    const auto small = LayoutUtility::createBaseButtonList({"smallCell.png", "決定"});
    EXPECT_EQ(small.disabled->children().size(), 1u);
    EXPECT_LT(small.disabled->color().r, small.normal->color().r);
}
