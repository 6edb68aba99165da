#include "Classes/Market/Summon/SummonMonsterLoading.h"

#include <utility>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/PopUps/Connecting.h"

namespace {

// Where the connecting bar holds for each wait, in percent.
constexpr float kTimeMark = 20;
constexpr float kHoldingMark = 42;
constexpr float kSettingsMark = 75;
constexpr float kUiMark = 86;
constexpr float kBannersMark = 97;

}  // namespace

void SummonMonsterLoading::init()
{
    _stage->removeCharacter(kEverybody);
    _stage->removeHeadLine();
    _stage->removeCharacterFaceUp();
    _stage->resetBg(kMarketBackground);
}

// The loading begins here and not in init(): proc() first runs when the change of area is over.
void SummonMonsterLoading::proc()
{
    if (std::exchange(_hasBegun, true)) return;
    if (AdventureUtility::checkMonsterOver(_user)) return AdventureUtility::viewMonsterOverPopUp();
    funcFirst();
    funcLoading();
}

void SummonMonsterLoading::funcFirst()
{
    _game.getServerTime();
    _game.settings.createGachaProbabilitySettingData();
    _game.settings.createSettingData(Setting::CollaboGacha);
    _game.settings.createSettingData(Setting::GachaDiscount);
    _summon.holding.requestCheckGachaPointDate();
    _uiSettings.ask();
}

void SummonMonsterLoading::funcLoading()
{
    GachaPointHolding& holding = _summon.holding;
    connecting(this)
        .until([this] { return _game.checkServerTimeRequestData(); }, kTimeMark)
        .until(
            [this, &holding] {
                return holding.checkRequestCheckGachaPointDate(_game.getSystemTime());
            },
            kHoldingMark)
        .then([this, &holding] {
            if (holding.isTradeOpen()) _user.gachaPoints.createUserGachaPointData(holding.id());
        })
        .until([this] { return _user.gachaPoints.checkSelect() && checkSettings(); }, kSettingsMark)
        .until([this] { return checkConnectGachaUI(); }, kUiMark)
        .until([this] { return _summon.newMonsters.check(); })
        .until([this] { return checkBanners(); }, kBannersMark)
        .then([this] { openScreen(_summon.getUISubScene()); });
}

bool SummonMonsterLoading::checkSettings()
{
    const std::time_t now = _game.getSystemTime();
    SettingData& settings = _game.settings;
    return settings.checkGachaProbabilitySettingRequestData(now) &&
           settings.checkSettingRequestData(Setting::CollaboGacha, now) &&
           settings.checkSettingRequestData(Setting::GachaDiscount, now);
}

bool SummonMonsterLoading::checkConnectGachaUI()
{
    return _uiSettings.check([this](const Reply& reply) {
        _summon.uiData = GachaUIData(reply);
        if (_summon.uiData.isCatalogue()) _banners.connectGacheBanner(_summon.uiData.bannerFiles());
        for (const unsigned monster :
             _summon.uiData.pickups(_game.settings.collaboGacha, _game.getSystemTime())) {
            _summon.newMonsters.want(monster);
        }
    });
}

bool SummonMonsterLoading::checkBanners()
{
    if (!_banners.checkConnectGachaBanner()) return false;
    std::vector<std::string> pictures{"apkpackPosterBg.png"};
    for (const std::string& name : _summon.uiData.bannerFiles()) {
        pictures.push_back(kGachaBannerFolder + name);
    }
    if (_summon.uiData.isCatalogue()) engine::Texture::loadAhead(pictures);
    return true;
}
