#include "Classes/Land/LandParts.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"

using namespace engine;

namespace {

constexpr float kLowestCardBottom = 114;  // keeps the card clear of the main button
constexpr Vec kTitleInset{10, 14};

// The smoke's sheet has two cells in a row.
constexpr Size kSmokeCellSize{310, 87.5f};
constexpr int kSmokeCells[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 3};
constexpr int kFramesOfSmokeCell = 3;
constexpr int kSmokeZ = 1000;

Rect smokeCell(int cell)
{
    return {kSmokeCellSize.width * static_cast<float>(cell % 2),
            kSmokeCellSize.height * static_cast<float>(cell / 2), kSmokeCellSize.width,
            kSmokeCellSize.height};
}

}  // namespace

MenuItem* addMainButton(Menu& menu, const std::string& caption, Call<> press, float lift)
{
    MenuItem* const button = addButton(menu, {"cellBg.png", caption}, {}, std::move(press));
    button->setPosition(menu.size().width / 2, kFooterHeight + lift + button->size().height / 2);
    return button;
}

Sprite* addCard(Node& screen, int z)
{
    const Size window = display().windowSize();
    Sprite* const card = screen.add(createPicture("popupBg.png"), z);
    const float height = card->size().height;
    card->setPosition(window.width / 2,
                      std::max(window.height / 2 - height / 4, kLowestCardBottom + height / 2));
    return card;
}

ExLabel* addLines(Node& parent, const std::string& text, Vec place, float size)
{
    ExLabel* const lines = addLabel(parent, text, whiteText(size), place);
    lines->setHorizontalAlignment(Align::Center);
    return lines;
}

void addPanelTitle(Node& panel, const std::string& title)
{
    addLabel(panel, title, scarletText(11), {kTitleInset.x, panel.size().height - kTitleInset.y},
             pivot::kLeft);
}

void addCost(Node& panel, const std::string& caption, Vec place, std::optional<int> gold)
{
    addLabel(panel, caption + ": ", whiteText(11), place, pivot::kRight);
    if (!gold) return;
    const bool isShort = UserData::getInstance().me.gold < *gold;
    addLabel(panel, CPPMyStd::createNumberWithComma(*gold),
             isShort ? scarletText(11) : yellowText(11), place, pivot::kLeft);
}

Node& openPopupPage()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    const auto page = make<Node>();
    page->setSize(popup.frame().size());
    popup.addChildEx(page, {}, false);
    return *page;
}

void showMessage(const std::string& text, Call<> closed, PopUpButton button)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(text, {button});
    popup.onPress({&popup, [closed = std::move(closed)](PopUpButton) {
                       playSound(sound::kPress);
                       closed();
                   }});
}

void offerStoneShop(Node& screen, Place shop)
{
    const auto go = [shop] { GameData::getInstance().requestScene(shop, GameData::Mask::List); };
    awaitYesNo(
        {.yes = {&screen, go}, .yesButton = PopUpButton::BuyStone, .yesSound = sound::kPress});
}

Node* addShade(Node& screen, std::uint8_t opacity, float height, int z)
{
    return screen.add(make<ColorLayer>(kBlack, opacity, Size{display().windowSize().width, height}),
                      z);
}

void addSmoke(Node& parent, Vec place)
{
    Sprite* const smoke = addPicture(parent, "smokeEffect.png", place, pivot::kMiddle, kSmokeZ);
    smoke->setPart(smokeCell(0));
    std::vector<Action> steps{wait(kFrameSeconds)};
    for (const int cell : kSmokeCells) {
        steps.push_back(call(smoke, [smoke, cell] { smoke->setPart(smokeCell(cell)); }));
        steps.push_back(wait(kFramesOfSmokeCell * kFrameSeconds));
    }
    steps.push_back(removeSelf());
    smoke->run(sequence(std::move(steps)));
}

void CurtainExit::closeFor(ViewAnime& stage, Place next)
{
    if (_next) return;
    _next = next;
    stage.sceneChange();
}

std::optional<Place> CurtainExit::step(ViewAnime& stage) const
{
    if (stage.curtain() != Curtain::Closed) return std::nullopt;
    if (!_next) stage.sceneChangeStartClose();
    return _next;
}
