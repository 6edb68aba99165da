#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "GameLibs/UserData/UserTable.h"

// Gifts that wait to be opened: mails, and presents from allies. A new kind names the record and
// its id, and reads a record, a line for each piece.
template <class Gift, unsigned Gift::*kId>
class GiftBox : public UserTable
{
public:
    GiftBox(UserData& user, Request select, const std::string& openPath, const std::string& openTag)
        : UserTable(user, std::move(select)), _opening(openPath, openTag)
    {
    }

    // The gifts in the server's order.
    const std::vector<Gift>& records() const { return _gifts; }

    // Claims one gift, or the first ten; they leave the box at once. Poll the check once a frame:
    // true when the server has handed them out.
    void open(unsigned id)
    {
        _opening.ask("&id=" + std::to_string(id));
        remove(id);
    }
    void openAll()
    {
        _opening.ask("&all=1");
        const auto end = _gifts.begin() + std::min<std::ptrdiff_t>(kAtOnce, std::ssize(_gifts));
        const auto opened = [this](const Gift& gift) { return hasRoom(gift); };
        _gifts.erase(std::remove_if(_gifts.begin(), end, opened), end);
    }
    bool checkOpen()
    {
        return _opening.check([](const Reply&) {});
    }

protected:
    virtual Gift readRecord(const Row& row) const = 0;
    // True when the player has room for the gift's content; otherwise the gift stays in the box.
    virtual bool hasRoom(const Gift&) const { return true; }

    void read(const Reply& reply) override
    {
        _gifts.clear();
        for (const Row& row : reply.listed()) {
            _gifts.push_back(readRecord(row));
        }
    }
    void remove(unsigned id)
    {
        std::erase_if(_gifts, [id](const Gift& gift) { return gift.*kId == id; });
    }

private:
    static constexpr std::ptrdiff_t kAtOnce = 10;

    std::vector<Gift> _gifts;
    Exchange _opening;
};
