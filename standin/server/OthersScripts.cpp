#include <algorithm>
#include <set>
#include <utility>

#include "standin/server/Belongings.h"
#include "standin/server/Days.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

using namespace other;

constexpr std::size_t kApplicantsPerPage = 10;
constexpr long kBaseUnionRoom = 10;
constexpr long kReplySeconds = kHourSeconds;       // until another player accepts an application
constexpr long kAbsenceSeconds = 3 * kDaySeconds;  // without a log-in; then an ally is no guest
constexpr long kFirstReviewStones = 3;
constexpr long kInvitationStones = 5;

// --- Another player's record, in the pieces of a reply

// The unique ids of a leader and its equipment are made from the player's id.
std::string leaderNumber(const Row& other)
{
    return other[kId] + "0";
}
std::string pieceNumber(const Row& other, Column piece)
{
    if (other[piece] == "0") return "0";
    return other[kId] + (piece == kWeapon ? "1" : "2");
}

std::string leaderPieces(const Row& other)
{
    const Row leader = cut(other[kLeader], ':');
    return join({leader.begin(), leader.begin() + 5}, "@") + "@" + pieceNumber(other, kWeapon) +
           "@" + pieceNumber(other, kGuard) + "@" + leader.at(5);
}

std::string equipmentPieces(const Row& other, Column piece)
{
    const Row thing = cut(other[piece], ':');
    if (thing[0] == "0") return "0@0@0@0@0@0@0";
    const std::string type = piece == kWeapon ? "2" : "3";
    return thing[0] + "@" + thing.at(1) + "@" + type + "@0@0@" + thing.at(2) + "@" + thing.at(3);
}

// The end of every record of another player.
std::string fighterPieces(const Row& other)
{
    return join({leaderPieces(other), equipmentPieces(other, kWeapon),
                 equipmentPieces(other, kGuard), other[kQuest]},
                "@");
}

// An extension's level, by its column in "user_chara".
std::string extension(const Row& other, const std::string& column)
{
    const auto index = static_cast<std::size_t>(number(column) - number(chara::kWorkshop));
    return text(cut(other[kExtensions], ':'), index);
}

// The beginning of an ally's or applicant's record, in the order of the game's "column_no".
std::string unionPieces(const Row& other)
{
    return join({other[kId], other[kName], "0", other[kLevel], other[kTitle],
                 extension(other, chara::kWorkshop), extension(other, chara::kMonsterBox),
                 extension(other, chara::kGauge), extension(other, chara::kWorkshopSpeed),
                 extension(other, chara::kUnion)},
                "@");
}

Row findOther(const Call& call, const std::string& id)
{
    const Row found = find(call.table(other::kTable), id);
    if (found.empty()) throw Refusal{"DATA_NONE", {"nobody is called " + id}};
    return found;
}

// --- The union. A sent application is kept with its date.

void befriend(Call& call, const std::string& id)
{
    call.player().table("allies").push_back({id, dateText(call.now - kDaySeconds), "0"});
}

bool forget(Call& call, const std::string& list, const std::string& id)
{
    return std::erase_if(call.player().table(list), [&](const Row& row) { return row[0] == id; });
}

// The other players accept every application after a while.
void acceptOldApplications(Call& call)
{
    for (const Row& row : Table(call.player().table("applied"))) {
        if (call.now - readDate(text(row, 1)) < kReplySeconds) continue;
        forget(call, "applied", row[0]);
        befriend(call, row[0]);
    }
}

// Requires room in the player's union, and in the other player's.
void needRoom(Call& call, const std::string& id)
{
    constexpr std::size_t kMembers = 2;
    const Row extension = find(call.table("levels/7"), call.charaColumn(chara::kUnion));
    long room = kBaseUnionRoom + number(extension, kMembers);
    for (const Row& level : call.table(playerLevel::kTable)) {
        if (number(level, 0) <= number(call.charaColumn(chara::kLevel)))
            room += number(level, playerLevel::kMoreMembers);
    }
    const std::size_t taken =
        call.player().table("allies").size() + call.player().table("applied").size();
    if (static_cast<long>(taken) >= room) throw Refusal{"MY_FRIEND_MAX_ERROR", {"no room"}};
    if (number(findOther(call, id), kUnionIsFull))
        throw Refusal{"YOU_FRIEND_MAX_ERROR", {"no room"}};
}

