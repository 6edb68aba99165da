#include "Gallery.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/Footer.h"
#include "GameLibs/View/Header.h"
#include "GameLibs/View/PanelMission.h"
#include "GameLibs/View/PopUpDriver.h"
#include "GameLibs/View/SortCells.h"
#include "GameLibs/View/TutorialPopup.h"
#include "GameLibs/View/ViewAnime.h"
#include "GameLibs/Widgets/ExTableView.h"
#include "World.h"

using namespace engine;

namespace {

// What surrounds a screen in the game: wallpaper, stage, header, footer and popups.
class Surroundings : public Layer
{
public:
    Surroundings()
    {
        UserData::getInstance().tutorial.number = 7;
        add(Sprite::create("mainBackground.png"))->setPosition(160, 284);
        _stage = add(make<ViewAnime>());
        add(Ref<Header>(&Header::getInstance()));
        add(make<Footer>());
        schedule(&Surroundings::step);
    }
    ViewAnime& stage() { return *_stage; }

private:
    void step()
    {
        _stage->proc();
        _popups.update();
    }

    ViewAnime* _stage;
    PopUpDriver _popups{*this, {}};
};

ViewAnime& addStage(Layer& scene)
{
    loadWorld();
    return scene.add(make<Surroundings>())->stage();
}

const Entry kLand("stage", [](Layer& scene) {
    ViewAnime& stage = addStage(scene);
    stage.addHeadline(generalText("Land"));
});

// It closes, waits and opens again.
const Entry kCurtain("stage-curtain", [](Layer& scene) {
    ViewAnime& stage = addStage(scene);
    stage.resetBg({102});
    stage.run(repeatForever(sequence(call(&stage, [&stage] { stage.sceneChange(); }), wait(1),
                                     call(&stage, [&stage] { stage.sceneChangeStartClose(); }),
                                     wait(1))));
});

const Entry kBattle("stage-battle", [](Layer& scene) {
    ViewAnime& stage = addStage(scene);
    Header::getInstance().removeFromParent();
    stage.resetBg({.id = 1, .kind = Background::Battle, .tallStage = true});
    stage.setBgScrollFlg(5);
});

const Entry kFlash("stage-flash", [](Layer& scene) { addStage(scene).flash(0.5f, 1); });

// --- In the popup

const Entry kTutorial("tutorial", [](Layer& scene) {
    addStage(scene);
    createTutorialPopup(scene, Topic::Battles, {});
});

// The third mission: the panel opens, and there is a reward.
const Entry kPanels("panel-mission", [](Layer& scene) {
    addStage(scene);
    for (const int panel : {0, 4, 5}) {
        achievePanelMission(panel);
    }
    createPanelAction(scene, {});
});

// --- Lists

class SortMenu : public Layer, public TableSource
{
public:
    SortMenu() { add(ExTableView::create(this, {0, 56, 320, 236})); }

private:
    int numberOfCellsInTableView(TableView*) override { return 14; }
    Size cellSizeForTable(TableView*, int) override { return {320, 64}; }
    Ref<TableCell> tableCellAtIndex(TableView* table, int index) override
    {
        const int row = 13 - index;
        return row < 7 ? tableCellAtIndexSort(*table, MonsterList::Box, row)
                       : tableCellAtIndexFilter(*table, MonsterList::FusionBase, row - 7);
    }
};

const Entry kSorting("sorting", [](Layer& scene) {
    addStage(scene);
    scene.add(make<SortMenu>());
});

}  // namespace
