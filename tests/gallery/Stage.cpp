#include "tests/gallery/Stage.h"

#include "Gallery.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Common/TutorialPopup.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Frame/Footer.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/gallery/World.h"

using namespace engine;

namespace {

constexpr Background kCave{.id = 1, .kind = Background::Battle, .tallStage = true};

class Surroundings : public Layer
{
public:
    explicit Surroundings(bool battle)
    {
        add(Sprite::create("mainBackground.png"))->setPosition(160, 284);
        stage = add(make<ViewAnime>());
        if (battle) {
            stage->resetBg(kCave);
        } else {
            add(Ref<Header>(&Header::getInstance()));
            add(make<Footer>());
        }
        schedule(&Surroundings::step);
    }

    ViewAnime* stage;

private:
    void step()
    {
        stage->proc();
        _popups.update();
    }

    PopUpDriver _popups{*this, {}};
};

const Entry kLand("stage", [](Layer& scene) {
    ViewAnime& stage = addStage(scene);
    stage.addHeadline(generalText("Land"));
});

// The curtain closes, waits and opens again.
const Entry kCurtain("stage-curtain", [](Layer& scene) {
    ViewAnime& stage = addStage(scene);
    stage.resetBg({102});
    stage.run(repeatForever(sequence(call(&stage, [&stage] { stage.sceneChange(); }), wait(1),
                                     call(&stage, [&stage] { stage.sceneChangeStartClose(); }),
                                     wait(1))));
});

// The party runs through a cave, past an enemy that stands still.
const Entry kBattle("stage-battle", [](Layer& scene) {
    ViewAnime& stage = addStage(scene, true);
    stage.setBgScrollFlg(5);
    int place = 0;
    for (const unsigned id : {1, 105, 143, 204}) {
        stage.addCharacter({.id = id,
                            .slot = place,
                            .at = getCharaBasePosition(4, place, Spread::Wide),
                            .z = getCharaZOrder(4, place)});
        ++place;
    }
    stage.setCharaMotion(kOwnSide, Motion::Run, true);
    stage.addCharacter({.id = 100001, .slot = 6, .at = {120, 0}, .facesLeft = true})
        ->moveWithScroll = true;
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
    for (const auto panel : {mission::kAdventure, mission::kFusion, mission::kSkill}) {
        achievePanelMission(panel);
    }
    createPanelAction(scene, {});
});

}  // namespace

ViewAnime& addStage(Layer& scene, bool battle)
{
    loadWorld();
    UserData::getInstance().tutorial.tutorialNum = 7;
    return *scene.add(make<Surroundings>(battle))->stage;
}
