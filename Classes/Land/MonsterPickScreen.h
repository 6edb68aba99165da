#pragma once

#include "Classes/Land/MonsterListScreen.h"

class PickBar;

// A list in which up to ten monsters are picked, to sell them or to fuse them. A bar below it shows
// a sum of gold and the count. Favourites and members of any party can't be picked, and closing the
// sort menu empties the picks.
class MonsterPickScreen : public MonsterListScreen
{
public:
    static constexpr std::size_t kMostPicks = 10;

    void init() override;

protected:
    // `picks` are unique ids in pick order, kept in UserLand; the screen changes them in place.
    // `countCaption` is the key of a general text.
    MonsterPickScreen(Setup setup, std::vector<unsigned> UserLand::* picks,
                      const char* countCaption);

    // The sum that the bar shows for picks().
    virtual std::int64_t goldOfPicks() const = 0;
    virtual void pushOkButton() = 0;
    // True for a monster that is labelled and can't be picked; by default a member of any party.
    virtual bool isTaken(unsigned uniqueId) const;
    SelectUtil::Marks marksOf(unsigned uniqueId) const override;

    const std::vector<unsigned>& picks() const { return _picks; }
    void clearPicks();

private:
    void viewSelectMonster(unsigned uniqueId) override;
    void sortMenuClosed() override { clearPicks(); }
    bool canPick(unsigned uniqueId) const;
    void showPicks();

    std::vector<unsigned>& _picks;
    const char* const _countCaption;
    PickBar* _bar = nullptr;
};
