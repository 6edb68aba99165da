#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "tests/Classes/Land/ListGame.h"

// A list from which the player opens an entry shows the same rows when he comes back.
TEST(WayBackTest, ListsKeepTheirOffsets)
{
    constexpr struct
    {
        const char* name;
        Place place;
        bool isHeld = false;  // the entry is opened by a long press
    } kLists[] = {{"mails", place::kMailList},
                  {"workshop slots", place::kSelectMakeSlot},
                  {"styles", place::kSelectStyle},
                  {"evolutions", place::kSelectEvol},
                  {"guises", place::kDressUp, true}};
    ListGame game;
    for (const char* const guise : {"3", "4"}) {
        game.record.add("avatars", {guise});
    }
    game.start();
    for (const auto& [name, place, isHeld] : kLists) {
        SCOPED_TRACE(name);
        game.goTo(place);
        game.step(20);
        const float top = game.list().minOffset();
        game.list().setOffset(std::min(top + 70, game.list().maxOffset()));
        game.step();
        const float before = game.list().offset();
        EXPECT_GT(before, top);

        constexpr engine::Vec kEntry{160, 200};
        isHeld ? game.hold(kEntry) : game.tap(kEntry);
        if (CommonPopUp::getInstance().isRunning()) game.tap("決定");
        game.waitUntil([&] { return game.place() != place; });
        game.settle();
        game.tap("returnButton.png");
        game.waitFor(place);
        EXPECT_EQ(game.list().offset(), before);
    }
}

TEST(WayBackTest, OnlySomeListsKeepTheirPlacesForAnotherVisit)
{
    constexpr struct
    {
        const char* name;
        Place place;
        bool lasts;
    } kLists[] = {{"party", place::kSelectParty, true},
                  {"goods for sale", place::kSelectSellItem, true},
                  {"monster box", place::kMonsterList, false},
                  {"mails", place::kMailList, false}};
    constexpr float kDepth = 70;
    ListGame game;
    game.start();
    for (const auto& [name, place, lasts] : kLists) {
        SCOPED_TRACE(name);
        game.goTo(place);
        game.list().setDepth(kDepth);
        EXPECT_EQ(game.list().depth(), kDepth);
        game.goTo(place::kHome);
        game.goTo(place);
        EXPECT_EQ(game.list().depth(), lasts ? kDepth : 0);
    }
}

// The workshop's lists of weapons share a memory, though their lengths differ.
TEST(WayBackTest, AShorterListMovesNoOther)
{
    ListGame game;
    game.start(place::kSelectMakeCategory);
    for (const char* const category : {"剣", "斧", "剣"}) {
        game.tap(category);
        game.waitFor(place::kSelectItem);
        EXPECT_EQ(game.list().offset(), game.list().minOffset());
        game.tap("returnButton.png");
        game.waitFor(place::kSelectMakeCategory);
    }
}