// The limit leaves out the last allies, or with "guest_date_flg" those who were guests most
// recently and may still rest.
Fields selectAllies(Call& call)
{
    acceptOldApplications(call);
    Table allies = call.table("player/allies");
    const Table others = call.table(other::kTable);
    // Deleted accounts. The lists of applicants and cheers leave them out too.
    std::erase_if(allies, [&](const Row& ally) { return find(others, ally[ally::kId]).empty(); });
    const std::size_t all = allies.size();
    const auto limit = static_cast<std::size_t>(number(call.field("limit")));
    const bool byGuestDate = call.field("guest_date_flg") == "1";
    const auto guestDate = [](const Row& ally) { return text(ally, ally::kLastGuestDate); };
    while (limit != 0 && allies.size() > limit) {
        allies.erase(byGuestDate ? std::ranges::max_element(allies, {}, guestDate)
                                 : allies.end() - 1);
    }
    Fields reply{std::to_string(allies.size()), "0", std::to_string(all)};
    for (const Row& ally : allies) {
        const Row player = find(others, ally[ally::kId]);
        const bool isActive = call.now - readDate(player[kLogIn]) < kAbsenceSeconds;
        reply.push_back(join({unionPieces(player), ally[ally::kLastGuestDate], player[kLogIn],
                              isActive ? "1" : "0", fighterPieces(player), ally[ally::kCheered]},
                             "@"));
    }
    return reply;
}

Fields selectApplications(Call& call)
{
    const bool received = call.field("apply") == "1";
    if (!received) acceptOldApplications(call);
    const Table& list = call.player().table(received ? "applicants" : "applied");
    const auto page = static_cast<std::size_t>(number(call.field("page")));
    const std::size_t start = page ? (page - 1) * kApplicantsPerPage : 0;
    const std::size_t end = page ? std::min(start + kApplicantsPerPage, list.size()) : list.size();
    const Table others = call.table(other::kTable);
    Fields reply{std::to_string(list.size()), "0", "0", "0"};
    for (std::size_t i = start; i < end; ++i) {
        const Row player = find(others, list[i][0]);
        if (player.empty()) continue;
        reply.push_back(unionPieces(player) + "@" + fighterPieces(player));
    }
    return reply;
}

// Whether the leader passes an area's restriction by tribe, rarity or level.
bool isAdmitted(const Call& call, const Row& area, const Row& other)
{
    const auto restricts = [&](const std::string& kind) {
        return text(area, area::kRestriction) == call.data.define("MEMBER_RESTRICT_TYPE_" + kind);
    };
    const long value = number(area, area::kRestrictionValue);
    const Row leader = cut(other[kLeader], ':');
    const Row monster = find(call.table(monsterKind::kTable), leader[0]);
    if (restricts("CHARA_TYPE"))
        return number(monster, monsterKind::kTribe) % monsterKind::kDarkTribe == value;
    if (restricts("RARITY")) return number(monster, monsterKind::kRarity) == value;
    return !restricts("LEVEL") || number(leader, 1) >= value;
}

// Lists the strangers within a range of levels. With an area it lists all players within that range
// whom the area admits, allies too.
Fields selectStrangers(Call& call)
{
    const Row area = find(call.table(area::kTable), call.field("area_id"));
    std::set<std::string> known;
    for (const char* list : {"allies", "applied", "applicants"}) {
        for (const Row& row : call.player().table(list)) {
            known.insert(row[0]);
        }
    }
    const bool withDate = call.field("get_login_date") == "1";
    Fields reply{"0", "0"};
    for (const Row& stranger : call.table(other::kTable)) {
        const long level = number(stranger, kLevel);
        const bool isWanted =
            area.empty() ? !known.contains(stranger[kId]) : isAdmitted(call, area, stranger);
        if (!isWanted || level < number(call.field("lv_min")) ||
            level > number(call.field("lv_max")))
            continue;
        reply.push_back(join({stranger[kId], stranger[kName], leaderNumber(stranger),
                              stranger[kLevel], stranger[kTitle]},
                             "@") +
                        (withDate ? "@" + stranger[kLogIn] : "") + "@" + fighterPieces(stranger));
    }
    reply[0] = std::to_string(reply.size() - 2);
    return reply;
}

