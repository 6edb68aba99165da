#include "GameLibs/GameData/SettingData.h"

#include <algorithm>
#include <iterator>
#include <ranges>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/GameData/Records.h"
#include "engine/Log.h"

namespace {

struct Kind
{
    Setting number;
    const char* tag;  // of the request for this kind alone; "": only sent in a broadcast
    void (*read)(SettingTables& tables, const SettingRows& rows, std::time_t now);
};

template <auto Table, auto Create>
void read(SettingTables& tables, const SettingRows& rows, std::time_t now)
{
    tables.*Table = Create(rows, now);
}

using T = SettingTables;
constexpr Kind kKinds[] = {
    {Setting::Adventure, "SettingAdventure", read<&T::adventureSetting, createDataAdventure>},
    {Setting::Make, "SettingMake", read<&T::makeSetting, createDataMake>},
    {Setting::Refine, "SettingRefine", read<&T::refine, createDataRefine>},
    {Setting::View, "SettingView", read<&T::viewFlg, createDataView>},
    {Setting::GachaReal10, "SettingGachaReal10", read<&T::gachaReal10, createDataGachaReal10>},
    {Setting::TypePowerUp, "SettingTypePowerUp", read<&T::typePowerUp, createDataTypePowerUp>},
    {Setting::StampBonus, "SettingStampBonus", read<&T::stampBonus, createDataStampBonus>},
    {Setting::CollaboGacha, "SettingGachaCollabo", read<&T::collaboGacha, createDataCollaboGacha>},
    {Setting::GachaDiscount, "SettingGachaDiscount",
     read<&T::gachaDiscount, createDataGachaDiscount>},
    {Setting::StoneBuyBonus, "SettingStoneBuyBonus",
     read<&T::stoneBuyBonus, createDataStoneBuyBonus>},
    {Setting::ConLogin, "SettingConLoginData", read<&T::conLogin, createDataConLogin>},
    {Setting::RareCharaList, "SettingRareList", read<&T::rareCharaList, createDataRareCharaList>},
    {Setting::GageCost, "SettingGageCost", read<&T::gageCostBonus, createDataGageCost>},
    {Setting::Technical, "SettingTechnicalStage", read<&T::technicalSetting, createDataTechnical>},
    {Setting::SkillChangeFree, "SettingSkillChangeFree",
     read<&T::skillChangeFree, createDataSkillChange>},
    {Setting::PresentMessage, "SettingPresentMessage",
     read<&T::presentMessage, createDataPresentMessage>},
    {Setting::Present, "SettingPresentData", read<&T::present, createDataPresent>},
    {Setting::ActptRecover, "SettingActptRecover", read<&T::actptRecover, createDataActptRecover>},
    {Setting::CommandArray, "SettingCommandArray", read<&T::commandArray, createDataCommandArray>},
    {Setting::TotalLogin, "SettingTotalLoginData", read<&T::totalLoginBonus, createDataTotalLogin>},
    {Setting::InfoNotice, "SettingInfoNoticeData", read<&T::infoNoticeTime, createDataInfoNotice>},
    {Setting::IconFont, "SettingIconFontData", read<&T::iconFont, createDataIconFont>},
    {Setting::EventWebViewCloseFont, "",
     read<&T::eventWebViewCloseFont, createEventWebViewCloseFont>},
    {Setting::Slot, "", read<&T::slotSetting, createSlotSetting>},
};

const Kind& find(Setting kind)
{
    return *std::ranges::find(kKinds, kind, &Kind::number);
}

// The server has no kind 19.
bool isKnown(Setting kind)
{
    return std::ranges::find(kKinds, kind, &Kind::number) != std::end(kKinds);
}

// The groups of settings that are requested together, in this order.
const std::vector<Setting> kBroadcasts[] = {
    {Setting::View,           Setting::Adventure,    Setting::Make,
     Setting::Refine,         Setting::GachaReal10,  Setting::TypePowerUp,
     Setting::StampBonus,     Setting::CollaboGacha, Setting::GachaDiscount,
     Setting::StoneBuyBonus,  Setting::ConLogin,     Setting::RareCharaList,
     Setting::GageCost,       Setting::Technical,    Setting::SkillChangeFree,
     Setting::PresentMessage, Setting::Present,      Setting::ActptRecover,
     Setting::CommandArray,   Setting::TotalLogin},
    {Setting::InfoNotice, Setting::IconFont, Setting::EventWebViewCloseFont, Setting::Slot}};

// The kinds whose tables hold only what applies at present. The summons load theirs each time.
constexpr Setting kCampaigns[] = {Setting::Adventure,      Setting::Refine,
                                  Setting::StoneBuyBonus,  Setting::GageCost,
                                  Setting::PresentMessage, Setting::Present};

std::string fieldsFor(const std::vector<Setting>& kinds)
{
    const auto number = [](Setting kind) { return static_cast<int>(kind); };
    return "&ini_no=" + CPPMyStd::join(std::views::transform(kinds, number));
}

std::string summonKey(int kind, int slot)
{
    return std::to_string(kind) + (slot == 0 ? "" : "_" + std::to_string(slot));
}

}  // namespace

