#pragma once

#include "Classes/Market/MarketVisit.h"
#include "Classes/Market/Summon/SummonMonsterCommonPopup.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"

// The base of the two screens that offer summons, the list and the catalogue. It leads from a
// chosen summon through its confirmation and the draw to the result screen, and picks up again
// when the player returns from there.
class SummonEntry : public SubScene
{
public:
    // Opens the box-full notice when it is due.
    void proc() override;

protected:
    // The list offers an eleven-pull only in the stone summon's first confirmation.
    enum class Elevens { FirstStoneOffer, Everywhere };

    SummonEntry(MarketVisit& visit, Elevens elevens) : _summon(visit.summon), _elevens(elevens) {}

    // Call at the end of init(). After a draw, shows the panel board, the confirmation that "Again"
    // asked for, or the quests that the new monsters have opened.
    void resumeAfterResults();

    void pushSummon(const LotGachaData& gacha);
    void pushTrade();

    SummonMonsterCommon& _summon;

private:
    using Variant = SummonMonsterCommonPopup::Variant;

    void offerAgain(const LotGachaData& gacha);
    void refreshOffers(const std::vector<Setting>& kinds, std::function<void()> done);
    void viewConfirmation(const LotGachaData& gacha, Variant variant);
    void actOnConfirmation(const LotGachaData& gacha, Variant variant, PopUpButton pressed);
    bool isOffered(const LotGachaData& tenPull, bool isEleven) const;
    void viewOfferEnded(bool isEleven);
    void lotMonsterResult(const LotGachaData& gacha);

    const Elevens _elevens;
};
