#pragma once

#include <optional>

#include "GameLibs/SubScene.h"

// Chooses among the recipes of a monster that has several.
class EvolBranch : public SubScene
{
public:
    void init() override;

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch&) override { letGo(); }

private:
    engine::Ref<engine::Node> createRow(std::size_t index);
    void letGo();

    std::vector<unsigned> _recipes;
    std::vector<engine::Weak<engine::Node>> _buttons;  // of the rows that exist
    std::optional<std::size_t> _pressed;
};
