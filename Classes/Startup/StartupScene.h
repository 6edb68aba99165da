#pragma once

#include "GameLibs/View/PopUpDriver.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Node.h"

// The first screen: the title over a night sky, a button that lets stones jump, and one that asks
// the server for its time.
class StartupScene : public engine::ColorLayer
{
public:
    StartupScene();
    static engine::Ref<StartupScene> create();
    // A new, empty scene, and how the layer gets into it.
    static engine::Ref<engine::Node> scene();
    static void createScene(engine::Node& scene, const engine::Ref<StartupScene>& layer);

    void backPressed() override;

protected:
    void onEnter() override;

private:
    void addTitle();
    void addButtons();
    void throwStone();
    void askTime();
    void showTime();
    void step();

    PopUpDriver _popups;
    ExLabel* _count = nullptr;
    int _stones = 0;
};
