#include "GameLibs/UserData/GachaReleaseData.h"

namespace {

constexpr std::size_t kReleases = 10;  // column, of the first row only

}  // namespace

void GachaReleaseData::readAll(const std::vector<Row>& rows)
{
    _releases.clear();
    if (rows.empty()) return;
    for (const Row& release : rows[0].rows(kReleases, "_", ":")) {
        _releases[release.id(0)] = release.number(1);
    }
}
