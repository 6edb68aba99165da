#include "GameLibs/UserData/UserPresent.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

constexpr const char* kNone = "0";
constexpr int kFirstWishColumn = 2;
constexpr int kSendDateColumn = 5;

bool isNone(const std::string& wish)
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
               std::array{present.boxWord4, present.kind, present.contentId, present.amount}) +
           "," + std::to_string(present.boxWord8) + "," + writeName(present.boxText2) + "," +
           CPPMyStd::join(std::array{present.boxWord10, present.boxWord11});
}

}  // namespace

void UserPresent::select(bool ignoresCommonProcessing)
{
    UserTable::select(ignoresCommonProcessing);
    _sentSelect.ask();
}

bool UserPresent::checkSelect()
{
    const bool hasSent = _sentSelect.check([this](const Reply& reply) {
        _sent.clear();
        for (const Row& record : reply.records(3)) {
            _sent[record.id(1)] = record.number(2);
        }
    });
    return UserTable::checkSelect() && hasSent;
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
    _wishes = readWishes(reply);
}

// --- Wishes

void UserPresent::setUserPresentItem(std::size_t place, const std::string& wish)
{
    const auto free = std::find_if(_wishes.begin(), _wishes.end() - 1, isNone);
    (free == _wishes.end() - 1 ? _wishes.at(place) : *free) = wish;
    updateUserPresent();
}

void UserPresent::setUserPresentDelete(std::size_t place)
{
    _wishes.at(place) = kNone;
    for (std::size_t i = 0; i + 1 < _wishes.size(); ++i) {
        if (!isNone(_wishes[i])) continue;
        _wishes[i] = _wishes[i + 1];
        _wishes[i + 1] = kNone;
    }
    updateUserPresent();
}

void UserPresent::updateUserPresent()
{
    ColumnUpdate::Values columns;
    for (std::size_t i = 0; i < _wishes.size(); ++i) {
        columns[kFirstWishColumn + static_cast<int>(i)] = _wishes[i];
    }
    _update.sendUnawaited(columns);
}

// --- Presents for others

void UserPresent::send(const std::vector<_UserPresentBoxData>& presents, std::time_t now)
{
    if (presents.empty()) return;
    std::string records;
    std::vector<std::uint32_t> receivers;
    for (const _UserPresentBoxData& present : presents) {
        records += (records.empty() ? "" : "_") + writeRecord(present);
        receivers.push_back(present.ownerId);
        ++_sent[present.ownerId];
    }
    // Each delivery counts, so none may take the place of another that has to go out again.
    const std::string number = std::to_string(++_deliveries);
    HttpConnection& link = HttpConnection::getInstance();
    link.connect({.path = "/user_present_box/insert.php",
                  .tag = "UserPresentInsert" + number,
                  .fields = "&param=" + records,
                  .awaited = false});
    _update.sendUnawaited({{kSendDateColumn, CPPMyStd::unixTimeToDate(now)}});
    link.connect({.path = "/user_present_send/update.php",
                  .tag = "userPresentSendUpdate" + number,
                  .fields = "&send_id=" + CPPMyStd::join(receivers),
                  .awaited = false});
}
