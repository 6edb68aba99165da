#pragma once

#include <set>
#include <span>

#include "GameLibs/UserData/UserTable.h"

// What has to be reached for a title.
struct TitleThreshold
{
    int least = 0;
    unsigned titleId = 0;
};

// The honours that the player has won, and the way to the next.
class UserTitle : public UserTable
{
public:
    explicit UserTitle(UserData& user)
        : UserTable(user, {.path = "/user_title/select.php", .tag = "userTitleSelect"})
    {
    }

    const std::set<unsigned>& records() const { return _titles; }

    // The server is told unless the title came from there.
    void addTitleData(unsigned titleId, bool tellServer = true);
    // All that such a number is enough for.
    void addReached(std::span<const TitleThreshold> thresholds, int number);

private:
    void read(const Reply& reply) override;

    std::set<unsigned> _titles;
};
