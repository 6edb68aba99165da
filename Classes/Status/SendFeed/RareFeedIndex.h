#pragma once

#include "Classes/Status/SendFeed/PostScreen.h"

// The base of the screens that boast of the rare monster in UserData::rareFeed.
class RareFeedScreen : public PostScreen
{
protected:
    // Adds the headline, and the monster below it. Without a monster it leaves and returns false.
    bool addMonsterBand(const std::string& headline);

    const _CharacterData& _monster = _master.monsters.find(_user.rareFeed.id);
};

// The choice of the social service. It returns to the screen that has brought the monster.
class RareFeedIndex : public RareFeedScreen
{
public:
    void init() override;
};

// The text about the monster, and the button that posts it.
class RareFeedPost : public RareFeedScreen
{
public:
    void init() override;

protected:
    explicit RareFeedPost(Service service) : _service(service) {}

private:
    const Service _service;
};

struct RareFeedLine : RareFeedPost
{
    RareFeedLine() : RareFeedPost(Service::Line) {}
};

struct RareFeedTwitter : RareFeedPost
{
    RareFeedTwitter() : RareFeedPost(Service::Twitter) {}
};

struct RareFeedFacebook : RareFeedPost
{
    RareFeedFacebook() : RareFeedPost(Service::Facebook) {}
};
