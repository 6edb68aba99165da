#include "Classes/Adventure/AdventureVariationIcon.h"

#include <string>

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In the order of AreaCampaign.
constexpr struct
{
    const char* icon;
    int AppPackData::* packRate;
} kCampaigns[] = {
    {"campaignAct.png", &AppPackData::actptRate}, {"campaignTreasure.png", &AppPackData::dropRate},
    {"campaignHero.png", &AppPackData::heroRate}, {"campaignExp.png", &AppPackData::expRate},
    {"campaignGold.png", &AppPackData::goldRate}, {"campaignRareCharacter.png", nullptr},
};

constexpr Size kDigitSize{15, 17.5f};
constexpr float kDigitOverlap = 3;
constexpr float kAboveStageBottom = 12.5f;  // points, to the middle of icon and factor
constexpr float kRightMargin = 0.5f;

constexpr float kFadeSeconds = 0.3f;
constexpr float kFirstStaySeconds = 0.3f;
constexpr float kStaySeconds = 1.5f;

// An action-point rate up to 100 is a discount in percent; a higher rate is the cost in percent.
int campaignPercent(AreaCampaign kind, int campaign)
{
    if (campaign <= 0) return 0;
    if (kind != AreaCampaign::ActionPoints) return 100 + campaign;
    return campaign > 100 ? campaign : 100 - campaign;
}

// 150 as "1.5", 105 as "1.05", 100000 as "1,000".
std::string factorText(int percent)
{
    std::string text = CPPMyStd::createNumberWithComma(percent / 100);
    if (percent % 100 > 0) text += "." + std::to_string(percent % 100 / 10);
    if (percent % 10 > 0) text += std::to_string(percent % 10);
    return text;
}

// Builds "×1.5" from pictures. The node has the size of the whole factor.
Ref<Node> createMultipryNum(int percent, bool red)
{
    const auto line = make<Node>();
    line->setTintsChildren(true);
    float width = 0;
    const auto append = [&](const char* piece) {
        const std::string name = std::string("campaignMultiply") + piece + (red ? "Red" : "");
        return addPicture(*line, name + ".png", {width, kDigitSize.height / 2}, pivot::kLeft);
    };
    width += append("Cross")->size().width;
    for (const char sign : factorText(percent)) {
        if (sign == ',' || sign == '.') {
            width += append(sign == ',' ? "Comma" : "Dot")->size().width - kDigitOverlap;
            continue;
        }
        const float left = kDigitSize.width * static_cast<float>(sign - '0');
        append("Num")->setPart({left, 0, kDigitSize.width, kDigitSize.height});
        width += kDigitSize.width - kDigitOverlap;
    }
    line->setSize(width + kDigitOverlap, kDigitSize.height);
    return line;
}

}  // namespace

std::vector<Variation> findVariations(const AdventureSetting& campaigns, unsigned areaId,
                                      const AppPackData& pack)
{
    std::vector<Variation> variations;
    for (std::size_t i = 0; i < std::size(kCampaigns); ++i) {
        const auto kind = static_cast<AreaCampaign>(i);
        const int packRate = kCampaigns[i].packRate ? pack.*kCampaigns[i].packRate : 0;
        std::int64_t percent = campaignPercent(kind, campaigns.find(kind, areaId));
        if (packRate != 0) percent = percent != 0 ? percent * packRate / 1000 : (packRate + 9) / 10;
        if (percent > 0) variations.push_back({kind, static_cast<int>(percent), packRate != 0});
    }
    return variations;
}

void AdventureVariationIcon::setData(unsigned areaId, const AdventureSetting& campaigns)
{
    _variations = findVariations(campaigns, areaId, AdventureUtility::activePack());
}

void AdventureVariationIcon::view()
{
    if (_variations.empty()) return;
    const Variation& variation = _variations[_displayCount % _variations.size()];
    const Vec corner{display().windowSize().width - kRightMargin,
                     stageBottom() + kAboveStageBottom};
    Node* const line = addAt(*this, createMultipryNum(variation.percent, variation.byPack), corner);
    line->setAnchor(pivot::kRight);
    addPicture(*line, kCampaigns[static_cast<std::size_t>(variation.kind)].icon, {},
               pivot::kBottomRight);

    const bool isFirst = _displayCount++ == 0;
    if (!isFirst) line->setOpacity(0);
    line->run(sequence(
        isFirst ? wait(kFirstStaySeconds) : sequence(fadeIn(kFadeSeconds), wait(kStaySeconds)),
        fadeOut(kFadeSeconds), call(this, [this] { view(); }), removeSelf()));
}
