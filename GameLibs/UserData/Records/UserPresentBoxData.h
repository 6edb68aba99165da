#pragma once

#include <cstdint>
#include <string>

// A present from one member of the union to another.
struct _UserPresentBoxData
{
    std::uint32_t ownerId = 0;  // the receiver
    unsigned presentId = 0;
    std::uint32_t senderId = 0;
    std::string message;
    int messageNumber = 0;  // only when sending
    int kind = 0;           // a define USER_MAIL_DISTRIBUTION_TYPE_…
    int contentId = 0;
    int amount = 0;
    unsigned senderMonster = 0;  // the monster id of his leader
    std::string name;            // the sender's name; when sending, the receiver's
    int extra1 = 1;              // the fourth and fifth number of the wish, passed on unread
    int extra2 = 0;
};
