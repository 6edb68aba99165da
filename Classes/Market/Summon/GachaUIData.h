#pragma once

#include <ctime>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/Market/Summon/SummonRules.h"
#include "GameLibs/GameData/SummonSettings.h"

class CharacterMaster;

// One page of the catalogue.
struct BannerData
{
    LotGachaData gacha;  // the single draw
    std::string image;   // in kGachaBannerFolder
    std::vector<unsigned> pickups;

    bool operator==(const BannerData&) const = default;
};

// The reply of /gacha/ui_setting.php: whether summons are offered in the catalogue or in the list,
// and the catalogue's banners and pickup monsters, some of them for a limited time. The maps go by
// banner key: a gacha kind, or a kind and a collaboration's slot joined by "_".
class GachaUIData
{
public:
    GachaUIData() = default;
    explicit GachaUIData(const Reply& reply);
    static bool isWhole(const Reply& reply);

    bool isCatalogue() const { return _isCatalogue; }
    // The file names of all banners, also of those whose time hasn't come.
    std::set<std::string> bannerFiles() const;
    // The pickup monsters of the pages that are shown at `now`, known to the device or not.
    std::set<unsigned> pickups(const CollaboGachaSetting& collaborations, std::time_t now) const;
    // The catalogue's pages at `now`, in their order. Collaborations that aren't on, keys that
    // name no summon and pickups that name no monster are left out.
    std::vector<BannerData> createViewUIData(const CollaboGachaSetting& collaborations,
                                             const CharacterMaster& monsters,
                                             std::time_t now) const;

private:
    template <class Value>
    struct GachaUITimeSetting
    {
        TimeWindow window;
        Value value;
    };
    template <class Value>
    using Timed = std::map<std::string, std::vector<GachaUITimeSetting<Value>>>;

    void readTimedBanners(const Reply& reply);
    void readTimedPickups(const Reply& reply);
    std::map<std::string, std::string> bannersAt(std::time_t now) const;
    const std::vector<unsigned>& pickupsAt(const std::string& key, std::time_t now) const;

    bool _isCatalogue = false;
    std::vector<std::string> _order;
    std::map<std::string, std::string> _banners;
    Timed<std::string> _timedBanners;
    std::map<std::string, std::vector<unsigned>> _pickups;
    Timed<std::vector<unsigned>> _timedPickups;
};
