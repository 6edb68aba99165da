#include "GameLibs/UserData/UserPresentBox.h"

#include <algorithm>

#include "engine/Log.h"

namespace {

constexpr std::ptrdiff_t kOpenedAtOnce = 10;

}  // namespace

void UserPresentBox::read(const Reply& reply)
{
    _presentBox.clear();
    for (const Row& row : reply.listed()) {
        _presentBox.push_back({
            .ownerId = row.id(0),
            .presentId = row.id(1),
            .senderId = row.id(2),
            .boxText1 = std::string(row.text(3)),
            .kind = row.number(4),
            .contentId = row.number(5),
            .amount = row.number(7),
            .boxWord8 = row.id(8),
            .boxText2 = std::string(row.text(9)),
        });
    }
}

void UserPresentBox::deletePresentBoxData(unsigned presentId)
{
    _opening.ask("&id=" + std::to_string(presentId));
    std::erase_if(_presentBox, [presentId](const _UserPresentBoxData& present) {
        return present.presentId == presentId;
    });
}

void UserPresentBox::deletePresentBoxDataPlural()
{
    _openingAll.ask("&all=1");
    const auto end = _presentBox.begin() + std::min(kOpenedAtOnce, std::ssize(_presentBox));
    for (auto present = _presentBox.begin(); present != end; ++present) {
        engine::log("Delete now %u", present->presentId);
    }
    _presentBox.erase(_presentBox.begin(), end);
}
