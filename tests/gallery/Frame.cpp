#include <limits>

#include "Gallery.h"
#include "GameLibs/Frame/Footer.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/BoostIcon.h"
#include "GameLibs/Pictures/IconEnhance.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/ReturnButton.h"

using namespace engine;

namespace {

// Header and footer.
class Frame : public Layer
{
public:
    Frame()
    {
        add(Ref<Header>(&Header::getInstance()));
        _footer = add(make<Footer>());
        schedule(&Frame::step);
    }

private:
    void step()
    {
        Header::getInstance().proc();
        _footer->proc();
    }

    Footer* _footer;
};

void setUpPlayer(int tutorialStep)
{
    UserData& user = UserData::getInstance();
    user.me.level = 27;
    user.me.actionPoints = 41;
    user.me.actionPointMax = 63;
    user.me.paidStones = 12;
    user.me.freeStones = 1308;
    user.me.gold = 12'345'678;
    user.tutorial.tutorialNum = tutorialStep;
    Header::getInstance().setViewExp(830, 1200);
}

const Entry kFrame("frame", [](Layer& scene) {
    setUpPlayer(7);
    const TimeWindow ever{0, std::numeric_limits<std::time_t>::max()};
    GameData::getInstance().settings.iconFont = {
        {},
        {},
        {},
        {},
        {{.window = ever, .text = "おまけつき！"}},
        {{.window = ever, .text = "お菓子の国#n召喚！", .subId = 1},
         {.window = ever, .text = "3倍！", .subId = 2}}};
    GameData::getInstance().footerEmphasis.insert(FooterButton::Land);
    scene.add(make<Frame>());
    scene.add(Headline::create("モンスター"))->setPosition(160, 400);
    scene.run(sequence(wait(0.2f), call(&scene, [] { director().fingerDown(0, {60, 470}); })));
});

// The footer at the land's lesson.
const Entry kTutorial("frame-tutorial", [](Layer& scene) {
    setUpPlayer(4);
    scene.add(make<Frame>());
});

// In a list, the return button covers the home button.
const Entry kReturn("frame-return", [](Layer& scene) {
    setUpPlayer(7);
    scene.add(make<Frame>());
    scene.add(ReturnButton::create({}));
});

const Entry kWebPage("web-page", [](Layer& scene) {
    setUpPlayer(7);
    scene.add(make<Frame>());
    scene.add(WebViewWrapper::create("http://velnor.example/", {}));
});

// The campaigns' badges for lists, and their labels for buttons.
const Entry kBadges("badges", [](Layer& scene) {
    GameData& game = GameData::getInstance();
    for (ProbabilityTable& table : game.settings.adventureSetting.tables) {
        table[1] = 2;
    }
    game.settings.refine.campaign = true;
    float y = 420;
    for (const auto kind :
         {BoostIcon::Area, BoostIcon::Land, BoostIcon::Workshop, BoostIcon::Summon}) {
        scene.add(BoostIcon::create(kind, 1))->setPosition(160, y);
        y -= 40;
    }
    for (int point = IconEnhance::StoneBuyBonus; point <= IconEnhance::RefineUp; ++point) {
        scene.add(IconEnhance::getIconEnhanceLabel(static_cast<IconEnhance::enhancePoint>(point)))
            ->setPosition(160, y);
        y -= 28;
    }
});

}  // namespace
