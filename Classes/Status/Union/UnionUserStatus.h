#pragma once

#include <string>

#include "GameLibs/UserData/Records/GuestUserData.h"
#include "engine/Call.h"
#include "engine/Sprite.h"

class MasterData;

// Another player's name, title and leader, laid out around the middle of a popup's frame. Its
// button calls `pushMonsterStatus`.
class UnionUserStatus : public engine::Node
{
public:
    UnionUserStatus(const MasterData& master, const _GuestUserData& player,
                    engine::Call<> pushMonsterStatus, int touchPriority);

private:
    void addMonsterStatusButton(engine::Call<> press, int touchPriority);
};

// That player's leader in detail: figures, skill, weapon and guard.
class UnionUserMonsterStatus : public engine::Sprite
{
public:
    UnionUserMonsterStatus(const MasterData& master, const _GuestUserData& player);

private:
    void addBase(const MasterData& master, const _UserMonsterData& leader);
    void addParam(const MasterData& master, const _GuestUserData& player);
    void addEquipment(const MasterData& master, const _UserWeaponData& piece, float left);
    void addFigure(const char* key, int figure, engine::Vec place);
};
