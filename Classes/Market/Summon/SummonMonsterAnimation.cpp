#include "Classes/Market/Summon/SummonMonsterAnimation.h"

#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Common/Summon/SummonAnimation.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kFooterShadePlace{55, 0};  // beside the return button
constexpr std::uint8_t kFooterShadeOpacity = 200;

}  // namespace

void SummonMonsterAnimation::init()
{
    _stage->resetBg(kMarketBackground);
    _animation = baseLayer().add(SummonAnimation::create(*this, *_stage));
    dataCopy(_summon.results());
    if (_animation->viewPrevAnimasion(_summon.lotGacha().kind())) {
        _game.lockFooter(this);
    } else {
        openScreen(_summon.getUISubScene());
    }
}

void SummonMonsterAnimation::proc()
{
    _animation->proc();
}

void SummonMonsterAnimation::leave()
{
    _animation->removeAnimationObject();
}

void SummonMonsterAnimation::AfterAnimationAfterProc()
{
    addAgainButton();
    // The entry screen must show a panel mission that the draw has achieved: no other way leads on.
    if (_game.panelMissionAchieved) {
        const Size footer{size().width, kFooterHeight};
        addAt(*_animation, make<ColorLayer>(kBlack, kFooterShadeOpacity, footer),
              kFooterShadePlace);
    } else {
        _game.unlockFooter(this);
        _animation->offerSharing(place::kSummonMonsterLoading);
    }
    _animation->add(ReturnButton::create({this, [this] { returnToSummons(); }}));
}

// A lack of stones is no obstacle here: the confirmation leads to the shop.
void SummonMonsterAnimation::addAgainButton()
{
    if (_summon.lotPayment().isFree) return _animation->addEndButton(generalText("Close"));
    const LotGachaData& gacha = _summon.lotGacha();
    const bool lacksGold = gacha.summon == LotGachaData::Gold &&
                           _user.me.gold < SummonMonsterCommon::prices().priceOf(gacha);
    _animation->addEndButton(generalText(lacksGold ? "ShortageGold" : "Again"), !lacksGold);
}

void SummonMonsterAnimation::AnimationEndAfterProc()
{
    if (!_summon.lotPayment().isFree) _summon.again = _summon.lotGacha();
    openScreen(_summon.getUISubScene());
}

void SummonMonsterAnimation::returnToSummons()
{
    returnScene(_summon.getUISubScene());
}
