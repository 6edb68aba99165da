#pragma once

#include "engine/Label.h"
#include "engine/Node.h"

// The first screen: the title over a night sky, and a button that lets stones jump.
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
    void addButton();
    void throwStone();

    engine::Label* _count = nullptr;
    int _stones = 0;
};
