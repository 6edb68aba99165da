#pragma once

#include "GameLibs/View/PopUpDriver.h"
#include "engine/Node.h"

// The title over a night sky, until the start-up area has its own. Its buttons lead into the game,
// and ask the server for its time.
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
    void startGame();
    void askTime();
    void showTime();
    void step();

    PopUpDriver _popups;
    // The player comes back because another device uses the account. Told to the next game, as the
    // old one goes with all it knows.
    const bool _otherDevice;
};
