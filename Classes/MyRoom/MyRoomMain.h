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
    int proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    void clearCurtain();
    void attract(engine::MenuItem& button);
    void showParty();
    void reportBeginner();

    void addBanners();
    void addNewsButtons();
    void addMainButtons();
    void addEventTexts(engine::MenuItem& button);
    void addPanelButton();
    void addSlotButton();
    engine::MenuItem* addButton(const std::string& picture, engine::Vec place, engine::Call<> press,
                                bool enabled);
    engine::MenuItem* addButton(const std::string& picture, engine::Vec place,
                                GameData::Place leadsTo);
    bool go(GameData::Place place);

    std::vector<CampaignData> campaigns(int screen) const;
    void createCampaignWebView(const std::string& path, int campaign);
    void showFirstPage();
    void pageClosed();
    void holdStage(bool holds);

    bool _open = false;  // the player has seen the whole tutorial
    bool _hasNewMail = false;
    bool _holdsStage = false;
    engine::Menu* _menu = nullptr;
    CampaignBanners* _banners = nullptr;
    engine::MenuItem* _shop = nullptr;
    std::vector<engine::Node*> _onStage;  // at least in part
    std::vector<CampaignData> _pages;     // to open by themselves, the present one first
    engine::Weak<engine::Node> _page;
};
