#include "GameLibs/UserData/UserTitle.h"

#include <bit>
#include <string>

#include "Classes/MasterData/ItemData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Log.h"

namespace {

constexpr int kHighestBit = 30;

// Weapons that are counted together. `key` is their _ItemData::titleProgress.
struct WeaponClass
{
    int key;
    TitleThreshold titles[3];
};
constexpr WeaponClass kWeaponClasses[] = {
    {10001, {{1, 2001}, {3, 2002}, {7, 2003}}}, {10101, {{1, 2011}, {3, 2012}, {7, 2013}}},
    {10201, {{1, 2021}, {3, 2022}, {7, 2023}}}, {10301, {{1, 2031}, {3, 2032}, {7, 2033}}},
    {10401, {{1, 2041}, {3, 2042}, {7, 2043}}}, {100001, {{1, 2111}, {7, 2112}, {14, 2113}}},
};

// The titles for weapons of any class count only the first five classes.
constexpr std::size_t kClassesInTotal = 5;
constexpr TitleThreshold kTotalTitles[] = {{7, 2201}, {20, 2202}, {35, 2203}};

// An unknown key counts as the first class.
std::size_t weaponClass(int key)
{
    for (std::size_t i = 0; i < std::size(kWeaponClasses); ++i) {
        if (kWeaponClasses[i].key == key) return i;
    }
    return 0;
}

}  // namespace

void UserTitle::select(bool ignoresCommonProcessing)
{
    IdTable::select(ignoresCommonProcessing);
    _progressSelect.ask();
}

bool UserTitle::checkSelect()
{
    const bool hasProgress = checkTitleProgressMakeWeaponRequestData();
    return IdTable::checkSelect() && hasProgress;
}

bool UserTitle::checkTitleProgressMakeWeaponRequestData()
{
    return _progressSelect.check([this](const Reply& reply) {
        _progressBits = {};
        for (const Row& record : reply.listed()) {
            const std::size_t row = record.id(1);  // from 1
            if (row < 1 || row > kClasses) continue;
            _progressBits[row - 1] =
                static_cast<unsigned>(CPPMyStd::string2ToInt10(record.text(2)));
        }
    });
}

void UserTitle::addTitleData(unsigned titleId, bool tellServer, bool dispensable)
{
    if (!_ids.insert(titleId).second || !tellServer) return;
    const std::string id = std::to_string(titleId);
    sendUnawaited({.path = "/user_title/insert.php",
                   .tag = "userTitleInsert" + id,
                   .reply = Content::none(),
                   .fields = "&param=" + id,
                   .dispensable = dispensable,
                   .ignoresCommonProcessing = true});
}

void UserTitle::addReached(std::span<const TitleThreshold> thresholds, int number)
{
    for (const TitleThreshold& threshold : thresholds) {
        if (number >= threshold.least) addTitleData(threshold.titleId);
    }
}

void UserTitle::setTitleProgressFlg(const _ItemData& product)
{
    const int bit = static_cast<int>(product.id % 100) - 1;
    if (!product.hasPower() || bit < 0 || bit > kHighestBit) return;
    const std::size_t row = weaponClass(product.titleProgress);
    const unsigned before = _progressBits[row];
    _progressBits[row] |= 1u << bit;
    if (_progressBits[row] == before) return;

    const std::string number = std::to_string(row + 1);
    const std::string bits = CPPMyStd::int10ToString2(static_cast<int>(_progressBits[row]));
    const std::string fields = numbered("param", {number + "," + bits});
    engine::log("postData = %s", fields.c_str());
    sendUnawaited({.path = "/user_title_progress_make_weapon/update.php",
                   .tag = "UserTitleProgressMakeWeaponUpdate" + number,
                   .reply = Content::none(),
                   .fields = fields,
                   .ignoresCommonProcessing = true});

    int all = 0;
    for (std::size_t i = 0; i < kClassesInTotal; ++i) {
        all += std::popcount(_progressBits[i]);
    }
    addReached(kWeaponClasses[row].titles, std::popcount(_progressBits[row]));
    addReached(kTotalTitles, all);
}
