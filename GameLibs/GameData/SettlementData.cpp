#include "GameLibs/GameData/SettlementData.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <limits>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"

namespace {

// The boosts that several packs add up.
constexpr struct
{
    std::size_t column;
    int AppPackData::* rate;
} kBoosts[] = {{8, &AppPackData::expRate},     {9, &AppPackData::goldRate},
               {10, &AppPackData::actptRate},  {11, &AppPackData::heroRate},
               {12, &AppPackData::dropRate},   {16, &AppPackData::summonStones},
               {17, &AppPackData::summonGold}, {19, &AppPackData::refineRate},
               {20, &AppPackData::specialRate}};

AppPackData readPack(const Row& row)
{
    AppPackData pack;
    pack.name = row.text(1);
    pack.pageId = row.number(2);
    pack.sale = readWindow(row, 3);
    pack.price = row.number(5);
    pack.gold = row.number(7);
    for (const auto& boost : kBoosts) {
        pack.*boost.rate = row.number(boost.column);
    }
    pack.boxExtension = row.number(21);
    for (std::size_t i = 0; i < pack.contents.size(); ++i) {
        pack.contents[i] = row.number(22 + i);
    }
    pack.order = row.number(28);
    pack.type = row.number(29);
    pack.days = AppPackUtility::isTimed(pack) ? row.number(30) : 0;
    return pack;
}

// Combines one boost of two packs: discounts on summons add up, factors multiply.
int combine(int AppPackData::* boost, int sum, int value)
{
    if (value == 0) return sum;
    if (sum == 0) return value;
    if (boost == &AppPackData::summonStones || boost == &AppPackData::summonGold) {
        return sum + value;
    }
    if (boost == &AppPackData::refineRate) return sum * value;
    const float product = static_cast<float>(sum) * (static_cast<float>(value) / 1000.0f);
    const bool isCost = boost == &AppPackData::actptRate;
    return static_cast<int>(isCost ? std::floor(product) : std::ceil(product));
}

// Folds a further pack into `sum`, by the rule that the server's defines choose.
void add(AppPackData& sum, const AppPackData& pack)
{
    const int rule = define("USER_APPPACK_PLURAL_TYPE");
    for (const auto& [column, rate] : kBoosts) {
        if (rule == define("USER_APPPACK_PLURAL_TYPE_CALC")) {
            sum.*rate = combine(rate, sum.*rate, pack.*rate);
        } else if (rule == define("USER_APPPACK_PLURAL_TYPE_PRIORITY")) {
            sum.*rate = std::max(sum.*rate, pack.*rate);
        }
    }
}

}  // namespace

bool AppPackUtility::isTimed(const AppPackData& pack)
{
    return pack.type == define("APPPACK_TYPE_REGIST");
}

std::optional<std::time_t> AppPackUtility::findPackEnd(const AppPackData& pack, std::time_t bought)
{
    if (!isTimed(pack)) return std::nullopt;
    const std::int64_t end = bought + std::int64_t{pack.days} * kSecondsPerDay;
    // Some phones count time in 32 bits.
    return static_cast<std::time_t>(
        std::min<std::int64_t>(end, std::numeric_limits<std::time_t>::max()));
}

AppPackData AppPackUtility::userActivePack(const std::map<int, AppPackData>& packs,
                                           const AppPackTimes& bought, std::time_t now)
{
    AppPackData active;
    bool isFirst = true;
    for (const auto& [id, time] : bought) {
        const auto found = packs.find(id);
        if (time == 0 || found == packs.end()) continue;
        const AppPackData& pack = found->second;
        const auto end = findPackEnd(pack, time);
        if (end && *end < now) continue;
        if (isFirst) {
            active = pack;
        } else {
            add(active, pack);
        }
        isFirst = false;
    }
    return active;
}

void SettlementData::createSettlementData()
{
    _productExchange.ask();
    _packExchange.ask();
}

bool SettlementData::checkSettlementRequestData()
{
    const bool hasProducts = _productExchange.check([this](const Reply& reply) {
        _products.clear();
        for (const Row& row : reply.listed(2)) {
            _products.push_back({row.number(0), row.number(1)});
        }
    });
    const bool hasPacks = _packExchange.check([this](const Reply& reply) {
        _appPack.clear();
        for (const Row& row : reply.listed(2)) {
            _appPack[row.number(0)] = readPack(row);
        }
    });
    return hasProducts && hasPacks;
}

SettlementData::Product SettlementData::product(int number) const
{
    const std::size_t row = static_cast<std::size_t>(number) - 1;
    return row < _products.size() ? _products[row] : Product();
}
