#include "Classes/Status/SendFeed/RareFeedIndex.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr Vec kMenuPart{0.5f, 0.4f};  // as parts of the window
constexpr float kBandBelowTop = 130;
constexpr float kPostMargin = 20;

// As parts of the band.
constexpr Vec kIconPart{0.2f, 0.5f};
constexpr Vec kNamePart{0.32f, 0.68f};
constexpr Vec kStarsPart{0.32f, 0.28f};
constexpr float kNameWidth = 0.62f;
constexpr float kNameScale = 0.7f;

const char* headlineOf(int rarity)
{
    if (rarity == define("MONSTER_RARITY_TYPE_ULTRA_RARE")) return "UltraRareFeed";
    if (rarity == define("MONSTER_RARITY_TYPE_LEGEND_RARE")) return "LegendRareFeed";
    return "RareFeed";
}

}  // namespace

bool RareFeedScreen::addMonsterBand(const std::string& headline)
{
    if (_monster.id == 0) {
        openScreen(place::kStatusMenu);
        return false;
    }
    addHeadline(headline);
    Sprite* const band = addPicture(*this, "statusInfoTitleBg.png",
                                    {size().width / 2, size().height - kBandBelowTop});
    addAt(*band, createIcon(_monster), placeOn(*band, kIconPart));
    ExLabel* const name = addAt(*band, createNameLabel(_monster), placeOn(*band, kNamePart));
    name->setAnchor(pivot::kLeft);
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, band->size().width * kNameWidth);
    addLabel(*band, CPPMyStd::strReplace(createRarityStar(_monster.rarity), "\n", ""),
             yellowText(12), placeOn(*band, kStarsPart), pivot::kLeft);
    return true;
}

void RareFeedIndex::init()
{
    log("monsterID:%u", _monster.id);
    log("Rarity:%d", _monster.rarity);
    if (!addMonsterBand(generalText(headlineOf(_monster.rarity)))) return;
    const Place back = _user.rareFeed.back;
    addReturnButtonToArea(back);
    std::vector<MenuButton> buttons =
        serviceButtons(place::kRareFeedLine, place::kRareFeedTwitter, place::kRareFeedFacebook);
    buttons.push_back({generalText("Return"), [this, back] { returnToArea(back); }});
    addButtonColumn(buttons, placeOn(*this, kMenuPart), kButtonSpacing);
}

void RareFeedPost::init()
{
    if (!addMonsterBand(captionOf(_service))) return;
    const std::string text = generalText("MonsterRarity" + std::to_string(_monster.rarity) + "_1") +
                             "「" + _monster.name + "」" + generalText("SendRareFeedGet");
    addPost(_service, text, *addPicture(*this, "feedBox.png", middleOf(*this)), kPostMargin,
            place::kRareFeedIndex);
}
