#include "Classes/Market/Summon/SummonButton.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/BoostIcon.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using LayoutUtility::placeOn;
using namespace engine;

namespace {

constexpr char kCollaboFolder[] = "image/collaboGacha/";
constexpr TextStyle kTitleStyle = purpleText(18);

// Parts of the plate's size.
constexpr Vec kIconPart{0.15f, 0.5f};
constexpr float kTitleWidthPart = 0.54f;
constexpr Vec kOddsBadgePart{0.5f, 0.9f};

Ref<Sprite> createCollaboIcon(const std::string& name)
{
    const bool isUsable = !name.empty() && name.find("..") == name.npos;
    const std::string path = kCollaboFolder + name;
    const Ref<Texture> picture = isUsable ? findPicture(path, path) : nullptr;
    return picture ? make<Sprite>(picture) : createPicture(picture::kStone);
}

Ref<Sprite> createBarePlate(const LotGachaData& gacha, const SummonButtonLook& look)
{
    if (gacha.summon == LotGachaData::Stone) {
        return createPlate(look.stoneBackground, generalText("SummonStone"), kTitleStyle,
                           look.titleOffset, createPicture(picture::kStone));
    }
    if (gacha.summon == LotGachaData::Gold) {
        return createPlate(picture::kRow, generalText("SummonGold"), kTitleStyle, look.titleOffset,
                           createPicture("campaignGold.png"));
    }
    const _CollaboGachaData collabo = GameData::getInstance().settings.getCollaboGacha(gacha.slot);
    return createPlate("cellBg3.png",
                       collabo.title.empty() ? generalText("CollaboSummon") : collabo.title,
                       look.collaboTitle, look.titleOffset, createCollaboIcon(collabo.image));
}

}  // namespace

Ref<Sprite> createPlate(const std::string& background, const std::string& title,
                        const TextStyle& style, float titleOffset, const Ref<Sprite>& icon)
{
    const Ref<Sprite> plate = createPicture(background);
    ExLabel* const label = addLabel(*plate, title, style, middleOf(*plate) + Vec{titleOffset, 0});
    LayoutUtility::fitWidth(*label, kTitleWidthPart * plate->size().width + 2 * titleOffset);
    addAt(*plate, icon, placeOn(*plate, kIconPart));
    return plate;
}

Ref<Sprite> createSummonPlate(const LotGachaData& gacha, const SummonButtonLook& look)
{
    const GameData& game = GameData::getInstance();
    const Ref<Sprite> plate = createBarePlate(gacha, look);
    const bool isGold = gacha.summon == LotGachaData::Gold;
    if (isOddsUp(game.settings, gacha, game.getSystemTime())) {
        const Ref<Node> badge =
            isGold ? BoostIcon::create(BoostIcon::Summon) : createPicture("gachaSR3.png");
        // The better odds may end while the player looks.
        const auto check = [&game, gacha, node = badge.get()] {
            node->setVisible(isOddsUp(game.settings, gacha, game.getSystemTime()));
        };
        badge->run(repeatForever(sequence(wait(1), call(badge.get(), check))));
        addAt(*plate, badge, placeOn(*plate, kOddsBadgePart));
    }
    if (isGold && UserData::getInstance().me.freeGoldSummons != 0) {
        addPicture(*plate, "gachaFree.png", placeOn(*plate, {look.freeBadgeX, kOddsBadgePart.y}));
    }
    return plate;
}
