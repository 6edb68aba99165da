#pragma once

#include <set>
#include <string>
#include <vector>

#include "Classes/MainteScene/MainteBanners.h"
#include "GameLibs/Core/Fetcher.h"
#include "GameLibs/Core/HttpConnection.h"
#include "engine/Node.h"

// The screen shown during the game server's maintenance: the server's message, and banners
// to pass the time. A player who returns to the game later is told if the maintenance is over.
class MainteScene : public engine::Layer
{
public:
    explicit MainteScene(const std::string& message);

    void backPressed() override;

private:
    struct MainteBanner
    {
        std::string imageName;
        std::string link;
        bool inApp = false;  // the link opens over the game, not in the browser
    };
    using Step = void (MainteScene::*)();

    void initChildren(const std::string& message);
    void mainLoop() { (this->*_step)(); }
    bool mayWaitLonger();

    void createBannerData();
    void checkCreateBannerData();
    void readBanners(const Reply& reply);
    void requestDownloadResource();
    void waitForPictures();
    void initBanner();
    void initBackTitleButton();
    void bannerTouch(const MainteBanner& banner);
    void createWebView(const std::string& address);

    void mainteResultGet();
    void checkResultGet();
    void mainteEndPopCreate();
    void selectTitle();

    Step _step = &MainteScene::createBannerData;
    int _waitedFrames = 0;  // for the banner list, then for the pictures

    // The server refuses many requests during maintenance, so these replies are not awaited.
    Exchange _bannerList{{.path = "/mainte/get_data.php",
                          .tag = "httpConnectMainteBanner",
                          .reply = Content::counted(2, 1),
                          .awaited = false}};
    Exchange _result{{.path = "/mainte/mainteResult.php",
                      .tag = "httpConnectMainteResult",
                      .reply = Content::values(1),
                      .awaited = false}};
    const engine::Ref<Fetcher> _pictures = engine::make<Fetcher>();

    std::vector<MainteBanner> _banners;
    std::set<std::string> _fetched;  // the names of the pictures that have arrived

    engine::Node* _panel;
    engine::Node* _mascot;  // jumps while banners are on their way
    engine::Weak<engine::Node> _page;
};
