#include "standin/server/Scripts.h"

#include <stdexcept>

namespace standin {

namespace {

// clang-format off
constexpr Scripts (*kLists[])() = {
    adventureScripts,
    dungeonScripts,
    eventScripts,
    giftScripts,
    monsterScripts,
    newsScripts,
    othersScripts,
    playerScripts,
    prizeScripts,
    shopScripts,
    summonScripts,
    tutorialScripts,
    workshopScripts,
};
// clang-format on

Scripts joinLists()
{
    Scripts all;
    for (const auto makeList : kLists) {
        Scripts list = makeList();
        all.merge(list);  // leaves in the list the paths that are taken already
        if (!list.empty()) throw std::logic_error(list.begin()->first + " is in two script lists");
    }
    return all;
}

}  // namespace

const Scripts& scripts()
{
    static const Scripts all = joinLists();
    return all;
}

}  // namespace standin
