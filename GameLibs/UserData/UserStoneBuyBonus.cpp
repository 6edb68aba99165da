#include "GameLibs/UserData/UserStoneBuyBonus.h"

#include <string>
#include <utility>

namespace {

constexpr int kNoProduct = 0;

}  // namespace

void UserStoneBuyBonus::read(const Reply& reply)
{
    readPurchases(reply, 1);
    _beginnerBonus = reply.flag(2);
    _beginnerTold = reply.flag(3);
    _bonusWaiting = reply.flag(4);
    // After a reply that was lost or broke off the bonus waits for the next launch, or this would
    // never end.
    if (_bonusWaiting && !_bonusResultFlags.isUnknown) updateGetStoneBuyBonus(kNoProduct);
}

void UserStoneBuyBonus::readPurchases(const Reply& reply, std::size_t field)
{
    const Row pieces = reply.list(field, "@");
    for (std::size_t i = 0; i < _bonusValues.size(); ++i) {
        _bonusValues[i] = pieces.number(i + 2);
    }
}

bool UserStoneBuyBonus::checkSelect()
{
    return UserTable::checkSelect() && checkGetStoneBuyBonus();
}

void UserStoneBuyBonus::updateGetStoneBuyBonus(int product)
{
    _quiet = product == kNoProduct;
    _collection.setDispensable(_quiet);  // a bonus that waits goes on waiting
    _bonusResultFlags = {.isUnknown = true};
    _isCounted = false;
    _collection.ask("&now_buy_id=" + std::to_string(product));
}

bool UserStoneBuyBonus::checkGetStoneBuyBonus()
{
    const auto read = [this](const Reply& reply) {
        _bonusResultFlags = {.isUnknown = !reply.isBookable()};
        if (!reply.isWhole()) return;
        _isCounted = true;
        _bonusWaiting = false;
        if (!_quiet)
            _bonusResultFlags = {.stones = reply.flag(1) || reply.flag(5),
                                 .reward = reply.flag(2),
                                 .beginner = reply.flag(5),
                                 .isUnknown = !reply.isBookable()};
        readPurchases(reply, 3);
        _beginnerBonus = reply.flag(4);
        _beginnerTold = reply.flag(6);
    };
    if (!_collection.check(read)) return false;
    // The server may have given the bonus, though its reply got lost or broke off.
    if (!std::exchange(_isCounted, true)) select();
    return UserTable::checkSelect();
}
