#pragma once

#include "Classes/PictureBook/BookScreen.h"

// The gallery of talks: its menu, the way to the story's talks, and the lists of the talks that
// come with the application. Events and quests have pages of their own.

// The menu's five rows. Story and events are locked until the player has reached one of their
// talks.
class PictureBookDialogList : public BookScreen
{
public:
    void init() override;
};

// The continents that the player has reached, the newest on top, and below them the heroes.
class PictureBookContinentSelect : public BookScreen
{
public:
    void init() override;
};

// The areas of a continent. One opens when its first dungeon is cleared.
class PictureBookAreaSelect : public BookScreen
{
public:
    void init() override;

private:
    void selectAreaPush(int areaNo);
};

// The base of the lists whose rows replay a talk of the DialogMaster.
class TalkListScreen : public BookScreen
{
protected:
    const std::string& titleOf(DialogMaster::Kind kind, unsigned id) const;
    void addTalk(DialogMaster::Kind kind, unsigned id, bool isOpen);
    void addTalk(DialogMaster::Kind kind, unsigned id, bool isOpen, const std::string& title);
    // Builds the screen from the talks that were added.
    void showTalks(Place back, const Background& background = kLandBackground);

private:
    std::vector<Entry> _talks;
};

class PictureBookTutrialDialogList : public TalkListScreen
{
public:
    void init() override;
};

// The talks at the bosses and after the dungeons of one area.
class PictureBookStoryDialogList : public TalkListScreen
{
public:
    void init() override;
};

// The talks that levels bring.
class PictureBookOtherDialogList : public TalkListScreen
{
public:
    void init() override;
};

class PictureBookHeroDialogList : public TalkListScreen
{
public:
    void init() override;
};