Fields apply(Call& call)
{
    const std::string id = call.field("friend_own_id");
    findOther(call, id);
    Player& player = call.player();
    if (find(player.table("applied"), 0, id))
        throw Refusal{"ALREADY_APPLY_ERROR", {"asked before"}};
    if (find(player.table("allies"), 0, id)) throw Refusal{"FRIEND_FINISHED_ERROR", {"an ally"}};
    needRoom(call, id);
    const bool isMutual = forget(call, "applicants", id);
    if (isMutual)
        befriend(call, id);
    else
        player.table("applied").push_back({id, dateText(call.now)});
    return {isMutual ? "1" : "0"};
}

Fields withdraw(Call& call)
{
    if (!forget(call, "applied", call.field("friend_own_id")))
        throw Refusal{"ALREADY_APPLY_CANCEL_ERROR", {"not asked"}};
    return {};
}

Fields accept(Call& call)
{
    const std::string id = call.field("apply_own_id");
    needRoom(call, id);
    if (!forget(call, "applicants", id)) throw Refusal{"ALREADY_APPLY_CANCEL_ERROR", {"withdrawn"}};
    befriend(call, id);
    return {};
}

Fields reject(Call& call)
{
    forget(call, "applicants", call.field("apply_own_id"));
    return {};
}

Fields leaveAlly(Call& call)
{
    forget(call, "allies", call.field("friend_own_id"));
    return {};
}

// --- Other players' data. The same scripts send the player's own.

Fields selectRecord(Call& call)
{
    const std::string id = call.field("where_own_id");
    if (id.empty()) return inTime(selectColumns(chara::kTable))(call);
    const Row found = find(call.table(other::kTable), id);
    if (found.empty()) return {"0"};
    Row record;
    for (const std::string& column : call.list("column_no")) {
        record.push_back(column == chara::kId       ? found[kId]
                         : column == chara::kName   ? found[kName]
                         : column == chara::kLeader ? leaderNumber(found)
                         : column == chara::kLevel  ? found[kLevel]
                         : column == chara::kTitle  ? found[kTitle]
                                                    : extension(found, column));
    }
    return {"1", join(record, "@")};
}

Fields selectMonsters(Call& call)
{
    const std::string id = call.field("where_own_id");
    if (id.empty()) return fields("#player/monsters 0 player/monsters")(call);
    const Row found = find(call.table(other::kTable), id);
    if (found.empty() || call.field("id") != leaderNumber(found)) return {"0"};
    const Row leader = cut(leaderPieces(found), '@');
    return {"1", "0",
            "0@" + leaderNumber(found) + "@" + join({leader.begin(), leader.end() - 1}, "@") +
                "@0@" + leader.back() + "@0",
            found[kQuest]};
}

Fields selectWeapons(Call& call)
{
    const std::string id = call.field("where_own_id");
    if (id.empty()) return fields("#player/weapons 0 player/weapons")(call);
    const Row found = findOther(call, id);
    const auto wanted = call.list("ids");
    Fields reply{"0", "0"};
    for (const Column piece : {kWeapon, kGuard}) {
        const std::string number = pieceNumber(found, piece);
        if (number == "0" || std::find(wanted.begin(), wanted.end(), number) == wanted.end())
            continue;
        const Row thing = cut(equipmentPieces(found, piece), '@');
        reply.push_back(join({"0", number, thing[0], thing[2], thing[1], thing[3], thing[4], "0",
                              thing[5], thing[6]},
                             "@"));
    }
    reply[0] = std::to_string(reply.size() - 2);
    return reply;
}

// The presents that a player wishes for.
Fields selectWishes(Call& call)
{
    const std::string id = call.field("where_own_id");
    if (id.empty()) return selectColumns("wishes", {"1", "2", "3", "4", "5", "6"})(call);
    Row wishes = cut(findOther(call, id)[kWishes], '_');
    wishes.resize(3, "0");
    return {"1", id + "@" + join(wishes, "@")};
}

