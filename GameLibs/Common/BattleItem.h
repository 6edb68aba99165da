#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

// The effect of an item that the player takes into a run.
struct BattleItemEffectData
{
    unsigned itemId = 0;
    float factor = 0;  // of the battle's speed; 0 for any other effect
};

// The battle items of one run: confirmed at the start check, registered with the server at the
// entry, switched on and off by the battle, and used up at the end. An effect type is a define
// ITEM_EFFECT_TYPE_…; only the speed-up does anything.
class BattleItem
{
public:
    // Created on first use. The adventure's host deletes it, which restores the normal speed.
    static BattleItem& getInstance();
    static void delInstance();

    static int speedUpType();
    // The ids of all battle items, owned or not.
    static std::vector<unsigned> itemIds();

    // --- Confirming

    // Replaces the confirmed effects. Of two items with one effect type, the later one counts.
    void battleItemEffectConfirmed(const std::vector<unsigned>& itemIds);
    // For a resumed run: adds the speed-up that the server registered at its entry.
    void reConfirmedBattleItemEffect();

    // --- The server

    void connectConfirmedItem();
    // Poll once a frame. Returns true when the server has registered the items.
    bool checkConnectConfirmeItem();
    // Uses up one of each confirmed item. No screen waits for the reply.
    void connectConsumeUseItem();

    // --- In the battle. An effect that wasn't confirmed can't be switched on.

    void ableBattleItem(int effectType);
    void disableBattleItem(int effectType);
    bool isAbleBattleItemEffect(int effectType) const { return _active.contains(effectType); }

private:
    void itemEffectToType(unsigned itemId, int effectType);
    std::string confirmedList() const;

    std::map<int, BattleItemEffectData> _confirmed;  // by effect type
    std::set<int> _active;
    Exchange _confirmation{"/user_item_effect/insert.php", "ConfirmeBattleItem", Content::none()};
};
