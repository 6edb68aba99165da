#pragma once

#include <array>
#include <cstddef>
#include <span>

#include "GameLibs/UserData/IdTable.h"

struct _ItemData;

// The number that must be reached for a title.
struct TitleThreshold
{
    int least = 0;
    unsigned titleId = 0;
};

// The honours that the player has won, and the way to the next.
class UserTitle : public IdTable
{
public:
    explicit UserTitle(UserData& user)
        : IdTable(user, {.path = "/user_title/select.php", .tag = "userTitleSelect"}, 1)
    {
    }

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // The server is told unless the title came from there.
    void addTitleData(unsigned titleId, bool tellServer = true);
    // Grants every title whose threshold `number` has reached.
    void addReached(std::span<const TitleThreshold> thresholds, int number);

    // Records a product of the workshop. Some titles count how many different weapons of a class
    // the player has made, or of all.
    void setTitleProgressFlg(const _ItemData& product);

private:
    void readProgress(const Reply& reply);

    static constexpr std::size_t kClasses = 6;

    std::array<unsigned, kClasses> _made{};  // a bit for each weapon
    Exchange _progress{"/user_title_progress_make_weapon/select.php",
                       "UserTitleProgressMakeWeaponSelect"};
};
