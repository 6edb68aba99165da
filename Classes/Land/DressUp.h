#pragma once

#include "GameLibs/SubScene.h"

class RowList;

// Lists the hero's guises. A tap offers to put one on, a long press opens its details.
class DressUp : public SubScene
{
public:
    void init() override;
    void leave() override;

private:
    engine::Ref<engine::Node> createRow(unsigned avatarId) const;
    void viewSelectAvatar(unsigned avatarId);
    void dressUpdate(unsigned avatarId);

    std::vector<unsigned> _avatars;
    RowList* _list = nullptr;
};

// Shows the guise UserLand::avatar, on the hero and in words.
class AvatarDetail : public SubScene
{
public:
    void init() override;
};
