#pragma once

#include <optional>
#include <vector>

#include "engine/Call.h"
#include "engine/Sprite.h"

class LongPress;
struct _UserMonsterData;

// The icon of a member or a guest with its level, or with a word once the level can't rise.
engine::Ref<engine::Sprite> createViewIcon(const _UserMonsterData& monster);
// The icon of a party's slot: its monster with the level, an empty frame, or a padlock.
// `marksTopLevel` shows the level as createViewIcon() does.
engine::Ref<engine::Sprite> viewIcon(unsigned slot, bool marksTopLevel = false);

// The picture that names a party's main or second row.
inline const char* partyRibbon(bool isSub)
{
    return isSub ? "partySubPartyRibbon.png" : "partyMainPartyRibbon.png";
}

// Tells a screen of taps and long presses on the icons of the selected party.
//
//     _slots = add(make<PartySlots>(tapped, held));
//     _slots->watch(*icon, {.index = 0, .isSub = false});
//
// Removed icons are forgotten. A locked slot isn't tapped, and only a monster can be held.
class PartySlots : public engine::Node
{
public:
    struct Slot
    {
        int index = 0;  // 0 to 3
        bool isSub = false;
    };

    // `held` is given the monster's unique id.
    PartySlots(engine::Call<Slot> tapped, engine::Call<unsigned> held);

    void watch(engine::Node& icon, Slot slot);

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

private:
    struct Watched
    {
        engine::Weak<engine::Node> icon;
        Slot slot;
    };

    void hold();
    // Ends the press, and returns the slot that was under the finger.
    std::optional<Slot> letGo();

    const engine::Call<Slot> _tapped;
    const engine::Call<unsigned> _held;
    LongPress* _press;
    std::vector<Watched> _icons;
    std::optional<Watched> _touched;
};
