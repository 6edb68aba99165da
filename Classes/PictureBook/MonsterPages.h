#pragma once

#include "Classes/PictureBook/BookRules.h"
#include "Classes/PictureBook/BookScreen.h"

// Every group of monsters, five in a row, with the sort menu. A group of which the player has never
// had a member has an empty icon and can't be opened.
class PictureBookMonsterTypeList : public BookScreen
{
public:
    void init() override;

private:
    void filterApplication();
    void applyOrder();
    void closeSortMenu(bool hasChosenOrder);

    std::vector<MonsterGroup> _groups;
    RowList* _list = nullptr;
};

// The members of one group, below a stage where the player can play with them. A chosen member has
// the stage alone, with its tribe and rarity.
class PictureBookMonsterType : public BookScreen
{
public:
    void init() override;

private:
    bool isObtained(std::size_t index) const;
    void chooseMember(unsigned id);
    void showMember(unsigned id);
    void addFrameStar(const _CharacterData& monster);
    void deleteFrameStar();

    std::vector<unsigned> _members;
    unsigned _shownMember = 0;      // alone on the stage; 0: none
    engine::Node* _play = nullptr;  // the MonsterPlay
    engine::Weak<engine::Node> _marks;
};
