#pragma once

#include <cstdint>
#include <string>

// A present from one member of the union to another.
struct _UserPresentBoxData
{
    std::uint32_t receiver = 0;
    unsigned presentId = 0;
    std::uint32_t sender = 0;
    std::string text;
    int message = 0;  // the number of the text, when sending
    int kind = 0;     // a define USER_MAIL_DISTRIBUTION_TYPE_…
    int contentId = 0;
    int amount = 0;
    unsigned senderIcon = 0;  // a monster's id
    std::string name;         // the sender's; when sending, the receiver's
    int extra1 = 1;
    int extra2 = 0;
};
