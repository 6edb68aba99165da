#include <filesystem>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/LoginRewards.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/MonsterSheet.h"
#include "GameLibs/Pictures/NameImages.h"
#include "GameLibs/Pictures/Stars.h"
#include "tests/GameLibs/GameData/GameStage.h"

using namespace engine;

namespace {

class PicturesTest : public GameStage
{
protected:
    PicturesTest() : GameStage("MONSTER_TYPE_MAX@6,MONSTER_RARITY_TYPE_LEGEND_RARE@6") {}

    void SetUp() override
    {
        GameStage::SetUp();
        usePictures(paths::kResources);
    }

    // Puts a picture where a download would.
    static void store(const std::string& path)
    {
        const std::string file = files::writableFolder() + path;
        files::makeFolder(std::filesystem::path(file).parent_path());
        ASSERT_TRUE(files::write(file, files::readResource("badge.png").value_or("")));
    }
    // The texts and picture names of a node and its children, from back to front.
    static std::vector<std::string> captions(const Node& node)
    {
        std::vector<std::string> all;
        if (!node.caption().empty()) all.push_back(node.caption());
        for (const Ref<Node>& child : node.children()) {
            const auto below = captions(*child);
            all.insert(all.end(), below.begin(), below.end());
        }
        return all;
    }
    static bool shows(const Node& node, const std::string& caption)
    {
        const auto all = captions(node);
        return std::find(all.begin(), all.end(), caption) != all.end();
    }
};

using Captions = std::vector<std::string>;

}  // namespace

TEST_F(PicturesTest, TheApplicationsPicturesComeBeforeDownloadedOnes)
{
    store("image/item/icon/1001.png");
    store("image/item/icon/7.png");
    store("image/item/icon/7On.png");
    EXPECT_EQ(createPicture(kItemPicture, 1001)->caption(), "itemIcon1001.png");
    EXPECT_EQ(createPicture(kItemPicture, 7)->caption(), "image/item/icon/7.png");
    EXPECT_EQ(createPicture(kItemPicture, 7, "On")->caption(), "image/item/icon/7On.png");
    EXPECT_FALSE(createPicture(kItemPicture, 7, "Off"));
    EXPECT_FALSE(createPicture(kItemPicture, 0));
}

TEST_F(PicturesTest, NamesMayBePictures)
{
    store("image/character/skill/name/5.png");
    store("image/character/spnamedatail/5.png");
    store("image/character/avatar/skillAvatar8.png");
    store("image/UI/headline/itemName/7.png");
    EXPECT_EQ(createSkillNameImage(_SkillData{.id = 5})->caption(),
              "image/character/skill/name/5.png");
    EXPECT_FALSE(createSkillInfoImage(_SkillData{.id = 5}));
    EXPECT_TRUE(createSkillNameImage(_UrSkillData{.id = 5}, true));
    EXPECT_FALSE(createSkillNameImage(_UrSkillData{.id = 5}, false));
    EXPECT_TRUE(createAvatarSkillName({.id = 2, .skillId = 8}));
    EXPECT_EQ(createHeadlinePath(kItemHeadline, 7), "image/UI/headline/itemName/7.png");
    EXPECT_EQ(createHeadlinePath(kMonsterHeadline, 7), "");
}

// Screens put the icons of the hero and of belongings in their places without asking.
TEST_F(PicturesTest, AnIconIsThereWithoutItsPicture)
{
    store("image/character/avatar/iconAvatar2.png");
    EXPECT_EQ(createAvatarIcon(2)->caption(), "image/character/avatar/iconAvatar2.png");
    EXPECT_EQ(createAvatarIcon(3)->caption(), "characterIcon1.png");
    EXPECT_EQ(captions(*createFramed(nullptr, "none.png", "iconFrame0.png")),
              Captions{"iconFrame0.png"});
}

// --- Monsters

TEST_F(PicturesTest, AMonstersFrameTellsItsTribeAndRarity)
{
    store("image/character/icon/7.png");
    store("image/character/icon/8.png");
    const struct
    {
        int kind, type, rarity;
        const char* base;
        const char* frame;
    } cases[] = {
        {2, 2, 3, "iconBase1.png", "iconFrame2_3.png"},
        {2, 1002, 3, "iconBase2.png", "iconFrame2_3_dark.png"},
        {2, 2, 7, "iconBase1.png", "iconFrame0.png"},
        {1, 0, 1, "iconBase1.png", "iconFrame0.png"},
        {0, 0, 0, "iconBase0.png", "iconFrame0.png"},
    };
    for (const auto& [kind, type, rarity, base, frame] : cases) {
        const _CharacterData monster{.image = 7, .kind = kind, .type = type, .rarity = rarity};
        EXPECT_EQ(captions(*createIcon(monster)),
                  (Captions{base, "image/character/icon/7.png", frame}));
    }
    EXPECT_EQ(captions(*createIcon({.image = 7}, 8))[1], "image/character/icon/8.png");
}

