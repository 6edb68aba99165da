#include "GameLibs/UserData/GachaReleaseData.h"

namespace {

constexpr std::size_t kReleasesColumn = 10;  // only the first row is read

}  // namespace

void GachaReleaseData::readAll(const std::vector<Row>& rows)
{
    _releases.clear();
    if (rows.empty()) return;
    for (const Row& release : rows[0].rows(kReleasesColumn, "_", ":")) {
        _releases[release.id(0)] = release.number(1);
    }
}
