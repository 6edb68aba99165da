#pragma once

#include "Classes/Status/StatusScreen.h"

// The board of the beginner's missions. A closed panel tells its mission when it is touched, and
// leads to the place where it is done.
class PanelMission : public StatusScreen
{
public:
    void init() override;
    bool touchBegan(const engine::Touch& touch) override;

private:
    void drawPanel();
    void addClearBonus(float top);
    bool isLoginMissionDue() const;
    void popCreate(std::size_t index);

    engine::Node* _page = nullptr;
    engine::Sprite* _board = nullptr;
};
