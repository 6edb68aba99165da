#pragma once

#include "Classes/PictureBook/BookScreen.h"
#include "Classes/PictureBook/EventGallery.h"

// Returns the gallery's rules for the events that the refresh has loaded, and for this player.
EventGallery openEventGallery(const MasterData& master, const UserData& user, const GameData& game);

// All events, two in a row. One whose talks the player hasn't reached is masked.
class PictureBookEventList : public BookScreen
{
public:
    void init() override;

private:
    engine::Ref<engine::Node> createButton(unsigned eventId) const;

    const EventGallery _gallery = openEventGallery(_master, _user, _game);
    std::vector<unsigned> _events;
};

// The scenes of one event's talks.
class PictureBookEventDialogList : public BookScreen
{
public:
    void init() override;
};
