#include "Classes/Status/StatusRules.h"

#include <algorithm>
#include <sstream>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"

namespace {

constexpr std::size_t kExpiryDigits = 12;
constexpr int kWholeRate = 1000;  // a pack's rates are thousandths, but for refining

}  // namespace

// --- Serial codes

std::string createExpiryText(std::string_view digits)
{
    const std::string date(digits.substr(0, kExpiryDigits));
    if (date.size() < kExpiryDigits || !CPPMyStd::isNumeric(date)) return {};
    return "有効期限：" + date.substr(0, 4) + "年" + date.substr(4, 2) + "月" + date.substr(6, 2) +
           "日 " + date.substr(8, 2) + "：" + date.substr(10, 2) + "まで";
}

// --- Packs

std::vector<PackEffect> listPackEffects(const AppPackData& pack)
{
    std::vector<PackEffect> effects;
    const auto add = [&effects](const char* key, int rate, float value) {
        if (rate == 0) return;
        std::ostringstream text;
        text << value;
        effects.push_back({key, text.str()});
    };
    const auto addFactor = [&add](const char* key, int rate) {
        add(key, rate, static_cast<float>(rate) / kWholeRate);
    };
    addFactor("AppPackEffectExp", pack.expRate);
    addFactor("AppPackEffectGold", pack.goldRate);
    // In percent saved.
    add("AppPackEffectActpt", pack.actptRate, static_cast<float>(kWholeRate - pack.actptRate) / 10);
    addFactor("AppPackEffectHero", pack.heroRate);
    addFactor("AppPackEffectDrop", pack.dropRate);
    add("AppPackEffectRefine", pack.refineRate, static_cast<float>(pack.refineRate));
    addFactor("AppPackEffectSpecial", pack.specialRate);
    return effects;
}

std::string createAppPackDateTime(std::time_t time)
{
    const std::string date = CPPMyStd::unixTimeToDate(time);
    return CPPMyStd::strReplace(date.substr(0, date.rfind(':')), "-", "/");
}

// --- Notices

NoticeSpeech readNoticeSpeech(const std::string& entry)
{
    const Row parts(entry, ":");
    if (parts.size() < 3) return {.text = CPPMyStd::strReplace(entry, "#n", "\n")};
    return {parts.id(0), parts.number(1) == 1, parts.lines(2)};
}

std::vector<std::string> splitLines(const std::string& text, std::string_view lineBreak,
                                    std::size_t least)
{
    const auto pieces = CPPMyStd::split(text, lineBreak);
    std::vector<std::string> lines(pieces.begin(), pieces.end());
    lines.resize(std::max(lines.size(), least));
    return lines;
}

// --- Rankings

std::size_t findRankingPage(std::span<const EventRanking> rows, std::uint32_t ownId)
{
    const auto own = std::ranges::find(rows, ownId, &EventRanking::ownId);
    if (own == rows.end()) return 0;
    return static_cast<std::size_t>(own - rows.begin()) / kRankingPageRows;  // ranks may be shared
}
