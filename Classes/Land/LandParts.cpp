#include "Classes/Land/LandParts.h"

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"

using namespace engine;

namespace {

constexpr Vec kTitleInset{10, 15};  // from the panel's upper left corner

// The smoke's sheet
constexpr char kSmokePicture[] = "smokeEffect.png";
constexpr int kSmokeColumns = 2;
constexpr Size kSmokeCellSize{310, 87.5f};
constexpr int kSmokeCells[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 3};
constexpr int kFramesOfSmokeCell = 3;
constexpr int kSmokeZ = 1000;

}  // namespace

MenuItem* addMainButton(Menu& menu, const std::string& caption, Call<> press, float lift)
{
    MenuItem* const button = addButton(menu, {picture::kRow, caption}, {}, std::move(press));
    button->setPosition(menu.size().width / 2, kFooterHeight + lift + button->size().height / 2);
    return button;
}

Sprite* addCard(Node& screen, int z, float buttonLift)
{
    const float buttonTop =
        kFooterHeight + buttonLift + createPicture(picture::kRow)->size().height;
    Sprite* const card = screen.add(createPicture(picture::kPanel), z);
    card->setPosition(cardPlace(*card, buttonTop));
    return card;
}

void addStageCornerButton(Node& screen, const std::string& picture, const std::string& caption,
                          Call<> press, float drop)
{
    addButton(*screen.add(make<Menu>()), {picture, caption, whiteText(12)},
              {0, stageBottom() - drop}, std::move(press))
        ->setAnchor(pivot::kBottomLeft);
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

void offerStoneShop(Node& screen, Place shop)
{
    const auto go = [shop] { GameData::getInstance().requestScene(shop); };
    awaitYesNo(
        {.yes = {&screen, go}, .yesButton = PopUpButton::BuyStone, .yesSound = sound::kPress});
}

bool returnToStartCheck()
{
    if (!UserData::getInstance().adventure.adventureData.partyChange) return false;
    GameData::getInstance().requestScene(place::kStartCheck);
    return true;
}

Node* addShade(Node& screen, std::uint8_t opacity, float top, int z, float bottom)
{
    const Size size{display().windowSize().width, top - bottom};
    return addAt(screen, createSceneMask(size, opacity), {0, bottom}, z);
}

void prepareSmoke()
{
    Texture::loadAhead({kSmokePicture});
}

Sprite* addSmoke(Node& parent, Vec place)
{
    Sprite* const smoke = addPicture(parent, kSmokePicture, place, pivot::kMiddle, kSmokeZ);
    smoke->setPart(sheetCell(kSmokeCellSize, kSmokeColumns, 0));
    return smoke;
}

void blowSmoke(Sprite& smoke)
{
    std::vector<Action> steps{wait(framesToSeconds(1))};
    for (const int cell : kSmokeCells) {
        const Rect part = sheetCell(kSmokeCellSize, kSmokeColumns, cell);
        steps.push_back(call(&smoke, [&smoke, part] { smoke.setPart(part); }));
        steps.push_back(wait(framesToSeconds(kFramesOfSmokeCell)));
    }
    steps.push_back(removeSelf());
    smoke.run(sequence(std::move(steps)));
}
