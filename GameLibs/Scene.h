#pragma once

#include "GameLibs/ScreenTable.h"
#include "GameLibs/SubScene.h"
#include "engine/Node.h"

// The host of an area, such as the market: it shows one screen of its table at a time. Every area
// has a row in Classes/SceneTable.cpp. A screen goes to another screen of its area with
// SubScene::openScreen(), and to another area with GameData::requestScene().
class Scene : public engine::Layer
{
public:
    explicit Scene(ScreenTable screens);

    // Opens the area with one of its screens.
    virtual void create(Place first);
    // Called once a frame, except while scenes change.
    virtual void proc();
    // Shows another screen; the old one stays when the table has no row for the place. An area
    // overrides this to redirect, or to act before and after a change.
    virtual void changeSubScene(Place next);
    // Called before another area takes over, to clear the stage and the header.
    virtual void leave();

    Place shownPlace() const { return _place; }

protected:
    SubScene* screen() const { return _screen.get(); }

private:
    void show(Place next);

    const ScreenTable _screens;
    engine::Layer* _back;   // holds the screen
    engine::Layer* _front;  // holds the screen's base layer
    engine::Ref<SubScene> _screen;
    Place _place;
};