// Of another player only the last log-in is sent.
Fields selectUserData(Call& call)
{
    const std::string id = call.field("where_own_id");
    if (id.empty()) return inTime(selectColumns(userData::kTable))(call);
    const Row found = find(call.table(other::kTable), id);
    return found.empty() ? Fields{"0"} : Fields{"1", found[kLogIn]};
}

// --- Cheers

// Each ally can be cheered once a day, and each cheer brings a spin of the material slot.
Fields cheer(Call& call)
{
    const bool all = call.field("all_yell") == "1";
    long meant = 0;
    long cheered = 0;
    for (Row& ally : call.player().table("allies")) {
        if (!all && ally[ally::kId] != call.field("friend_own_id")) continue;
        ++meant;
        if (std::exchange(ally.at(ally::kCheered), "1") == "0") ++cheered;
    }
    if (meant == 0) throw Refusal{"DATA_NONE", {"no such ally"}};
    if (cheered == 0) throw Refusal{"YELL_FINISHED_ERROR", {"cheered today"}};
    increase(call.dataColumn(userData::kMaterialSpins), cheered);
    return {};
}

Fields selectCheers(Call& call)
{
    const Table others = call.table(other::kTable);
    Fields reply{""};
    for (const Row& row : call.player().table("cheers")) {
        const Row player = find(others, row[0]);
        if (!player.empty()) reply.push_back(player[kName] + "@" + text(row, 1));
    }
    reply[0] = std::to_string(reply.size() - 1);
    return reply;
}

// --- Invitations and reviews

Fields selectInvitation(Call& call)
{
    const Table lines = call.table("invitation");
    return {lines.empty() ? "" : text(lines[0], 0) + call.field("own_id")};
}

// Stones for the first review, and one more for each further version.
Fields review(Call& call)
{
    const std::string version = call.field("app_version");
    Player& player = call.player();
    const bool isFirst =
        std::exchange(player.value(setting::kTable, setting::kReviewed), "1") == "0";
    const bool isNew =
        std::exchange(player.value(setting::kTable, setting::kReviewedVersion), version) != version;
    const long stones = isFirst ? kFirstReviewStones : isNew ? 1 : 0;
    Belongings(call).add({"REAL_MONEY", "0", stones});
    return {isFirst ? "1" : "0", std::to_string(stones), version};
}

// Only the first inviter counts, also when the game repeats the request.
Fields thankForInvitation(Call& call)
{
    Table& inviters = call.player().table("invited_by");
    if (!inviters.empty()) return {};
    inviters.push_back({call.field("invite_own_id")});
    Belongings(call).send("招待のお礼", "いらっしゃいませ。#nふたり分のいすを、#nご用意しました。",
                          {"REAL_MONEY", "0", kInvitationStones});
    return {};
}

}  // namespace

Scripts othersScripts()
{
    return {
        {"/user_friend/select_all.php", inTime(selectAllies)},
        {"/user_friend/select_apply_all.php", selectApplications},
        {"/user_friend/select_apply_count.php", fields("#player/applicants")},
        {"/user_friend/select_others_all.php", selectStrangers},
        {"/user_friend/insert.php", apply},
        {"/user_friend/apply_cancel.php", withdraw},
        {"/user_friend/apply_yes.php", accept},
        {"/user_friend/apply_no.php", reject},
        {"/user_friend/delete.php", leaveAlly},

        {"/user_data/select.php", selectUserData},
        {"/user_chara/select.php", selectRecord},
        {"/user_monster/select.php", selectMonsters},
        {"/user_weapon/select.php", selectWeapons},
        {"/user_present/select.php", selectWishes},

        {"/user_yell/select.php", selectCheers},
        {"/user_yell/yell.php", inTime(cheer)},
        {"/send_feed/review.php", review},
        {"/user_invite/get_invite_sentence.php", selectInvitation},
        {"/user_invite/check.php", fields("#player/invited_by")},
        {"/user_invite/insert.php", thankForInvitation},
        // Rewards the inviter, who is one of others.txt and has no account here.
        {"/user_invite/incentive.php", fields("")},
    };
}

}  // namespace standin
