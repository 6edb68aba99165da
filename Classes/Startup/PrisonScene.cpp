#include "Classes/Startup/PrisonScene.h"

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/ServerNotices.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TitleBackground.h"

using namespace engine;

namespace {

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
    viewUserID(*this);
    _menu = add(TitleMenu::create());
    _menu->manyTarminalSetting();
    add(createTitleMenuButton({this, [this] { pushMenu(); }}));
    Sound::getInstance().stopBackgroundMusic();
    schedule(&PrisonScene::mainLoop);
}

void PrisonScene::windowInit()
{
    addTitleBackground(*this, kNightTint);
    Sprite* const frame = addPicture(*this, "mainteBg.png", middleOf(*this));
    _text = addAt(*frame, ExLabel::createWithStyle(popupText("ManyTerminal"), purpleText(12)),
                  middleOf(*frame));
}

void PrisonScene::backPressed()
{
    ObjCMyStd::makeEndAlertDioalg();
}

void PrisonScene::mainLoop()
{
    readPlayer();                            // for the menu's inquiry
    _text->setVisible(!_menu->isVisible());  // the text would shine through the menu
    if (_menu->isVisible() && _menu->proc() == StartupPage::Next::Transfer) startTransfer();
}

void PrisonScene::startTransfer()
{
    GameData::delInstance();
    GameData::getInstance().otherDevice = true;
    transitionTitle();
}
