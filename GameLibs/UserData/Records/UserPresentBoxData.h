#pragma once

#include <cstdint>
#include <string>

// A present from one member of the union to another.
struct _UserPresentBoxData
{
    std::uint32_t ownerId = 0;  // the receiver
    unsigned presentId = 0;
    std::uint32_t senderId = 0;
    std::string boxText1;  // the sender's message
    int boxWord4 = 0;      // the number of that message, when sending
    int kind = 0;          // a define USER_MAIL_DISTRIBUTION_TYPE_…
    int contentId = 0;
    int amount = 0;
    unsigned boxWord8 = 0;  // the monster id of the sender's leader
    std::string boxText2;   // the sender's name; when sending, the receiver's
    int boxWord10 = 1;      // the fourth and fifth number of the wish, passed on unread
    int boxWord11 = 0;
};
