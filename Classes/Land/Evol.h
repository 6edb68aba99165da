#pragma once

#include <array>

#include "Classes/Land/MagicSquareScreen.h"

class LongPress;

// Evolution by a recipe: the base beside its result, the items and the gold that it takes, and the
// button. A long press on either monster opens its details; a finger on an item shows its name.
class Evol : public MagicSquareScreen
{
public:
    void init() override;

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

private:
    bool hasBase() const { return _recipe.id != 0; }
    bool isHeld(const _MaterialData& material) const;
    bool isPossible() const;
    bool takesInput() const { return !_isRequested; }

    void setBaseSlot();
    engine::Node* addMonsterFrame(engine::Vec place, unsigned monsterId, unsigned styleId,
                                  int plus);
    void setComposeSlot();
    engine::Ref<engine::Node> createItemSlot(const _MaterialData& material) const;

    void showItemName(engine::Vec point);
    void pushBaseCell();
    void openDetail();
    void pushReturnButton();

    void pushEvolution();
    void evolutionReplied();
    FusionShow::Plan composeAnimation() override;
    void bookResult() override;
    void animationDelete() override;

    _EvolveData _recipe;  // a copy: the table is reloaded during the request
    bool _isRequested = false;

    engine::Node* _baseFrame = nullptr;
    engine::Node* _resultFrame = nullptr;
    std::array<engine::Node*, 5> _itemSlots{};
    engine::MenuItem* _button = nullptr;
    engine::Node* _returnButton = nullptr;
    engine::Weak<engine::Node> _balloon;
    LongPress* _press = nullptr;
    const engine::Node* _pressedFrame = nullptr;  // `_baseFrame`, `_resultFrame` or null
};
