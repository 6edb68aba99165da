#pragma once

#include <string>

// A mail from the operators, which may bring a reward.
struct UserMailData
{
    unsigned id = 0;
    std::string title;
    std::string text;
    int kind = 0;       // of the reward: a define USER_MAIL_DISTRIBUTION_TYPE_…
    int contentId = 0;  // the id of the reward, or the amount of money
    std::string date;
    int amount = 0;
};
