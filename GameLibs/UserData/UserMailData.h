#pragma once

#include <string>

struct UserMailData
{
    unsigned id = 0;
    std::string title;
    std::string text;
    int kind = 0;  // of what it brings: a define USER_MAIL_DISTRIBUTION_TYPE_…
    int contentId = 0;
    std::string date;
    int amount = 0;
};
