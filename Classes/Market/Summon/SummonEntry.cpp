#include "Classes/Market/Summon/SummonEntry.h"

#include <algorithm>
#include <array>
#include <utility>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Common/Summon/SummonAnimation.h"
#include "GameLibs/Common/Trades.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr Vec kEndedTextPart{0, 0.15f};  // of the popup's size, from its middle

}  // namespace

void SummonEntry::proc()
{
    if (AdventureUtility::checkMonsterOver(_user) && isUndisturbed())
        AdventureUtility::viewMonsterOverPopUp();
}

// --- Back from the result screen

void SummonEntry::resumeAfterResults()
{
    const std::optional<LotGachaData> again = std::exchange(_summon.again, {});
    if (!again) _summon.forgetCollabo();
    if (cameFrom() != place::kSummonMonsterAnimation) return;
    if (_game.panelMissionAchieved) return createPanelAction(*this, {});
    if (again) return offerAgain(*again);
    MonstersQuestPopup::viewNewReleasePopup(*this);
}

void SummonEntry::offerAgain(const LotGachaData& gacha)
{
    if (AdventureUtility::checkMonsterOver(_user)) return;
    const bool isGold = gacha.summon == LotGachaData::Gold;
    const Payment payment = SummonMonsterCommon::payment(gacha);
    if (isGold && (payment.isFree || !canPay(_user.me, payment))) return;

    const bool isEleven = !isGold && _elevens == Elevens::Everywhere &&
                          _game.settings.gachaReal10.find(gacha.slot).eleven;
    viewConfirmation(gacha, !gacha.isTenPull ? Variant::Once
                            : isEleven       ? Variant::Eleven
                                             : Variant::Ten);
}

// --- From the choice to the draw

void SummonEntry::pushSummon(const LotGachaData& gacha)
{
    if (!isUndisturbed() || AdventureUtility::checkMonsterOver(_user)) return;
    playSound(sound::kPress);
    if (gacha.summon == LotGachaData::Gold) return viewConfirmation(gacha, Variant::TenOrOnce);
    if (gacha.summon == LotGachaData::Collabo) engine::log("push collabo : %d", gacha.slot);
    refreshOffers({Setting::GachaReal10}, [this, gacha] {
        const TenPull offer = _game.settings.gachaReal10.find(gacha.slot);
        const bool mayBeEleven =
            gacha.summon == LotGachaData::Stone || _elevens == Elevens::Everywhere;
        if (offer.eleven && mayBeEleven) return viewConfirmation(gacha, Variant::ElevenOrOnce);
        viewConfirmation(gacha, offer.campaign ? Variant::TenOrOnce : Variant::Once);
    });
}

void SummonEntry::pushTrade()
{
    if (!isUndisturbed()) return;
    chooseScreen(place::kGachaPointTrade);
}

// Ten-pulls, eleven-pulls and their discounts are offered for a limited time, so the server is
// asked each time.
void SummonEntry::refreshOffers(const std::vector<Setting>& kinds, std::function<void()> done)
{
    _game.getServerTime();
    for (const Setting kind : kinds) {
        _game.settings.createSettingData(kind);
    }
    const auto hasCome = [this](Setting kind) {
        return _game.settings.checkSettingRequestData(kind, _game.getSystemTime());
    };
    connecting(this)
        .until([=, this] {
            return _game.checkServerTimeRequestData() && std::ranges::all_of(kinds, hasCome);
        })
        .then(std::move(done));
}

void SummonEntry::viewConfirmation(const LotGachaData& gacha, Variant variant)
{
    using namespace SummonMonsterCommonPopup;
    _summon.setLotGachaData(gacha);
    switch (gacha.summon) {
        case LotGachaData::Stone:
            viewSummonByAPPopUp(variant);
            break;
        case LotGachaData::Gold:
            viewSummonByGoldPopUp(variant);
            break;
        case LotGachaData::Collabo:
            viewSummonByCollaboPopUp(gacha.slot, variant);
            break;
    }
    const auto payments = [gacha] {
        return std::array{SummonMonsterCommon::payment(gacha.single()),
                          SummonMonsterCommon::payment(gacha.tenPull())};
    };
    const auto act = [=, this, told = payments()](PopUpButton pressed) {
        // A pack that makes summons cheaper may have run out while the question was open.
        if (pressed != PopUpButton::Cancel && payments() != told)
            return viewConfirmation(gacha, variant);
        actOnConfirmation(gacha, variant, pressed);
    };
    CommonPopUp::getInstance().onPress({this, act});
}

void SummonEntry::actOnConfirmation(const LotGachaData& gacha, Variant variant, PopUpButton pressed)
{
    if (pressed == PopUpButton::Cancel) {
        playSound(sound::kCancel);
        return MonstersQuestPopup::viewNewReleasePopup(*this);
    }
    const bool isEleven = pressed == PopUpButton::Summon11;
    const LotGachaData chosen =
        isEleven || pressed == PopUpButton::Summon10 ? gacha.tenPull() : gacha.single();
    const Payment asked = SummonMonsterCommon::payment(chosen);
    if (!canPay(_user.me, asked)) return chooseScreen(place::kStoneBuy);
    playSound(sound::kConfirm);
    if (!chosen.isTenPull) return lotMonsterResult(chosen);

    std::vector<Setting> kinds{Setting::GachaDiscount};
    if (chosen.summon != LotGachaData::Gold) kinds.push_back(Setting::GachaReal10);
    refreshOffers(kinds, [=, this, offers = _game.settings.gachaReal10] {
        if (!isOffered(chosen, isEleven)) return viewOfferEnded(isEleven);
        // A discount, or what a badge promises, may have ended while the question was open.
        if (SummonMonsterCommon::payment(chosen) != asked || _game.settings.gachaReal10 != offers)
            return viewConfirmation(gacha, variant);
        lotMonsterResult(chosen);
    });
}

bool SummonEntry::isOffered(const LotGachaData& tenPull, bool isEleven) const
{
    if (tenPull.summon == LotGachaData::Gold) return true;
    const TenPull offer = _game.settings.gachaReal10.find(tenPull.slot);
    return isEleven ? offer.eleven : offer.campaign;
}

void SummonEntry::viewOfferEnded(bool isEleven)
{
    const auto closed = [this] {
        if (_game.panelMissionAchieved) return createPanelAction(*this, {});
        if (showLoginStampIfDue()) return;
        MonstersQuestPopup::viewNewReleasePopup(*this);
    };
    const Vec place = LayoutUtility::placeOn(CommonPopUp::getInstance().frame(), kEndedTextPart);
    showNotice(popupText(isEleven ? "EndGachaReal11" : "EndGachaReal10"), {this, closed},
               PopUpButton::Close, sound::kPress, {.place = place});
}

void SummonEntry::lotMonsterResult(const LotGachaData& gacha)
{
    // A collaboration may have ended since the summons were loaded.
    if (gacha.summon == LotGachaData::Collabo &&
        !_game.settings.getCollaboGacha(gacha.slot).window.holdsToEnd(_game.getSystemTime()))
        return viewSaleEnded({this, [this] { openScreen(place::kSummonMonsterLoading); }});

    achievePanelMission(mission::kSummon);
    _summon.setLotGachaData(gacha);
    _summon.connectLotGacha();
    SummonAnimation::prepare();
    connecting(this).until([this] { return _summon.checkConnectLotGacha(); }).then([this] {
        openScreen(place::kSummonMonsterAnimation);
    });
}
