#include "Classes/Adventure/Departure/StartRules.h"

#include <algorithm>

#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// The monster id in a party's slot; 0 for an empty or a locked slot.
unsigned monsterIn(const UserData& user, unsigned slot)
{
    return user.monsters.find(memberIn(slot)).monsterId;
}

// The monsters of which the quest requires one. Empty when the quest requires none, or the main
// party has one.
std::vector<RestrictData> missingQuestMembers(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    const auto& quest = user.master.monstersQuests.getMonstersQuestDataTribeGroup(
        run.monstersQuestTribe, run.monstersQuestDifficulty);
    for (const unsigned slot : user.parties.data().row()) {
        if (memberIn(slot) != 0 && quest.members.contains(monsterIn(user, slot))) return {};
    }
    std::vector<RestrictData> wanted;
    for (const unsigned monsterId : quest.members) {
        wanted.push_back({monsterId});
    }
    return wanted;
}

}  // namespace

const _AreaData& chosenArea(const UserData& user)
{
    const UserAdventureData& run = user.adventure.adventureData;
    return user.master.areas.find(run.monstersQuestFlag ? 0 : run.selectAreaId);
}

bool hasEmptySlot(const _PartyData::Row& row)
{
    return std::ranges::count(row, 0) > 0;
}

bool offersSubParty(const UserData& user)
{
    return chosenArea(user).twoParties &&
           user.master.dungeons.find(user.adventure.adventureData.selectDungeonId).twoParties;
}

StartVerdict checkStart(const UserData& user, std::time_t now)
{
    const UserAdventureData& run = user.adventure.adventureData;
    const bool withSub = offersSubParty(user);
    if (run.monstersQuestFlag) {
        const auto wanted = missingQuestMembers(user);
        if (!wanted.empty()) return {StartVerdict::QuestMemberMissing, withSub, wanted};
    } else {
        const _AreaData& area = chosenArea(user);
        const auto refused = checkMemberRestrict(user, area, withSub);
        if (!refused.empty()) return {StartVerdict::MemberRestricted, withSub, refused};
        const auto expiry = openedUntil(user, area);
        if (expiry && *expiry < now) return {StartVerdict::AreaTimeUp, withSub};
    }

    const _PartyData::Row& sub = user.parties.data().row(true);
    // Before the tutorial's first battle, empty slots raise no question.
    if (user.tutorial.tutorialNum == TutorialData::Battles) return {StartVerdict::None, withSub};
    if (withSub && sub[0] == 0) return {StartVerdict::NoSubLeader, false};
    if (hasEmptySlot(user.parties.data().row())) return {StartVerdict::EmptyMainSlot, withSub};
    if (withSub && hasEmptySlot(sub)) return {StartVerdict::EmptySubSlot, withSub};
    return {StartVerdict::None, withSub};
}

int eventBoost(const UserData& user, const EventAdventureData& event)
{
    int sum = valueAt(event.boosts, user.adventure.adventureData.guestData.leader.monsterId);
    const auto addRow = [&](const _PartyData::Row& row) {
        for (const unsigned slot : row) {
            if (memberIn(slot) != 0) sum += valueAt(event.boosts, monsterIn(user, slot));
        }
    };
    addRow(user.parties.data().row());
    if (offersSubParty(user) && event.secondRowBoosts) addRow(user.parties.data().row(true));
    return sum;
}
