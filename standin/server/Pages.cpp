#include "standin/server/Pages.h"

#include <map>

#include "standin/server/Columns.h"
#include "standin/server/Rows.h"

namespace standin {

namespace {

enum PageColumn { kPath, kPageId, kHeading, kText, kPageColumns };
enum CampaignColumn { kId, kBanner, kScreens, kBeginner, kCampaignColumns };
enum SummonColumn { kKinds, kSlot, kWeights };

// The row of `campaigns` with that id, or null: a pack's page has an id too.
const Row* findCampaign(const Table& campaigns, const std::string& id)
{
    for (const Row& campaign : campaigns) {
        if (campaign.size() >= kCampaignColumns && campaign[kId] == id) return &campaign;
    }
    return nullptr;
}

// The picture of a campaign, or an empty text.
std::string bannerOf(const Row* campaign)
{
    if (!campaign || !(*campaign)[kBanner].starts_with("resource/")) return "";
    return "<p align=center><img width=280 height=88 src='/" + (*campaign)[kBanner] + "'>";
}

// A line for each rarity that a kind of summon can bring, the highest first.
std::string oddsOf(const Data& data, const std::string& kind, std::time_t now)
{
    const Table monsters = data.table(monsterKind::kTable, now);
    std::map<long, long, std::greater<>> weights;  // by rarity
    long total = 0;
    for (const Row& summon : data.table("summons", now)) {
        if (!text(summon, kKinds).starts_with(kind + "_")) continue;
        for (const Row& chance : cutRows(text(summon, kWeights), '_', ':')) {
            const long weight = number(chance, 1);
            weights[number(find(monsters, text(chance, 0)), monsterKind::kRarity)] += weight;
            total += weight;
        }
        break;
    }
    if (total == 0) return "";

    std::vector<std::string> lines;
    for (const auto& [rarity, weight] : weights) {
        const long perMille = (weight * 1000 + total / 2) / total;
        lines.push_back("★" + std::to_string(rarity) + "：" + std::to_string(perMille / 10) + "." +
                        std::to_string(perMille % 10) + "%");
    }
    return join(lines, "<br>");
}

}  // namespace

std::optional<std::string> webPage(const Data& data, const std::string& path, const std::string& id,
                                   bool isBeginner, std::time_t now)
{
    // The list of all campaigns is their pages, one after the other.
    const bool isIndex = path == "/campaign/index.php";
    const Table campaigns = data.table("campaigns", now);
    std::string body;
    for (const Row& row : data.table("pages", now)) {
        if (row.size() < kPageColumns) continue;
        const Row* const campaign = findCampaign(campaigns, row[kPageId]);
        const bool isAsked = row[kPath] == path && (row[kPageId].empty() || row[kPageId] == id);
        const bool isListed = campaign && (isBeginner || (*campaign)[kBeginner] == "0");
        if (isIndex ? !isListed : !isAsked) continue;
        body += "<h3 style='color:#b031be'>" + row[kHeading] + "</h3>" + bannerOf(campaign) +
                "<p style='margin-top:4px'>" +
                (row[kText] == "%odds%" ? oddsOf(data, id, now) : row[kText]);
    }
    if (body.empty()) return std::nullopt;
    return "<html><head><meta charset=utf-8><title>Velnor</title></head>"
           "<body style='background:#fff4e0; color:#4a2b3d; margin:8px'>" +
           body + "</body></html>";
}

}  // namespace standin
