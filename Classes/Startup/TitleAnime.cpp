#include "Classes/Startup/TitleAnime.h"

#include "GameLibs/Common/ContentsBanner.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TouchControlLayer.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

constexpr int kBannerZ = 100;
constexpr int kMenuZ = 101;
constexpr int kMenuButtonZ =
    102;  // above the inquiry's darkness, so that the menu can always be closed
constexpr float kBannerDelay = 5;  // seconds

}  // namespace

TitleAnime::TitleAnime()
{
    addPicture(*this, "t_Bg.png", middleOf(*this));
    _parts = createTitleParts(*this);
    receiveTouches(priority::kScreen, false);
    _blocker = add(TouchControlLayer::create());
    _blocker->enable();

    ContentsBanner& banners = ContentsBanner::getInstance();
    banners.setViewBanner(0);
    banners.addBannerFadeIn(*this, kBannerZ, kBannerDelay);

    _menu = add(TitleMenu::create(), kMenuZ);
    add(createTitleMenuButton({this, [this] { pushMenu(); }}), kMenuButtonZ);
    if (isSwitchedOn("DEBUG_VIEW_TITLE_USER_ID")) viewUserID(*this);
}

void TitleAnime::onExit()
{
    NoahMyStd::closeBanner();
}

Next TitleAnime::proc()
{
    if (_parts[_current]->proc()) {
        _parts[++_current]->enable(false);
        if (_current == 1) _blocker->disable();
    }
    if (!_menu->isVisible()) return _result;
    const Next chosen = _menu->proc();
    if (chosen != Next::Stay) {
        _menu->Close();
        _result = chosen;
    }
    return _result;
}

bool TitleAnime::touchBegan(const Touch&)
{
    if (_menu->isVisible() || _result != Next::Stay) return false;
    if (_current + 1 < _parts.size()) {
        while (_current + 1 < _parts.size()) {
            _parts[_current++]->enable(true);
        }
        _parts[_current]->enable(true);
    } else {
        _parts[_current]->end();
        NoahMyStd::closeBanner();
        _result = Next::Game;
    }
    return true;
}

void TitleAnime::pushMenu()
{
    if (_result == Next::Stay) _menu->toggle();
}
