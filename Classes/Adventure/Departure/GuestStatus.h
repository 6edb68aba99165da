#pragma once

#include "GameLibs/SubScene.h"

// The leader of a player on the guest list, with its figures as a guest.
class GuestStatus : public SubScene
{
public:
    void init() override;

private:
    engine::Ref<engine::Sprite> createPanel() const;

    const _GuestUserData& _guest = _user.adventure.adventureData.guestData;
    const _CharacterData& _monster = _master.monsters.find(_guest.leader.monsterId);
};
