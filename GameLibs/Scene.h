#pragma once

#include "GameLibs/SubScene.h"
#include "engine/Node.h"

// An area of the game, such as the market. It shows one of its screens at a time, by number. A new
// area only says which there are:
//
//     Ref<SubScene> Market::createSubScene(int number)
//     {
//         switch (number) {
//             case 0: return make<MarketMenu>();
//             case 2: return make<StoneBuy>(chosenPack());
//         }
//         return nullptr;
//     }
//
// and gets a row in the table of scenes (Classes/SceneTable.cpp). A screen goes to another one
// with openScreen(), and to another area with GameData::requestScene().
class Scene : public engine::Layer
{
public:
    Scene();

    // Opens with one of its screens.
    virtual void create(int subScreen);
    // Once a frame, but not while scenes change.
    virtual void proc();
    // Shows another screen. An area that adds something of its own to a change does so around this.
    virtual void changeSubScene(int number);
    // Before another area takes its place: takes off the stage and the header what is its own.
    virtual void leave();

    int number() const { return _number; }

protected:
    // The screen of that number. The old one, if any, still stands and can be asked for what the
    // new one needs; it stays where nothing has the number.
    virtual engine::Ref<SubScene> createSubScene(int number) = 0;
    SubScene* screen() const { return _screen.get(); }

private:
    void show(engine::Ref<SubScene> screen, int number);

    engine::Layer* _back;   // the screen
    engine::Layer* _front;  // its base layer
    engine::Ref<SubScene> _screen;
    int _number = 0;
};
