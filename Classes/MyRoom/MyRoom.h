#pragma once

#include "GameLibs/Scene.h"

// Home: where the player arrives, and comes back to.
class MyRoom : public Scene
{
protected:
    engine::Ref<SubScene> createSubScene(int number) override;
};
