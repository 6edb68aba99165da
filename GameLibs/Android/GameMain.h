#pragma once

#include <memory>

#include "GameLibs/Android/Purchase.h"
#include "GameLibs/Android/SceneSwitch.h"
#include "GameLibs/Common/StoneBuyBonusPopup.h"
#include "GameLibs/Frame/Footer.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "engine/Node.h"

// The running game, from the title's start button until the player is back there: first the
// start-up load, then one scene after the other, between header and footer. Destroying it also
// frees the master data, the player's data and GameData.
class GameMain : public engine::Layer
{
public:
    // `withOpening`: the game begins with the opening.
    explicit GameMain(bool withOpening = false);
    ~GameMain() override;

    void backPressed() override;

    // True once the start-up load is over.
    bool hasBegun() const { return _scenes != nullptr; }
    bool isChangingScene() const { return _scenes && _scenes->isBusy(); }

private:
    void mainInit();
    void updateGame();
    void mainLoop();
    void updateServerTime();
    void updateHeader();
    void updateFooter();

    const bool _withOpening;
    PopUpDriver _popups;
    Purchase _purchase;
    const engine::Ref<StoneBuyBonusPopup> _bonus = engine::make<StoneBuyBonusPopup>();
    engine::Node* _loadingScreen;
    std::unique_ptr<SceneSwitch> _scenes;  // null during the start-up load
    Footer* _footer = nullptr;
    int _stepsWithoutTime = 0;  // since a request for the server's time was lost
};
