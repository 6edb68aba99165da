#include "standin/server/Pages.h"

namespace standin {

namespace {

enum PageColumn { kPath, kPageId, kHeading, kText, kPageColumns };
enum CampaignColumn { kId, kBanner, kCampaignColumns };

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

}  // namespace

std::optional<std::string> webPage(const Data& data, const std::string& path, const std::string& id,
                                   std::time_t now)
{
    // The list of all campaigns is their pages, one after the other.
    const bool isIndex = path == "/campaign/index.php";
    const Table campaigns = data.table("campaigns", now);
    std::string body;
    for (const Row& row : data.table("pages", now)) {
        if (row.size() < kPageColumns) continue;
        const Row* const campaign = findCampaign(campaigns, row[kPageId]);
        const bool isAsked = row[kPath] == path && (row[kPageId].empty() || row[kPageId] == id);
        if (isIndex ? !campaign : !isAsked) continue;
        body += "<h3 style='color:#b031be'>" + row[kHeading] + "</h3>" + bannerOf(campaign) +
                "<p style='margin-top:4px'>" + row[kText];
    }
    if (body.empty()) return std::nullopt;
    return "<html><head><meta charset=utf-8><title>Velnor</title></head>"
           "<body style='background:#fff4e0; color:#4a2b3d; margin:8px'>" +
           body + "</body></html>";
}

}  // namespace standin
