#include "Classes/Startup/PrisonScene.h"

#include "Classes/Startup/StartupScene.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/ServerNotices.h"
#include "GameLibs/View/Sound.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Director.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kNight{64, 64, 64};
constexpr Color kPressed{125, 125, 125};
constexpr float kIdFromTop = 10;

// The running game takes the player's data with it when it goes.
const _UserBaseData& player()
{
    UserData& user = UserData::getInstance();
    if (user.me.ownId == 0) user.baseInit();
    return user.me;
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
    addMenu();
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
    frame->add(ExLabel::createWithStyle(popupText("ManyTerminal"), whiteText(12)))
        ->setPosition(frame->size().width / 2, frame->size().height / 2);

    ExLabel* const id =
        add(ExLabel::create("ID：" + std::to_string(player().ownId), yellowText(12)));
    id->setAnchor(0, 0.5f);
    id->setPosition(0, height - kIdFromTop);
}

void PrisonScene::addMenu()
{
    const auto [width, height] = size();
    _menu = add(TitleMenu::create());
    _menu->setPosition(width / 2, height / 2);
    _menu->manyTarminalSetting();

    const auto button = MenuItem::create({"landSmallButton.png", "landSmallButton.png"},
                                         {this, [this] { pushMenu(); }});
    button->look().pressed->setColor(kPressed);
    const Vec middle{button->size().width / 2, button->size().height / 2};
    button->add(ExLabel::create(generalText("Menu"), whiteText(12)))->setPosition(middle);
    add(make<Menu>())->add(button)->setPosition(Vec{width, height} - middle);
}

void PrisonScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

void PrisonScene::pushMenu()
{
    if (_menu->isVisible()) {
        _menu->Close();
    } else {
        _menu->Open();
    }
}

void PrisonScene::mainLoop()
{
    player();  // for the menu's inquiry
    if (_menu->isVisible() && _menu->proc() == StartupPage::Next::Transfer) startTransfer();
}

void PrisonScene::startTransfer()
{
    GameData::delInstance();
    GameData::getInstance().otherDevice = true;
    director().replace(StartupScene::create());
}
