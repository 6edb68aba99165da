#pragma once

#include <string>
#include <vector>

#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

class CampaignBanners;

// The home room, from which every part of the game is reached. The hero walks in to the party;
// below the stage are buttons and the campaigns' banners. On the first visit after a start the
// campaigns' pages open one after the other, followed by the popup with the news.
class MyRoomMain : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    using Handler = void (MyRoomMain::*)();

    void hideBehindCurtain();
    void createAlterationSine(engine::MenuItem& button);
    void showHeroAndParty();

    void addBanners();
    void addNewsButtons();
    void enableMail();
    void addMainButtons();
    void addEventTexts(engine::MenuItem& button);
    void addPanelButton();
    void addSlotButton();
    engine::MenuItem* createPrivateMenuFromPath(const std::string& picture, engine::Vec at,
                                                Handler handler, bool enabled = true);

    void selectMenuMail();
    void selectSlotMenu();
    void selectPanelMenu();
    void selectShopMenu();
    void selectStatusMenu();
    void selectUnionMenu();
    void selectMonsterMenu();
    void selectMonsterQuestMenu();
    void selectEventMenu();
    void selectMenuInfo();
    void selectMenuCampaign();
    void selectBBS();
    bool selectMenuUtility(Place goal);

    std::vector<CampaignData> campaigns(CampaignScreen screen) const;
    void createCampaignWebView(const std::string& path, int campaign);
    void showFirstPage();
    void pageClosed();
    void checkNoticePop();

    bool _isTutorialDone = false;  // until then all buttons are disabled
    bool _hasNewMail = false;
    engine::Menu* _menu = nullptr;
    CampaignBanners* _banners = nullptr;
    engine::MenuItem* _mail = nullptr;
    engine::MenuItem* _shop = nullptr;
    std::vector<engine::Node*> _onStage;  // nodes that reach up into the stage
    std::vector<CampaignData> _pages;     // campaign pages still to show, the open one first
    engine::Weak<engine::Node> _page;
};