// --- All kinds

void SettingData::init()
{
    _broadcasts.clear();
    for (const auto& kinds : kBroadcasts) {
        createSettingBroadcast(kinds);
    }
}

void SettingData::createSettingBroadcast(std::vector<Setting> kinds)
{
    std::erase_if(kinds, [](Setting kind) { return !isKnown(kind); });
    int number = 1;
    while (_broadcasts.contains(number)) {
        ++number;
    }
    // When the request is refused, the game goes on with the settings it has.
    Exchange exchange({.path = "/setting/setting_broadcast.php",
                       .tag = "SettingBroadcast" + std::to_string(number),
                       .reply = Content::fields(0),
                       .handles = {kAnyRefusal}});
    exchange.ask(fieldsFor(kinds));
    _broadcasts.insert({number, {std::move(exchange), std::move(kinds)}});
}

bool SettingData::checkAllSettingRequestData(std::time_t now)
{
    for (auto next = _broadcasts.begin(); next != _broadcasts.end();) {
        const auto broadcast = next++;
        const auto read = [&](const Reply& reply) {
            readBroadcast(broadcast->second.kinds, reply, now);
        };
        if (broadcast->second.exchange.check(read)) _broadcasts.erase(broadcast);
    }
    return _broadcasts.empty();
}

void SettingData::readBroadcast(const std::vector<Setting>& kinds, const Reply& reply,
                                std::time_t now)
{
    if (!isSuccess(reply)) return;
    const Row sections = reply.list(1, "\n-\n");
    for (std::size_t i = 0; i < std::min(kinds.size(), sections.size()); ++i) {
        read(kinds[i], reply, SettingRows(sections.list(i, "#-#")), now);
    }
}

void SettingData::read(Setting kind, const Reply& reply, const SettingRows& rows, std::time_t now)
{
    find(kind).read(*this, rows, now);
    if (std::ranges::count(kCampaigns, kind) > 0)
        _campaigns.insert_or_assign(kind, std::pair(reply, rows));
}

void SettingData::updateCampaigns(std::time_t now)
{
    for (const auto& [kind, loaded] : _campaigns) {
        find(kind).read(*this, loaded.second, now);
    }
}

// --- One kind

void SettingData::createSettingData(Setting kind)
{
    const auto exchange =
        _single.try_emplace(kind, "/setting/setting.php", find(kind).tag, Content::fields(0)).first;
    exchange->second.ask(fieldsFor({kind}));
}

bool SettingData::checkSettingRequestData(Setting kind, std::time_t now)
{
    const auto exchange = _single.find(kind);
    return exchange == _single.end() || exchange->second.check([&](const Reply& reply) {
        read(kind, reply, SettingRows(reply, 1), now);
    });
}

void SettingData::createGachaProbabilitySettingData()
{
    _gachaProbability.ask();
}

bool SettingData::checkGachaProbabilitySettingRequestData(std::time_t now)
{
    return _gachaProbability.check([&](const Reply& reply) {
        gachaProbability = createDataGachaProbability(SettingRows(reply, 1), now);
    });
}

void SettingData::createInviteSentenceData()
{
    _inviteSentence.ask();
}

bool SettingData::checkInviteSentenceRequestData()
{
    if (!inviteSentence.empty()) return true;
    return _inviteSentence.check([&](const Reply& reply) { inviteSentence = reply.text(1); });
}

// --- Looking up

_CollaboGachaData SettingData::getCollaboGacha(int slot) const
{
    return valueAt(collaboGacha, slot);
}

_DiscountGachaData SettingData::getDiscountGacha10Data(int kind, int slot) const
{
    const auto found = gachaDiscount.find(summonKey(kind, slot));
    return found == gachaDiscount.end() ? _DiscountGachaData{{}, 100, false} : found->second;
}

void SettingData::setGacha10DiscountFlg(int kind, bool on, int slot)
{
    const bool hasSlot = kind == define("GACHA_TYPE_REAL_COLLABO_10");
    const std::string summon = summonKey(kind, hasSlot ? slot : 0);
    gachaDiscount[summon].on = on;
    engine::log("%s = %s", summon.c_str(), on ? "true" : "false");
}

std::vector<std::string> SettingData::getIconFontText(int kind, int subId, std::time_t now) const
{
    std::vector<std::string> texts;
    const auto row = static_cast<std::size_t>(kind);
    if (row >= iconFont.size()) return texts;
    for (const IconFontData& icon : iconFont[row]) {
        const bool isMeant = subId == 0 || icon.subId == subId;
        if (isMeant && icon.window.holdsToEnd(now)) texts.push_back(icon.text);
    }
    return texts;
}

std::vector<SlotSettingData> SettingData::getSlotSettingData(int loginDays) const
{
    const auto found = slotSetting.lower_bound(loginDays);
    return found == slotSetting.end() ? std::vector<SlotSettingData>() : found->second;
}
