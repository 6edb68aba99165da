#include "Classes/Startup/PrisonScene.h"

#include "Classes/Startup/StartupScene.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/ServerNotices.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Director.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kNight{64, 64, 64};

// Reads the account again: the player's data was freed with the running game.
void readPlayer()
{
    UserData& user = UserData::getInstance();
    if (user.me.ownId == 0) user.baseInit();
}

}  // namespace

Ref<Node> createPrisonScene()
{
    return make<PrisonScene>();
}

PrisonScene::PrisonScene()
{
    receiveBackKey();
    windowInit();
    readPlayer();
    add(createOwnIdLabel());
    _menu = add(TitleMenu::create());
    _menu->manyTarminalSetting();
    add(createTitleMenuButton({this, [this] { _menu->toggle(); }}));
    Sound::getInstance().stopBackgroundMusic();
    schedule(&PrisonScene::mainLoop);
}

void PrisonScene::windowInit()
{
    const auto [width, height] = size();
    if (Sprite* const sky = add(Sprite::create("t_Bg.png"))) {
        sky->setAnchor(0, 0);
        sky->setColor(kNight);
    }
    Sprite* const frame = add(make<Sprite>(Texture::load("mainteBg.png")));
    frame->setPosition(width / 2, height / 2);
    _text = frame->add(ExLabel::createWithStyle(popupText("ManyTerminal"), purpleText(12)));
    _text->setPosition(frame->size().width / 2, frame->size().height / 2);
}

void PrisonScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

void PrisonScene::mainLoop()
{
    readPlayer();                            // for the menu's inquiry
    _text->setVisible(!_menu->isVisible());  // or it would shine through
    if (_menu->isVisible() && _menu->proc() == StartupPage::Next::Transfer) startTransfer();
}

void PrisonScene::startTransfer()
{
    GameData::delInstance();
    GameData::getInstance().otherDevice = true;
    director().replace(StartupScene::create());
}
