#include "Gallery.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "standin/server/Server.h"
#include "tests/Classes/JavaStandIn.h"
#include "tests/gallery/World.h"

using namespace engine;

namespace {

// The title's night, over which popups open; any button closes them.
class Night : public Layer
{
public:
    Night() : _popups(*this, {})
    {
        add(Sprite::create("t_Bg.png"))->setPosition(size().width / 2, size().height / 2);
        schedule(&Night::step);
    }

private:
    void step()
    {
        CommonPopUp& popup = CommonPopUp::getInstance();
        if (popup.pressed() != PopUpButton::None) popup.setFlag(CommonPopUp::Handled);
        _popups.update();
    }

    PopUpDriver _popups;
};

CommonPopUp& popupOver(Layer& scene)
{
    scene.add(make<Night>());
    return CommonPopUp::getInstance();
}

const Entry kConnecting("popup-connecting",
                        [](Layer& scene) { popupOver(scene).createProgressConnecting(); });
const Entry kError("popup-error",
                   [](Layer& scene) { popupOver(scene).createConnectError(500, ""); });
const Entry kNone("popup-no-reply",
                  [](Layer& scene) { popupOver(scene).createConnectError(kNoReply, ""); });
const Entry kPackOwned("popup-pack-owned", [](Layer& scene) {
    popupOver(scene).createConnectError(0, "既に購入済みです");
});
const Entry kVersion("popup-version", [](Layer& scene) { popupOver(scene).createNewVersion(); });
const Entry kLimitEnd("popup-limit-end", [](Layer& scene) { popupOver(scene).createLimitEnd(); });
const Entry kReward("popup-reward", [](Layer& scene) { popupOver(scene).createGuestReward(1500); });
const Entry kUnion("popup-union", [](Layer& scene) {
    popupOver(scene);
    showServerNotice(Notice::UnionFullMayExtend, 0, "");
});

const Entry kStones("popup-stones", [](Layer& scene) {
    popupOver(scene).createSpecialBuy({{.price = 120, .stones = 1},
                                       {.price = 600, .stones = 6},
                                       {.price = 1200, .stones = 13},
                                       {.price = 3000, .stones = 36},
                                       {.price = 6000, .stones = 78},
                                       {.price = 10000, .stones = 140}});
});

const Entry kDownload("popup-download", [](Layer& scene) {
    static standin::Server server;
    static const JavaStandIn java(server);  // makes the folders

    server.spoil("/resource/download/monsters.zip", {.status = 503});  // holds the download there
    setServerHost(server.address());
    popupOver(scene);
    downloadBehindPopup(scene, {});
});

// The first of two buttons is disabled.
const Entry kChoice("popup-choice", [](Layer& scene) {
    CommonPopUp& popup = popupOver(scene);
    popup.createMessage("どちらにしますか？", {PopUpButton::Summon10, PopUpButton::Summon1});
    popup.setSelectEnable(0, false);
});

// The three popups after the last difficulty of the skeletons' quest.
const Entry kQuests("popup-quests", [](Layer& scene) {
    popupOver(scene);
    loadWorld();
    UserData& user = UserData::getInstance();
    user.tutorial.tutorialNum = 7;
    user.monstersQuest.lastClearQuestId = 101;
    user.monstersQuest.lastClearStageIndex = 3;
    MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(scene);
});

}  // namespace