TEST_F(PicturesTest, ABustFallsBackToTheUsualPoseAndThenToTheHero)
{
    store("image/character/bust/7_2.png");
    store("image/character/bust/7.png");
    const auto bust = [](unsigned image, int pose) {
        return createBust({.image = image}, pose)->caption();
    };
    EXPECT_EQ(bust(7, 2), "image/character/bust/7_2.png");
    EXPECT_EQ(bust(7, 1), "image/character/bust/7.png");
    EXPECT_EQ(bust(8, 1), "characterBust1.png");
    EXPECT_EQ(bust(0, 0), "characterBust1.png");
}

TEST_F(PicturesTest, AMonstersDetailsShowItsGrowth)
{
    const _ItemData none;
    const _CommandData cut{.id = 1, .name = "cut"};
    const _CommandData block{.id = 2, .name = "block"};
    const _UrSkillData urSkill;
    const _SkillData skill{.id = 3, .name = "roar"};
    MonsterSheet detail{
        .level = 4,
        .maxLevel = 5,
        .plus = 9,
        .plusMax = 10,
        .experience = 300,
        .nextExperience = 1500,
        .urSkill = urSkill,
        .skill = skill,
        .weapon = {none, 1, 2, cut},
        .guard = {none, 3, 4, block},
    };
    const auto growing = createDetailSprite(detail);
    EXPECT_TRUE(shows(*growing, "roar"));
    EXPECT_TRUE(shows(*growing, generalText("None")));  // no ultimate skill
    EXPECT_TRUE(shows(*growing, "9/10"));
    EXPECT_TRUE(shows(*growing, generalText("ExpNext") + "：1,200"));

    detail.level = 5;
    detail.plus = 10;
    const auto grown = createDetailSprite(detail);
    EXPECT_TRUE(shows(*grown, generalText("Evol") + " ：" + generalText("End") + " "));
    EXPECT_TRUE(shows(*grown, generalText("ExpNext") + "：0"));
}

// --- Items

TEST_F(PicturesTest, TheHeapOfALoginRewardGrowsWithIt)
{
    const MasterData& master = MasterData::getInstance();
    const struct
    {
        int type;
        int amount;
        const char* picture;
    } heaps[] = {
        {1, 301, "itemIconCoin1.png"},  {1, 302, "itemIconCoin2.png"},
        {1, 5001, "itemIconCoin4.png"}, {1, 5002, "itemIconCoin5.png"},
        {2, 5, "buttonBuyStone0.png"},  {2, 6, "buttonBuyStone1.png"},
        {2, 90, "buttonBuyStone4.png"}, {2, 91, "buttonBuyStone5.png"},
    };
    for (const auto& [type, amount, picture] : heaps) {
        EXPECT_EQ(LoginRewards::createIcon(type, amount, master)->caption(), picture) << amount;
    }
    EXPECT_FALSE(LoginRewards::createIcon(10, 1, master));
    EXPECT_EQ(LoginRewards::createName(10, 1, master), "");
}

TEST_F(PicturesTest, CountsAndStarsAreWritten)
{
    const std::pair<int, const char*> stars[] = {
        {-1, ""}, {0, ""}, {5, "★★★★★"}, {6, "★★★★★\n★"}, {11, "★★★★★\n★★★★★\n★"}};
    for (const auto& [rarity, text] : stars) {
        EXPECT_EQ(createRarityStar(rarity), text);
    }
    EXPECT_EQ(createPlusNumStr(1234), "+ 1,234");
    EXPECT_EQ(createPlusNumStr(0), "");
    EXPECT_EQ(createNumStr(1234), "1,234個");
    EXPECT_EQ(createNumStr(-1), "");
}

TEST_F(PicturesTest, TwoRowsOfStarsTakeMoreRoom)
{
    const auto build = [this](int rarity) {
        return createItemDetail(*scene, {0, 100}, {.id = 1, .kind = 2, .rarity = rarity}, 1, 2, 3);
    };
    const Stats one = build(5);
    const Stats two = build(6);
    const float line = statHeight();
    EXPECT_FLOAT_EQ(one.rarity->position().y, 100);
    EXPECT_FLOAT_EQ(one.attack->position().y, 100 - line - 3);
    EXPECT_FLOAT_EQ(two.rarity->position().y, 100 + line);
    EXPECT_FLOAT_EQ(two.attack->position().y, 100 - line / 2 - 3);
    EXPECT_FALSE(createItemDetail(*scene, {}, {.id = 1, .kind = 1, .rarity = 2}, 0, 0, 0).attack);
}

TEST_F(PicturesTest, TribesThatCannotCarryAnItemAreDimmed)
{
    const _ItemData bow{.id = 1, .kind = 2, .tribes = {2, 6}};
    createTribeLimit(*scene, bow, {});
    const auto& names = scene->children();
    ASSERT_EQ(names.size(), 6u);
    for (std::size_t i = 0; i < names.size(); ++i) {
        EXPECT_EQ(names[i]->color() == purpleText(11).color, i == 1 || i == 5) << i;
    }
}

TEST_F(PicturesTest, AnItemCanBeASwitch)
{
    EXPECT_FALSE(createItemOnOffButton({.image = 1001}, {}));
    const auto button = createItemOnOffButton({.image = 200'102}, {});
    EXPECT_EQ(button->look().normal->caption(), "itemIcon200102Off.png");
    button->setIndex(1);
    EXPECT_EQ(button->look().normal->caption(), "itemIcon200102On.png");
}
