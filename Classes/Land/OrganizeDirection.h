#pragma once

#include <memory>

#include "Classes/Land/Directions.h"
#include "GameLibs/SubScene.h"

// The automatic organisation: behind the curtain the selected party gets the strongest monsters and
// all the best equipment, and then it marches in. A touch skips the march.
class OrganizeDirection : public SubScene
{
public:
    void init() override;
    void proc() override;

    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch& touch) override;

private:
    void updateRequestToParty();
    void updateRequestToEquip();
    void startMarch();

    std::unique_ptr<BaseDirection> _march;  // while it runs
};
