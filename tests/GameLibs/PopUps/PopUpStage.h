#pragma once

#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"

// A running game, as far as popups see it, whose buttons are pressed by their place.
class PopUpStage : public ServerStage
{
protected:
    class Game : public engine::Layer
    {
    public:
        Game() : _popups(*this, {this, [this] { ++titles; }}) { schedule(&Game::step); }

        int titles = 0;

    private:
        void step() { _popups.update(); }

        PopUpDriver _popups;
    };

    void SetUp() override
    {
        ServerStage::SetUp();
        usePictures(paths::kResources);
        game = engine::make<Game>();
        scene->add(game);
    }
    void TearDown() override
    {
        scene->removeAll();
        game = nullptr;
        forgetGame();
        popup.init();
        ServerStage::TearDown();
    }

    static engine::Vec middleOf(std::size_t button)
    {
        return {160, 140 - 70 * static_cast<float>(button)};
    }
    static void press(std::size_t button) { tap(middleOf(button)); }
    // Presses the button once the popup is open, and the press can't be half of a double tap.
    void pressWhenOpen(std::size_t button)
    {
        ASSERT_TRUE(stepUntil([&] {
            return popup.state() == CommonPopUp::Open &&
                   !engine::director().ignoresTap(middleOf(button));
        }));
        press(button);
        steps(1);
    }
    bool isClosed() const { return popup.state() == CommonPopUp::Closed && !popup.parent(); }

    CommonPopUp& popup = CommonPopUp::getInstance();
    engine::Ref<Game> game;
};
