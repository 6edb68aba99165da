#pragma once

#include <string>
#include <vector>

#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

class CampaignBanners;

// The home room, from which every part of the game is reached. The hero walks in to the party;
// below them are buttons, and the banners of what is going on. On the first visit after a start the
// campaigns' pages open one after the other, and then the player hears of news.
class MyRoomMain : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    void hideBehindCurtain();
    void createAlterationSine(engine::MenuItem& button);
    void showParty();

    void addBanners();
    void addNewsButtons();
    void addMainButtons();
    void addEventTexts(engine::MenuItem& button);
    void addPanelButton();
    void addSlotButton();
    engine::MenuItem* addPlaceButton(const std::string& picture, engine::Vec at, Place goal);
    bool selectMenuUtility(Place goal);

    std::vector<CampaignData> campaigns(int screen) const;
    void createCampaignWebView(const std::string& path, int campaign);
    void showFirstPage();
    void pageClosed();
    void pauseStage(bool pauses);

    bool _isTutorialDone = false;  // until then all buttons are disabled
    bool _hasNewMail = false;
    bool _isStagePaused = false;
    engine::Menu* _menu = nullptr;
    CampaignBanners* _banners = nullptr;
    engine::MenuItem* _shop = nullptr;
    std::vector<engine::Node*> _onStage;  // nodes that reach up into the stage
    std::vector<CampaignData> _pages;     // campaign pages still to show, the open one first
    engine::Weak<engine::Node> _page;
};
