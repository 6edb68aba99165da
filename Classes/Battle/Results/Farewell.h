#pragma once

#include <optional>

#include "GameLibs/SubScene.h"

// The base of the two screens with which a run can end. After their Next button it offers to ask
// the guest into the union, closes the curtain, and opens a story scene, a talk or a list.
class Farewell : public SubScene
{
public:
    void proc() override;

protected:
    // The bonus screen gives each step a sound; the treasure screen is quiet.
    enum class Sounds { Quiet, Full };
    explicit Farewell(Sounds sounds) : _sounds(sounds) {}

    // Shows the headline, hides the footer, and takes all touches.
    void showResultFrame();
    // Starts the way out; a second call does nothing. A `story` takes the place of talk and list.
    void beginFarewell(std::optional<Place> story = {});

    UserAdventureData& _run = _user.adventure.adventureData;
    engine::MenuItem* _nextItem = nullptr;  // set by the screen

private:
    enum class Step { Showing, Asking, Applying, Leaving };

    void answer(bool applies);
    void applyFriend();
    void returnDungeonSelect();
    void goOn();
    void gotoEvent();
    bool skipDialogDicision();
    void play(const char* effect) const;

    const Sounds _sounds;
    Step _step = Step::Showing;
    std::optional<Place> _story;
};
