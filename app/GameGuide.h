#pragma once

#include "GameLibs/Android/GameMain.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "app/Guide.h"
#include "app/Tree.h"
#include "engine/Director.h"
#include "engine/Http.h"

namespace app {

// Guides a taps script through Velnor. It is all in this header because the rest of app/ also runs
// without the game.
class GameGuide : public Guide
{
public:
    const engine::Node* front() const override
    {
        const CommonPopUp& popup = CommonPopUp::getInstance();
        if (popup.isRunning()) return popup.state() == CommonPopUp::Open ? &popup : nullptr;
        return game() && game()->isChangingScene() ? nullptr : engine::director().scene();
    }

    bool isIdle() const override
    {
        // An open popup is in front even while the scene changes behind it.
        if (!front() || (game() && game()->isChangingScene())) return false;
        return !CommonPopUp::getInstance().isConnecting() && !engine::http::isBusy();
    }

    bool isAt(Screen screen) const override
    {
        return showsScreen() && GameData::getInstance().requested == placeOf(screen);
    }

    // Home's campaign pages and its popup about news are left out. An adventure that was broken off
    // goes on.
    bool enter() override
    {
        if (game()) {
            GameData::getInstance().homePopupsShown = true;
        } else if (!press(generalText("Yes"))) {
            press("t_TouchStart.png");
        }
        return showsScreen();
    }

    bool request(Screen screen) override
    {
        if (!showsScreen()) return false;
        return isAt(screen) || GameData::getInstance().requestScene(placeOf(screen));
    }

private:
    static Place placeOf(Screen screen) { return {screen.area, screen.number}; }
    // Null before the title's start button was pressed.
    static const GameMain* game() { return dynamic_cast<GameMain*>(engine::director().scene()); }
    static bool showsScreen() { return game() && game()->hasBegun() && !game()->isChangingScene(); }

    static bool press(const std::string& caption)
    {
        const engine::Node* const scene = engine::director().scene();
        const engine::Node* const button = scene ? findShown(*scene, caption) : nullptr;
        if (!button) return false;
        const engine::Vec point = middleOf(*button);
        engine::director().fingerDown(0, point);
        engine::director().fingerUp(0, point);
        return true;
    }
};

}  // namespace app
