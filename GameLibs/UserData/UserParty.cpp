#include "GameLibs/UserData/UserParty.h"

#include <algorithm>
#include <ranges>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr int kParties = _PartyData::kParties;
constexpr int kPlaces = _PartyData::kPlaces;
constexpr int kLockedPlace = 3;  // until partyLockFree()

using Rows = std::array<_PartyData::Row, kParties>;

// The server numbers the places of all parties in one series, from 1.
int numberOf(int party, int place)
{
    return party * kPlaces + place + 1;
}

Rows readRows(const Reply& reply, std::size_t first, std::size_t count)
{
    Rows rows{};
    for (std::size_t i = 0; i < std::min<std::size_t>(count, kParties * kPlaces); ++i) {
        rows[i / kPlaces][i % kPlaces] = reply.list(first + i, "@").id(2);
    }
    return rows;
}

// The request's fields for the occupied places of one row, and for their monsters.
std::string memberFields(const _PartyData& parties, bool second)
{
    std::vector<int> places;
    std::vector<unsigned> uniqueIds;
    for (int place = 0; place < kPlaces; ++place) {
        const unsigned uniqueId = memberIn(parties.row(second)[static_cast<std::size_t>(place)]);
        if (uniqueId == 0) continue;
        places.push_back(numberOf(parties.selected, place));
        uniqueIds.push_back(uniqueId);
    }
    if (second && places.empty()) return "";
    const std::string name = second ? "sub_" : "";
    return "&" + name + "slot_ids=" + CPPMyStd::join(places) + "&" + name +
           "monster_ids=" + CPPMyStd::join(uniqueIds);
}

}  // namespace

// Each of the two lists of places follows its length. The server sends empty places too: a
// party without any would be written over the saved one at the next departure.
bool UserParty::isWhole(const Reply& reply)
{
    if (reply.number(1) <= 0) return false;
    const std::size_t subLength = static_cast<std::size_t>(reply.number(1)) + 4;
    const auto members = static_cast<std::size_t>(std::max(reply.number(subLength), 0));
    return reply.size() > subLength + members;
}

void UserParty::read(const Reply& reply)
{
    _parties.selected = std::clamp(reply.number(3), 0, kParties - 1);
    const std::size_t members = reply.count(1);
    _parties.main = readRows(reply, 4, members);
    _parties.sub = readRows(reply, members + 5, reply.count(members + 4));
}

// --- The members of the selected party

int UserParty::getPartyMonsterNum(bool second) const
{
    return static_cast<int>(std::ranges::count_if(
        _parties.row(second), [](unsigned slot) { return memberIn(slot) != 0; }));
}

std::map<unsigned, _UserMonsterData> UserParty::getPartyMonsterData(bool second) const
{
    std::map<unsigned, _UserMonsterData> monsters;
    for (const unsigned slot : _parties.row(second)) {
        const unsigned id = memberIn(slot);
        if (id != 0) monsters.emplace(id, _user.monsters.find(id));
    }
    return monsters;
}

int UserParty::getAverageLv(bool second) const
{
    const auto monsters = getPartyMonsterData(second);
    std::int64_t sum = 0;
    for (const auto& [uniqueId, monster] : monsters) {
        sum += monster.level;
    }
    return monsters.empty() ? 0 : static_cast<int>(sum / std::ssize(monsters));
}

// --- Changes

void UserParty::setSelectPartyNum(int party)
{
    _parties.selected = party;
    _user.charaUpdate.send({{CharaColumn::Party, std::to_string(party)},
                            {CharaColumn::Leader, std::to_string(memberIn(_parties.row()[0]))}});
}

void UserParty::setPartyMonsterStatus(int place, unsigned uniqueId, bool second)
{
    (second ? _parties.sub : _parties.main)[_parties.selected][place] = uniqueId;
    const std::string field = second ? "paramSub" : "param";
    const std::string number = std::to_string(numberOf(_parties.selected, place));
    // On a retry, a later change of the same place is sent instead of this one.
    sendUnawaited({.path = kUpdateScript,
                   .tag = "UserPartyUpdate" + field + number,
                   .reply = Content::none(),
                   .fields = numbered(field, {number + "," + std::to_string(uniqueId)})});
}

void UserParty::partyLockFree()
{
    std::vector<std::string> opened;
    for (int party = 0; party < kParties; ++party) {
        _parties.main[party][kLockedPlace] = 0;
        _parties.sub[party][kLockedPlace] = 0;
        opened.push_back(CPPMyStd::join(std::array{numberOf(party, kLockedPlace), 0}));
    }
    _lockFree.ask(numbered("param", opened) + numbered("paramSub", opened));
}

void UserParty::emptyLostPlaces()
{
    for (Rows* const rows : {&_parties.main, &_parties.sub}) {
        for (unsigned& slot : std::views::join(*rows)) {
            if (memberIn(slot) != 0 && !_user.monsters.records().contains(slot)) slot = 0;
        }
    }
}

void UserParty::updateSelectParty()
{
    emptyLostPlaces();
    _selection.ask("&party=" + std::to_string(_parties.selected) + memberFields(_parties, false) +
                   memberFields(_parties, true));
}

bool UserParty::checkUpdateSelectPartyRequestData()
{
    return _selection.check();
}
