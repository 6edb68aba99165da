#include "Classes/Market/Summon/SummonMonsterCommon.h"

#include <algorithm>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

Place SummonMonsterCommon::getUISubScene() const
{
    return uiData.isCatalogue() ? place::kSummonMonsterCatalog : place::kSummonMonster;
}

SummonPrices SummonMonsterCommon::prices()
{
    return {GameData::getInstance().settings, AdventureUtility::activePack(),
            UserData::getInstance().me.level};
}

Tickets SummonMonsterCommon::tickets(const LotGachaData& gacha)
{
    const UserData& user = UserData::getInstance();
    return findTickets(user.master.items, user.items, gacha);
}

Payment SummonMonsterCommon::payment(const LotGachaData& gacha)
{
    return choosePayment(gacha, prices(), tickets(gacha), UserData::getInstance().me);
}

// --- The draw

void SummonMonsterCommon::setLotGachaData(const LotGachaData& gacha)
{
    _gacha = gacha;
    if (gacha.summon == LotGachaData::Collabo) _collaboIndex = gacha.slot;
}

void SummonMonsterCommon::connectLotGacha()
{
    UserData& user = UserData::getInstance();
    _payment = payment(_gacha);
    _results.clear();

    std::string fields = "&gacha_id=" + std::to_string(_gacha.kind()) +
                         "&lv=" + std::to_string(user.me.level) +
                         "&stepup=0&collabo_index=" + std::to_string(_collaboIndex);
    if (_payment.ticketId != 0) {
        user.items.setItemData(_payment.ticketId, -1);
        fields += "&ticket_id=" + std::to_string(_payment.ticketId);
    }
    engine::log("---%s---", fields.c_str());
    _draw.ask(fields);
    user.selectStampAndMail();
}

bool SummonMonsterCommon::checkConnectLotGacha()
{
    UserData& user = UserData::getInstance();
    const bool isLoaded = _draw.check([this](const Reply& reply) { readDraw(reply); }) &&
                          newMonsters.check() && user.monsters.checkSelect() &&
                          user.checkSelectDataLoad() && user.checkStampAndMail();
    if (isLoaded) noteSuperRare();
    return isLoaded;
}

void SummonMonsterCommon::readDraw(const Reply& reply)
{
    UserData& user = UserData::getInstance();
    user.monsters.select();
    if (reply.isBookable()) {
        settle(user.me, _payment);
    } else {
        user.selectDataLoad({&user.dataColumns, &user.items});
    }
    if (!reply.isWhole()) return;

    DrawReply draw = readDrawReply(reply);
    _results = std::move(draw.results);
    for (const LotResult& result : _results) {
        newMonsters.want(result.monsterId);
    }
    // The reply doesn't tell the price: a discount that has begun since the settings were loaded
    // counts once they are loaded anew, which happens before ten are drawn.
    GameData& game = GameData::getInstance();
    for (const auto& [gacha, isOpen] : draw.discounts) {
        const int kind = gacha.kind();
        const TimeWindow known = game.settings.getDiscountGacha10Data(kind, gacha.slot).window;
        const bool isOn = isOpen && known.holdsToEnd(game.getSystemTime());
        game.settings.setGacha10DiscountFlg(kind, isOn, gacha.slot);
    }
}

// A super-rare monster ends an offer for beginners, on the server too.
void SummonMonsterCommon::noteSuperRare() const
{
    UserData& user = UserData::getInstance();
    const auto isSuperRare = [&user](const LotResult& result) {
        return user.master.monsters.find(result.monsterId).rarity >=
               define("MONSTER_RARITY_TYPE_SUPER_RARE");
    };
    if (_gacha.summon != LotGachaData::Gold && std::ranges::any_of(_results, isSuperRare))
        user.tutorial.biginnerFlg.set(TutorialData::SuperRareDrawn);
}
