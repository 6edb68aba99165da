#pragma once

#include "Classes/Status/SendFeed/PostScreen.h"

// The choice of the social service on which to invite friends.
class InviteIndex : public PostScreen
{
public:
    void init() override;
};

// The server's invitation text, and the button that posts it.
class InvitePost : public PostScreen
{
public:
    void init() override;

protected:
    InvitePost(Service service, const char* headline) : _service(service), _headline(headline) {}

private:
    const Service _service;
    const char* const _headline;  // key of a general text
};

struct InviteLine : InvitePost
{
    InviteLine() : InvitePost(Service::Line, "InviteLine") {}
};

struct InviteTwitter : InvitePost
{
    InviteTwitter() : InvitePost(Service::Twitter, "InviteTwitter") {}
};

struct InviteFacebook : InvitePost
{
    InviteFacebook() : InvitePost(Service::Facebook, "InviteFacebook") {}
};
