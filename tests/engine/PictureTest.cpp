#include <SDL_image.h>

#include <random>

#include "engine/Clip.h"
#include "engine/NineSlice.h"
#include "engine/ProgressBar.h"
#include "engine/ReadAhead.h"
#include "engine/Sprite.h"
#include "tests/engine/Screen.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

constexpr char kRed[] = "ff0000";
constexpr char kGreen[] = "00ff00";
constexpr char kBlue[] = "0000ff";
constexpr char kWhiteText[] = "ffffff";
constexpr char kNothing[] = "000000";

// 10 x 10 points: red and green above, blue and white below.
Pixels quarters()
{
    const Pixels pixels = makePixels(20, 20);
    const Color colors[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}, kWhite};
    for (int i = 0; i < 4; ++i) {
        const SDL_Rect quarter{i % 2 * 10, i / 2 * 10, 10, 10};
        SDL_FillRect(pixels.get(), &quarter,
                     SDL_MapRGB(pixels->format, colors[i].r, colors[i].g, colors[i].b));
    }
    return pixels;
}

std::string png(const Pixels& pixels)
{
    const std::string path = testing::TempDir() + "picture" + std::to_string(getpid()) + ".png";
    IMG_SavePNG(pixels.get(), path.c_str());
    const auto bytes = files::read(path);
    std::filesystem::remove(path);
    return *bytes;
}

class PictureTest : public Screen
{
protected:
    Ref<Texture> texture = make<Texture>("quarters", quarters(), 2.0f, quarters);

    Sprite* addSprite(Vec position)
    {
        Sprite* sprite = scene->add(Sprite::create(texture));
        sprite->setPosition(position);
        return sprite;
    }

    // The colours in the corners of a box: upper left, upper right, lower left, lower right.
    std::string corners(Rect box) const
    {
        const float right = box.x + box.width - 1;
        const float top = box.y + box.height - 1;
        return at(box.x + 1, top) + " " + at(right, top) + " " + at(box.x + 1, box.y + 1) + " " +
               at(right, box.y + 1);
    }
};

}  // namespace

TEST_F(PictureTest, ShowsPartsMirroredTurnedAndRepeatsItsEdge)
{
    const std::string red = kRed, green = kGreen, blue = kBlue, white = kWhiteText;
    const std::string plain = red + " " + green + " " + blue + " " + white;
    addSprite({10, 10});
    addSprite({30, 10})->setFlipX(true);
    addSprite({50, 10})->setFlipY(true);
    addSprite({70, 10})->setRotation(90);
    Sprite* part = addSprite({10, 50});
    part->setPart({5, 0, 5, 10});
    EXPECT_EQ(part->size(), (Size{5, 10}));
    // Twice as large as the picture, which lies in its middle.
    addSprite({50, 50})->setPart({-5, -5, 20, 20});
    addSprite({90, 50})->setPart({0, 0, 0, 10});
    look();
    EXPECT_EQ(corners({5, 5, 10, 10}), plain);
    EXPECT_EQ(corners({25, 5, 10, 10}), green + " " + red + " " + white + " " + blue);
    EXPECT_EQ(corners({45, 5, 10, 10}), blue + " " + white + " " + red + " " + green);
    EXPECT_EQ(corners({65, 5, 10, 10}), blue + " " + red + " " + white + " " + green);
    EXPECT_EQ(corners({7.5f, 45, 5, 10}), green + " " + green + " " + white + " " + white);
    EXPECT_EQ(corners({40, 40, 20, 20}), plain);
    EXPECT_EQ(corners({46, 46, 8, 8}), plain);
    EXPECT_EQ(at(90, 50), kNothing);
}

TEST_F(PictureTest, MixesWithWhatLiesBelow)
{
    scene->add(make<ColorLayer>(Color{0, 0, 255}, 255));
    addSprite({10, 10})->setOpacity(0);
    addSprite({30, 10})->setColor({255, 0, 0});
    addSprite({50, 10})->setAdditive(true);
    look();
    EXPECT_EQ(at(10, 10), kBlue);
    EXPECT_EQ(at(32, 8), kRed);  // white, tinted
    EXPECT_EQ(at(48, 12), "ff00ff");
    EXPECT_EQ(at(52, 12), "00ffff");
}

