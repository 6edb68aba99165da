#pragma once

#include <vector>

#include "Classes/Battle/Results/Farewell.h"

class ExLabelNumber;

// The second result screen: the run's boxes fly in and open one by one, the gold is counted, and a
// finger on a content shows its name. After a run that was given up, the boxes fade away unopened.
// ResultWait has credited the contents already.
class BattleResultTreasure : public Farewell
{
public:
    BattleResultTreasure() : Farewell(Sounds::Quiet) {}

    void init() override;
    void proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    struct Box
    {
        GetTreasureData treasure;
        engine::Vec place;
        engine::Node* picture;  // the closed box, and then its content's icon
    };

    void addBeatenParty();
    void addBoxes(const std::vector<GetTreasureData>& treasures);
    void addGoldFrame();
    void changeIcon();
    void countGold();
    void nameBoxAt(engine::Vec point);
    void createNextButton();
    void nextButton();
    bool isAllOpen() const { return _opened == _boxes.size(); }

    std::vector<Box> _boxes;  // none after a run that was given up
    std::size_t _opened = 0;
    int _arrivalFrames = 0;  // left until the opening begins
    int _countdown = 0;      // frames until the next box opens; after the last, until Next

    double _goldOpened = 0;
    double _goldShown = 0;
    ExLabelNumber* _goldLabel = nullptr;

    const Box* _named = nullptr;
    engine::Weak<engine::Node> _nameFrame;
};
