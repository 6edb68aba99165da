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

// The titles that the player has won, and the progress towards those for making weapons.
class UserTitle : public IdTable
{
public:
    explicit UserTitle(UserData& user)
        : IdTable(user,
                  {.path = "/user_title/select.php",
                   .tag = "userTitleSelect",
                   .reply = Content::counted(3, 2)},
                  1)
    {
    }

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // Pass false for a title that the server has granted itself. For `dispensable`, see Request.
    void addTitleData(unsigned titleId, bool tellServer = true, bool dispensable = false);
    // Grants every title whose threshold `number` has reached.
    void addReached(std::span<const TitleThreshold> thresholds, int number);

    // Records a product of the workshop. Some titles count how many different weapons of a class
    // the player has made, or of all classes.
    void setTitleProgressFlg(const _ItemData& product);

private:
    bool checkTitleProgressMakeWeaponRequestData();

    static constexpr std::size_t kClasses = 6;

    std::array<unsigned, kClasses> _progressBits{};  // by weapon class, a bit for each weapon made
    Exchange _progressSelect{"/user_title_progress_make_weapon/select.php",
                             "UserTitleProgressMakeWeaponSelect", Content::counted(3, 3)};
};