TEST_F(PictureTest, ClipsToABoxAndToTheDesignArea)
{
    display().setDesignSize({100, 50});
    Node* window = scene->add(make<Clip>());
    window->setSize(10, 10);
    window->setPosition(20, 20);
    window->add(make<ColorLayer>(Color{255, 0, 0}, 255))->setPosition(-50, -20);
    addSprite({10, 0});
    look();
    // The design area lies in the middle of the frame, 25 points above its lower edge.
    EXPECT_EQ(at(25, 50), kRed);
    EXPECT_EQ(at(31, 50), kNothing);
    EXPECT_EQ(at(25, 44), kNothing);
    EXPECT_EQ(at(8, 26), kRed);
    EXPECT_EQ(at(8, 24), kNothing);
}

TEST_F(PictureTest, FramesOfAnySizeKeepTheirCorners)
{
    scene->add(make<NineSlice>(texture, Rect{4, 4, 2, 2}, Size{60, 40}))->setPosition(50, 50);
    scene->add(make<NineSlice>(texture, Rect{4, 4, 2, 2}, Size{4, 4}))->setPosition(10, 10);
    look();
    const std::string plain = std::string(kRed) + " " + kGreen + " " + kBlue + " " + kWhiteText;
    EXPECT_EQ(corners({20, 30, 60, 40}), plain);
    EXPECT_EQ(corners({24, 34, 52, 32}), plain);
    EXPECT_EQ(corners({8, 8, 4, 4}), plain);
}

TEST_F(PictureTest, BarsGrowFromTheirEdge)
{
    const std::pair<Edge, std::string> edges[] = {{Edge::Left, "1 0 1 0"},
                                                  {Edge::Right, "0 1 0 1"},
                                                  {Edge::Bottom, "0 0 1 1"},
                                                  {Edge::Top, "1 1 0 0"}};
    for (const auto& [edge, seen] : edges) {
        scene->removeAll();
        auto* bar = scene->add(make<ProgressBar>(texture, edge));
        bar->setPosition(50, 50);
        bar->run(progressTo(1, 100));
        steps(15);
        EXPECT_FLOAT_EQ(bar->percent(), 50);
        look();
        std::string shown;
        for (const Vec corner : {Vec{46, 54}, Vec{54, 54}, Vec{46, 46}, Vec{54, 46}}) {
            if (!shown.empty()) shown += ' ';
            shown += at(corner.x, corner.y) == kNothing ? '0' : '1';
        }
        EXPECT_EQ(shown, seen);
        steps(15);
        EXPECT_EQ(bar->percent(), 100);
    }
}

TEST_F(PictureTest, AlternatingPicturesAreDrawnInOneCall)
{
    std::vector<Ref<Texture>> textures;
    for (int i = 0; i < 20; ++i) {
        textures.push_back(make<Texture>("", makePixels(16 + i, 16), 2.0f, nullptr));
    }
    for (int i = 0; i < 200; ++i) {
        scene->add(Sprite::create(textures[i % 20]));
    }
    look();
    EXPECT_EQ(canvas->costs().drawCalls, 1);
}

TEST_F(PictureTest, PicturesComeBackAfterTheCardHasLostThem)
{
    addSprite({10, 10});
    look();
    renewCanvas();
    look();
    EXPECT_EQ(at(8, 12), kRed);
    texture = nullptr;
    scene->removeAll();
    renewCanvas();
    look();
    EXPECT_EQ(at(8, 12), kNothing);
}

TEST_F(PictureTest, TransparentTexelsTakeTheColourOfTheirNeighbours)
{
    const Pixels pixels = makePixels(4, 1);
    const std::uint32_t texels[] = {0, 0, 0xff8040ff, 0x00123456};
    std::copy_n(texels, 4, static_cast<std::uint32_t*>(pixels->pixels));
    const std::string bytes = png(pixels);
    const Pixels decoded = decodePixels(std::as_bytes(std::span(bytes)));
    const auto* seen = static_cast<std::uint32_t*>(decoded->pixels);
    EXPECT_EQ(seen[0], 0u);
    EXPECT_EQ(seen[1], 0x008040ffu);
    EXPECT_EQ(seen[2], 0xff8040ffu);
    EXPECT_EQ(seen[3], 0x008040ffu);
}

