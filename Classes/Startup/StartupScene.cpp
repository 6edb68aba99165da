#include "Classes/Startup/StartupScene.h"

#include "Classes/Startup/StartupLoadingScene.h"
#include "GameLibs/Android/GameMain.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/CommonPopUp.h"
#include "GameLibs/View/Connecting.h"
#include "GameLibs/View/Sound.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Director.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

// Heights, as parts of the window's.
constexpr float kTitle = 0.74f;
constexpr float kGreeting = 0.62f;
constexpr float kTimeButton = 0.26f;
constexpr float kStartButton = 0.15f;

constexpr float kSway = 8;  // the title's, in points

}  // namespace

Ref<StartupScene> StartupScene::create()
{
    return make<StartupScene>();
}

Ref<Node> StartupScene::scene()
{
    return make<Layer>();
}

void StartupScene::createScene(Node& scene, const Ref<StartupScene>& layer)
{
    scene.add(layer);
}

StartupScene::StartupScene()
    : _popups(*this, {this, [] { director().replace(create()); }}),
      _otherDevice(GameData::getInstance().otherDevice)
{
    receiveBackKey();
    if (Sprite* const sky = add(Sprite::create("t_Bg.png")))
        sky->setPosition(size().width / 2, size().height / 2);
    add(Ref<Sound>(&Sound::getInstance()));
    addTitle();
    addButtons();
    schedule(&StartupScene::step);
    StartupLoadingScene::prepare();
}

void StartupScene::addTitle()
{
    const float middle = size().width / 2;
    if (Sprite* const title = add(Sprite::create("t_Logo.png"))) {
        title->setPosition(middle, size().height * kTitle);
        title->run(repeatForever(sequence(moveBy(1.5f, {0, kSway}), moveBy(1.5f, {0, -kSway}))));
    }
    ExLabel* const greeting = add(ExLabel::create("魔王たちの眠る大陸へようこそ", whiteText(16)));
    greeting->setPosition(middle, size().height * kGreeting);
    greeting->run(fadeIn(1));
}

void StartupScene::addButtons()
{
    const float middle = size().width / 2;
    Menu* const menu = add(make<Menu>());
    const auto addButton = [&](const char* caption, float height, void (StartupScene::*press)()) {
        menu->add(LayoutUtility::createPushScaleMenuItem(
            {"button.png", caption, whiteText(18)}, {this, [this, press] { (this->*press)(); }},
            {middle, size().height * height}));
    };
    addButton("今の時刻", kTimeButton, &StartupScene::askTime);
    addButton("はじめる", kStartButton, &StartupScene::startGame);
}

void StartupScene::onEnter()
{
    GameData::getInstance().otherDevice = _otherDevice;
    Sound::getInstance().playBackgroundMusic("bgm01_1.m4a", true);
}

// The server has to know the player, and the game the server's numbers, before anything can load.
void StartupScene::startGame()
{
    Sound::getInstance().playEffect("se01.wav");
    DefineData& defines = DefineData::getInstance();
    UserData& user = UserData::getInstance();
    defines.httpConnect();
    connecting(this)
        .until([&defines] { return defines.checkRequestData(); })
        .then([&user] {
            if (!user.baseInit()) user.registUserIDPass();
        })
        .until([&user] { return user.checkRegistUserIDPass(); })
        .then([&defines] { defines.httpConnectDebug(); })
        .until([&defines] { return defines.checkDebugRequestData(); })
        .then([] {
            const bool withOpening = DatFileUtil::readStartupData().opening != 0;
            director().replace(make<GameMain>(withOpening));
        });
}

void StartupScene::askTime()
{
    Sound::getInstance().playEffect("se01.wav");
    GameData& game = GameData::getInstance();
    game.getServerTime();
    connecting(this).until([&game] { return game.checkServerTimeRequestData(); }).then([this] {
        showTime();
    });
}

void StartupScene::showTime()
{
    const std::time_t now = GameData::getInstance().getSystemTime();
    CommonPopUp::getInstance().createMessage("サーバーの時刻\n\n" + CPPMyStd::unixTimeToDate(now),
                                             {PopUpButton::Close}, whiteText(14));
}

void StartupScene::step()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (popup.pressed() == PopUpButton::Close) popup.setFlag(CommonPopUp::Handled);
    _popups.update();
}

void StartupScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}
