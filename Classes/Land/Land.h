#pragma once

#include <optional>

#include "GameLibs/Scene.h"

// The player's land, where monsters are looked after. The host remembers where the details and the
// extension screen return to, and decides who stands on the stage after each change of screen.
class Land : public Scene
{
public:
    static ScreenTable screens();

    Land() : Scene(screens()) {}

    void create(Place first) override;
    void changeSubScene(Place next) override;
    void leave() override;

private:
    Place route(Place from, Place next);

    std::optional<Place> _returnTo;
};
