#include "GameLibs/UserData/UserPresent.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Log.h"

namespace {

constexpr const char* kNoWish = "0";
constexpr int kFirstWishColumn = 2;
constexpr int kSendDateColumn = 5;

bool isNoWish(const std::string& wish)
{
    return wish.find(':') == std::string::npos;
}

// Replaces the record's separators in a name by their full-width forms.
std::string writeName(std::string name)
{
    for (const auto& [separator, wide] : {std::pair{",", "，"}, {"_", "＿"}, {"@", "＠"}}) {
        name = CPPMyStd::strReplace(std::move(name), separator, wide);
    }
    return CPPMyStd::urlEncode(name);
}

std::string writeRecord(const _UserPresentBoxData& present)
{
    return CPPMyStd::join(std::array{present.ownerId, present.senderId}) + "," +
           CPPMyStd::join(
               std::array{present.messageNumber, present.kind, present.contentId, present.amount}) +
           "," + std::to_string(present.senderMonster) + "," + writeName(present.name) + "," +
           CPPMyStd::join(std::array{present.extra1, present.extra2});
}

}  // namespace

void UserPresent::select(bool ignoresCommonProcessing)
{
    UserTable::select(ignoresCommonProcessing);
    _sentSelect.ask();
}

bool UserPresent::checkSelect()
{
    const bool hasSendCounts = checkUserPresentSendRequestData();
    return UserTable::checkSelect() && hasSendCounts;
}

bool UserPresent::checkUserPresentSendRequestData()
{
    return _sentSelect.check([this](const Reply& reply) {
        _sendCounts.clear();
        for (const Row& record : reply.records(3)) {
            _sendCounts[record.id(1)] = record.number(2);
        }
    });
}

Wishes readWishes(const Reply& reply)
{
    const Row pieces = reply.list(2, "@");
    Wishes wishes = kNoWishes;
    for (std::size_t i = 0; i < wishes.size(); ++i) {
        if (!pieces.text(i + 1).empty()) wishes[i] = pieces.text(i + 1);
    }
    return wishes;
}

void UserPresent::read(const Reply& reply)
{
    _presentSlots = readWishes(reply);
}

// --- Wishes

void UserPresent::setUserPresentItem(std::size_t place, const std::string& wish)
{
    const auto free = std::find_if(_presentSlots.begin(), _presentSlots.end() - 1, isNoWish);
    (free == _presentSlots.end() - 1 ? _presentSlots.at(place) : *free) = wish;
    updateUserPresent();
}

void UserPresent::setUserPresentDelete(std::size_t place)
{
    _presentSlots.at(place) = kNoWish;
    for (std::size_t i = 0; i + 1 < _presentSlots.size(); ++i) {
        if (!isNoWish(_presentSlots[i])) continue;
        _presentSlots[i] = _presentSlots[i + 1];
        _presentSlots[i + 1] = kNoWish;
    }
    updateUserPresent();
}

void UserPresent::updateUserPresent()
{
    ColumnUpdate::Values columns;
    for (std::size_t i = 0; i < _presentSlots.size(); ++i) {
        columns[kFirstWishColumn + static_cast<int>(i)] = _presentSlots[i];
    }
    _update.sendUnawaited(columns);
}

// --- Presents for others

void UserPresent::send(const std::vector<_UserPresentBoxData>& presents, std::time_t now)
{
    if (presents.empty()) return;
    std::vector<std::uint32_t> receivers;
    for (const _UserPresentBoxData& present : presents) {
        receivers.push_back(present.ownerId);
        ++_sendCounts[present.ownerId];
    }
    ++_deliveries;
    addPresentBoxData(presents);
    _update.sendUnawaited({{kSendDateColumn, CPPMyStd::unixTimeToDate(now)}});
    updateUserPresentSend(receivers);
}

void UserPresent::addPresentBoxData(const std::vector<_UserPresentBoxData>& presents) const
{
    std::string records;
    for (const _UserPresentBoxData& present : presents) {
        records += (records.empty() ? "" : "_") + writeRecord(present);
    }
    sendUnawaited({.path = "/user_present_box/insert.php",
                   .tag = "UserPresentInsert" + std::to_string(_deliveries),
                   .reply = Content::none(),
                   .fields = "&param=" + records});
}

void UserPresent::updateUserPresentSend(const std::vector<std::uint32_t>& receivers) const
{
    const std::string fields = "&send_id=" + CPPMyStd::join(receivers);
    engine::log("Post=%s", fields.c_str());
    sendUnawaited({.path = "/user_present_send/update.php",
                   .tag = "userPresentSendUpdate" + std::to_string(_deliveries),
                   .reply = Content::none(),
                   .fields = fields});
}
