#pragma once

#include <vector>

#include "Classes/Land/SelectUtil.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/Widgets/RowList.h"

// The base of the screens that show the player's monsters five to a row: the grid, the sort
// balloon, the return button, and the long press that opens a monster's details. MonsterList.cpp is
// the smallest example.
class MonsterListScreen : public SubScene
{
public:
    // An override calls this first.
    void init() override;

    // Unique ids, in the order of the grid.
    const std::vector<unsigned>& listed() const { return _listed; }

protected:
    // When the rows of an overfull box are counted from the listed monsters, not from all.
    enum class ListedRows { Never, AtFirst, AfterSorting };

    struct Setup
    {
        ListKind list;
        const char* headline;  // key of a general text
        Place back;
        PartyScope first = PartyScope::Selected;  // the members that come before the others
        ListedRows listedRows = ListedRows::Never;
        engine::Rect space = listSpace();
    };

    explicit MonsterListScreen(const Setup& setup) : _setup(setup) {}

    // --- To override

    // A tap on a monster. Plays its own sound.
    virtual void viewSelectMonster(unsigned uniqueId) = 0;
    virtual bool isListed(const _UserMonsterData&) const { return true; }
    // By default, members of the selected party are labelled.
    virtual SelectUtil::Marks marksOf(unsigned uniqueId) const;
    virtual void pushReturnButton() { returnScene(_setup.back); }
    // Opens the grid where it was left.
    virtual void takeOverGrid() { scrollTakeOver(_grid); }
    // Called before the list is rebuilt.
    virtual void sortMenuClosed() {}
    // While this is true, taps, long presses, the balloon and the return button do nothing.
    virtual bool isBusy() const { return false; }
    // Plays the sound of a press.
    virtual void openDetail(unsigned uniqueId);

    // --- Tools for the derived screens

    // Opens the monster's popup with the sound of a press; the caller adds its buttons.
    void viewMonsterDetailPopup(unsigned uniqueId);
    // The same with Decision and Cancel.
    void askToChoose(unsigned uniqueId, std::function<void()> decided);
    // Sorts and filters anew, at the same offset. grid().reload() only redraws the icons.
    void rebuildList(bool countsListed = false);

    RowList& grid() const { return *_grid; }

private:
    void addGrid();
    void showMonsters();
    engine::Ref<engine::Node> createIcon(std::size_t position) const;
    engine::Ref<engine::Node> createSlot(std::size_t position) const;

    const Setup _setup;
    std::vector<unsigned> _listed;  // unique ids
    std::size_t _slots = 0;         // of the grid, the empty ones too
    RowList* _grid = nullptr;
};
