#include "Classes/Market/Summon/SummonMonster.h"

#include "Classes/Market/Summon/SummonButton.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr float kRowHeight = 72;
constexpr SummonButtonLook kRowLook{"cellBg9.png", redText(18), 0, 0.1f};
constexpr Vec kBannerAnchor{0.5f, 0.515f};
constexpr Vec kNewMarkPart{0.5f, 0.9f};  // of the plate's size
constexpr float kNewMarkJump = 5;        // points

}  // namespace

void SummonMonster::init()
{
    greet(*_stage, "SummonMonster");
    showMarket(*_stage, generalText("SummonMonster"));

    addSummonButton({LotGachaData::Stone});
    addSummonButton({LotGachaData::Gold});
    for (const auto& [slot, collabo] : _game.settings.collaboGacha) {
        if (collabo.on) addSummonButton({LotGachaData::Collabo, slot});
    }
    if (_summon.holding.isTradeOpen()) addTradeButton();
    for (const CampaignBanner& campaign : listCampaignBanners(CampaignScreen::Summon)) {
        addBanner(campaign);
    }
    scrollTakeOver(
        add(RowList::create(this, {.count = [this] { return _rows.size(); },
                                   .create = [this](std::size_t i) { return _rows[i].create(); },
                                   .chosen = [this](std::size_t i) { tableCellTouched(i); },
                                   .rowHeight = kRowHeight,
                                   .align = RowList::Align::Top})));
    resumeAfterResults();
}

void SummonMonster::leave()
{
    // The result screen removes the merchant's bust itself, once it has faded to black.
    if (next() != place::kSummonMonsterAnimation) _stage->removeCharacterFaceUp();
}

void SummonMonster::tableCellTouched(std::size_t index)
{
    // The log counts the rows from the bottom.
    engine::log("cell touched at index: %i", static_cast<int>(_rows.size() - 1 - index));
    _rows[index].push();
}

void SummonMonster::addSummonButton(const LotGachaData& gacha)
{
    _rows.push_back({[gacha] { return createSummonPlate(gacha, kRowLook); },
                     [this, gacha] { pushSummon(gacha); }});
}

void SummonMonster::addTradeButton()
{
    const auto create = [this] {
        const Ref<Sprite> plate = createPlate(picture::kRow, generalText("PointTrade"),
                                              purpleText(18), 0, createPicture("throwItem7.png"));
        if (_user.gachaPoints.isNew()) {
            addPicture(*plate, "new.png", LayoutUtility::placeOn(*plate, kNewMarkPart))
                ->run(repeatForever(jumpBy(1, {}, kNewMarkJump)));
        }
        return plate;
    };
    _rows.push_back({create, [this] { pushTrade(); }});
}

void SummonMonster::addBanner(const CampaignBanner& campaign)
{
    const auto create = [campaign] {
        const Ref<Sprite> banner = campaign.createRow(kRowHeight);
        banner->setAnchor(kBannerAnchor);
        return banner;
    };
    _rows.push_back({create, [this, campaign] { pushBanner(campaign); }});
}

void SummonMonster::pushBanner(const CampaignBanner& campaign)
{
    if (!isUndisturbed()) return;
    playSound(sound::kPress);
    campaign.openPage(baseLayer());
}