TEST_F(PictureTest, BehindAMaskAPictureIsReadFirstAndDrawnAFrameLater)
{
    const TempFolder folder;
    files::setResourceFolders({folder});
    for (const char* const name : {"hidden.png", "seen.png"}) {
        files::write(folder + name, png(quarters()));
    }
    scene->add(Sprite::create("hidden.png"))->setPosition(20, 20);
    scene->add(Sprite::create("seen.png"))->setPosition(70, 20);
    hideArea({0, 0, 50, 50});
    steps(1);
    look();
    EXPECT_EQ(at(15, 25), kNothing);
    EXPECT_EQ(at(65, 25), kRed);
    steps(1);
    look();
    EXPECT_EQ(at(15, 25), kRed);
}

TEST_F(PictureTest, WhatWasReadAheadIsGoneOnceDropped)
{
    const TempFolder folder;
    const std::string path = folder + "ahead.png";
    files::write(path, png(makePixels(1, 1)));
    readAhead({path});
    dropReadAhead();
    files::write(path, png(makePixels(2, 1)));
    EXPECT_EQ(readOrTake(path)->w, 2);
}

// A few kilobytes may claim gigabytes of texels.
TEST(PixelsTest, RefusesAPictureThatClaimsToBeHuge)
{
    std::string bytes(10'000, '\0');
    SDL_RWops* const file = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    IMG_SaveJPG_RW(makePixels(16, 8).get(), file, 0, 90);
    bytes.resize(static_cast<std::size_t>(SDL_RWtell(file)));
    SDL_RWclose(file);
    const Pixels decoded = decodePixels(std::as_bytes(std::span(bytes)));
    ASSERT_TRUE(decoded);
    EXPECT_EQ(decoded->w, 16);

    const std::size_t size = bytes.find({"\0\x08\0\x10", 4});
    ASSERT_NE(size, bytes.npos);
    bytes.replace(size, 4, "\x75\x30\x75\x30");
    EXPECT_FALSE(decodePixels(std::as_bytes(std::span(bytes))));

    std::string start = png(makePixels(16, 8)).substr(0, 24);
    EXPECT_EQ(pngSize(std::as_bytes(std::span(start))), (Size{16, 8}));
    start.replace(16, 8, {"\0\0\x75\x30\0\0\x75\x30", 8});
    EXPECT_FALSE(pngSize(std::as_bytes(std::span(start))));
}

// A single wrong bit is enough.
TEST(PixelsTest, RefusesAPictureWithAPartThatIsLongerThanTheFile)
{
    std::string bytes = png(makePixels(16, 8));
    EXPECT_TRUE(decodePixels(std::as_bytes(std::span(bytes))));
    const std::size_t length = bytes.find("IDAT") - 4;
    bytes[length] ^= 1;
    EXPECT_FALSE(decodePixels(std::as_bytes(std::span(bytes))));
}

// Of these two texels, the white one is transparent. The gray one keeps its shade, though the file
// names the gamma value of another screen.
TEST(PixelsTest, AShadeOfGrayMayBeTransparent)
{
    const std::string_view bytes(
        "\211PNG\015\012\032\012"
        "\000\000\000\015IHDR\000\000\000\002\000\000\000\001\010\000\000\000\000\321I V"
        "\000\000\000\004gAMA\000\000\331\004\334\262\332\002"
        "\000\000\000\002tRNS\000\377[\221\042\265"
        "\000\000\000\013IDATx\234ch\370\017\000\002\002\001\200nV\213\023"
        "\000\000\000\000IEND\256B`\202",
        98);
    const Pixels decoded = decodePixels(std::as_bytes(std::span(bytes)));
    ASSERT_TRUE(decoded);
    const auto* texels = static_cast<std::uint32_t*>(decoded->pixels);
    EXPECT_EQ(texels[0], 0xff808080u);
    EXPECT_EQ(texels[1] >> 24, 0u);
}

// Three texels below each other: gray, black and white. libpng's simple reader mixes them up.
TEST(PixelsTest, AnInterlacedPictureMayHaveSixteenBits)
{
    const std::string_view bytes(
        "\211PNG\015\012\032\012"
        "\000\000\000\015IHDR\000\000\000\001\000\000\000\003\020\000\000\000\001P!\326\213"
        "\000\000\000\021IDATx\332ch``\370\377\237\201\201\001\000\015\000\002\177\344@u\326"
        "\000\000\000\000IEND\256B`\202",
        74);
    const Pixels decoded = decodePixels(std::as_bytes(std::span(bytes)));
    ASSERT_TRUE(decoded);
    const auto* texels = static_cast<std::uint32_t*>(decoded->pixels);
    const int row = decoded->pitch / 4;
    EXPECT_EQ(texels[0], 0xff808080u);
    EXPECT_EQ(texels[row], 0xff000000u);
    EXPECT_EQ(texels[2 * row], 0xffffffffu);
}

// A drawing of a hundred bytes would take minutes: what the server sends may be none.
TEST(PixelsTest, ReadsDrawingsOnlyFromTheResources)
{
    const TempFolder folder;
    files::makeFolder(folder + "resources");
    files::setResourceFolders({folder + "resources"});
    files::setWritableFolder(folder);
    for (const char* const name : {"sent.png", "resources/own.png"}) {
        files::write(folder + name,
                     "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>");
    }
    EXPECT_FALSE(Texture::loadStored("sent.png"));
    EXPECT_TRUE(Texture::loadStored("resources/own.png"));
    EXPECT_TRUE(Texture::load("own.png"));
}

// --- The cache

TEST(TextureTest, KeepsOnePerNameUntilNobodyUsesIt)
{
    namespace fs = std::filesystem;
    const TempFolder folder;
    files::setResourceFolders({folder});
    files::setWritableFolder(folder);
    display().setContentScale(2);
    files::write(folder + "a.png", png(makePixels(20, 10)));
    files::write(folder + "broken.png", "no picture");

    EXPECT_FALSE(Texture::load("b.png"));
    files::write(folder + "b.png", png(makePixels(1, 1)));
    EXPECT_TRUE(Texture::load("b.png"));  // it may have been downloaded since
    EXPECT_FALSE(Texture::load("broken.png"));
    EXPECT_FALSE(Texture::loadStored(
        "../" + fs::path(folder + "a.png").parent_path().filename().string() + "/a.png"));
    EXPECT_FALSE(Texture::decode(std::as_bytes(std::span("GIF89a, cut off"))));

    Ref<Texture> used = Texture::load("a.png");
    ASSERT_TRUE(used);
    EXPECT_EQ(used->size(), (Size{10, 5}));  // without any window
    EXPECT_EQ(Texture::load("a.png"), used);
    Texture::freeUnused();
    EXPECT_EQ(Texture::load("a.png"), used);
    Texture::forget("a.png");
    EXPECT_FALSE(Texture::load("a.png") == used);
    const Weak<Texture> unused = Texture::load("a.png");
    Texture::freeUnused();
    EXPECT_FALSE(unused);

    used = Texture::loadStored("a.png");
    EXPECT_EQ(Texture::loadStored("a.png"), used);
    fs::last_write_time(folder + "a.png", fs::file_time_type::clock::now() - std::chrono::hours(1));
    files::write(folder + "a.png", png(makePixels(40, 10)));
    EXPECT_EQ(Texture::loadStored("a.png")->size(), (Size{20, 5}));
    files::remove(folder + "a.png");
    EXPECT_FALSE(Texture::loadStored("a.png"));

    Texture::freeUnused();
    display() = Display();
}

// Pictures are added and freed in any order: none may overlap, and all space can be used again.
TEST(ShelvesTest, GivesSpaceOnceAndTakesItBack)
{
    constexpr int kSide = 256;
    Shelves shelves(kSide, kSide);
    std::vector<char> used(kSide * kSide);
    std::vector<Box> taken;
    std::mt19937 random(1);
    const auto fill = [&used](const Box& box, char before, char after) {
        for (int y = box.y; y < box.y + box.height; ++y) {
            for (int x = box.x; x < box.x + box.width; ++x) {
                ASSERT_EQ(used[y * kSide + x], before);
                used[y * kSide + x] = after;
            }
        }
    };
    const auto giveBack = [&](std::size_t index) {
        shelves.giveBack(taken[index]);
        fill(taken[index], 1, 0);
        taken.erase(taken.begin() + static_cast<std::ptrdiff_t>(index));
    };
    for (int i = 0; i < 5000; ++i) {
        if (const auto box = shelves.take(1 + random() % 60, 1 + random() % 40)) {
            fill(*box, 0, 1);
            taken.push_back(*box);
        }
        if (i % 3 != 0 && !taken.empty()) giveBack(random() % taken.size());
    }
    EXPECT_GT(std::count(used.begin(), used.end(), 1), kSide * kSide / 2);
    while (!taken.empty()) {
        giveBack(random() % taken.size());
    }
    EXPECT_TRUE(shelves.isEmpty());
    EXPECT_TRUE(shelves.take(kSide, kSide));
}
