#pragma once

#include "Classes/PictureBook/BookRules.h"
#include "Classes/PictureBook/BookScreen.h"

// The base of the two lists of the monsters' quests, which show two quests in a row.
class QuestListScreen : public BookScreen
{
protected:
    // Takes all quests of the master, by their ids, and empties the stage.
    void prepare();
    // Completes `rows` with the count and the layout.
    RowList* addQuests(RowList::Rows rows);
    engine::Ref<engine::Sprite> createQuestButton(unsigned quest) const;

    std::vector<unsigned> _quests;
};

// The quests with their progress, opened from home. An open one leads to its next stage in the
// adventure. The balloon chooses the tribe that is listed first.
class MonstersQuestEntryList : public QuestListScreen
{
public:
    void init() override;

private:
    QuestProgress progressOf(unsigned quest) const;
    // True for an open quest that the player hasn't looked at yet.
    bool isNew(unsigned quest) const;
    engine::Ref<engine::Node> createEntry(std::size_t index) const;
    void enter(unsigned quest);
    void createSortButton();
    void pushSort();

    int _firstTribe = 1;
    RowList* _list = nullptr;
    engine::Node* _balloon = nullptr;
};

// The quests whose talks can be replayed.
class PictureBookMonstersQuestList : public QuestListScreen
{
public:
    void init() override;
};

// The talks of one quest. The lines of a chosen talk come from the server.
class PictureBookMonstersQuest : public BookScreen
{
public:
    void init() override;

private:
    void fetch(const _DialogSubData& talk);
};
