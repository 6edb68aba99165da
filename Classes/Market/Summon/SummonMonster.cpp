#include "Classes/Market/Summon/SummonMonster.h"

#include "Classes/Market/Summon/SummonButton.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kSummonCampaigns = 2;  // the screen's number in the campaign list

constexpr float kRowHeight = 72;
constexpr SummonButtonLook kLook{"cellBg9.png", redText(18), 0};
constexpr Vec kBannerAnchor{0.5f, 0.515f};
constexpr Vec kNewMarkPlace{0.5f, 0.9f};  // in parts of the row's plate
constexpr float kNewMarkJump = 5;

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
    for (const CampaignBanner& campaign : listCampaignBanners(kSummonCampaigns)) {
        addBanner(campaign);
    }
    add(RowList::create(this, {.count = [this] { return _rows.size(); },
                               .create = [this](std::size_t i) { return _rows[i].create(); },
                               .chosen = [this](std::size_t i) { _rows[i].push(); },
                               .rowHeight = kRowHeight,
                               .align = RowList::Align::Top}));
    resumeAfterResults();
}

void SummonMonster::leave()
{
    // The result screen takes the merchant's bust away itself, in the dark.
    if (next() != place::kSummonMonsterAnimation) _stage->removeCharacterFaceUp();
}

void SummonMonster::addSummonButton(const LotGachaData& gacha)
{
    _rows.push_back({[gacha] { return createSummonPlate(gacha, kLook); },
                     [this, gacha] { pushSummon(gacha); }});
}

void SummonMonster::addTradeButton()
{
    const auto create = [this] {
        const Ref<Sprite> plate = createPlate("cellBg.png", generalText("PointTrade"),
                                              purpleText(18), 0, createPicture("throwItem7.png"));
        if (_user.gachaPoints.isNew()) {
            addPicture(*plate, "new.png", LayoutUtility::placeOn(*plate, kNewMarkPlace))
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
    if (!isFree()) return;
    playSound(sound::kPress);
    campaign.openPage(baseLayer());
}
