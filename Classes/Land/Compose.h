#pragma once

#include "Classes/Land/FusionRules.h"
#include "Classes/Land/MagicSquareScreen.h"

// Fusion: the base on the stage, up to ten materials below it, the cost, and the button that fuses
// without asking again. Base and materials are chosen on two lists, through UserLand.
class Compose : public MagicSquareScreen
{
public:
    void init() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    void showChoice();
    void setBaseSlot();
    void showBasePanel(bool shown);
    void addOutlook(engine::Node& panel) const;
    void setComposeSlot();
    void setComposeButton();

    void startLesson();
    void viewExplanationPopUp();

    void pushBaseCell();
    void pushComposeSlot();
    void openList(Place list);
    void pushReturnButton();
    void pushCompose();

    FusionShow::Plan composeAnimation() override;
    void bookResult() override;
    void animationDelete() override;

    FusionOutlook _outlook;
    engine::Weak<engine::Node> _basePanel;  // on the stage
    engine::Node* _materialFrame = nullptr;
    engine::Menu* _buttonMenu = nullptr;
    engine::Node* _returnButton = nullptr;
    bool _isAreaTouchConsumed = false;  // only the first touch on the stage counts
};
