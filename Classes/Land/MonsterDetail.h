#pragma once

#include "GameLibs/SubScene.h"

class RowList;

// The page of the monster UserLand::selectedUniqueId: it stands on the stage, above a panel with
// all its figures. A touch of its weapon or guard opens the equipment list. With UserLand::preview
// the page shows what an evolution would make of the monster.
class MonsterDetail : public SubScene
{
public:
    void init() override;
    void leave() override;

private:
    const _UserMonsterData& monster() const
    {
        return _user.monsters.find(_user.land.selectedUniqueId);
    }
    const _CharacterData& shownKind() const;
    engine::Ref<engine::Sprite> createPanel() const;
    void touchPanel(engine::Vec point);
    void pushReturnButton();

    RowList* _pane = nullptr;
    engine::Weak<engine::Sprite> _panel;
};
