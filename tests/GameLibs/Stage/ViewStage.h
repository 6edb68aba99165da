#pragma once

#include "GameLibs/Stage/ViewAnime.h"
#include "engine/Files.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/engine/Stage.h"

// A test with the game's stage and its pictures.
class ViewStage : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
        view = scene->add(engine::make<ViewAnime>());
    }
    void TearDown() override
    {
        Stage::TearDown();
        forgetGame();
    }

    ViewAnime* view = nullptr;
};
