#include "GameLibs/Common/TutorialPopup.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// As parts of the page's size.
constexpr Vec kTitlePart{0.5f, 0.9f};
constexpr Vec kTextPart{0.1f, 0.4f};
constexpr Vec kTextOffset{-14, 14};  // points from there to the text's upper left corner

// The keys of the general texts that are the pages' titles.
const std::map<Topic, std::vector<const char*>> kTitles{
    {Topic::Parties, {"BattlePreparation1", "BattlePreparation2"}},
    {Topic::Battles, {"Battle1", "Battle1", "Battle2", "Battle3", "Battle4"}},
    {Topic::Stones, {"TutorialTitleStone"}},
    {Topic::Land, {"Land", "Monster", "PictureBook", "DressUp", "Extension"}},
    {Topic::Workshop, {"Make1", "Make2"}},
    {Topic::Market, {"Market", "BuyStone", "SummonMonster"}},
    {Topic::Refinery, {"Refinery"}},
    {Topic::Fusion, {"Compose"}},
    {Topic::Specials, {"SpecialChange"}},
};

std::string titleOf(const std::string& key)
{
    const std::string title = generalText(key);
    return key == "PictureBook" ? title + "・" + generalText("HaveItem") : title;
}

void renewTutorialPopup(Topic topic, std::size_t page)
{
    using Buttons = CommonPopUp::TutorialButtons;
    const std::vector<const char*>& titles = kTitles.at(topic);
    const auto sheet = createPicture("tutorialPopupBg2.png");
    addLabel(*sheet, titleOf(titles[page]), whiteText(16),
             LayoutUtility::placeOn(*sheet, kTitlePart));
    const std::string key =
        "TutorialPopup" + std::to_string(static_cast<int>(topic)) + "_" + std::to_string(page);
    addLabel(*sheet, popupText(key), whiteText(11),
             LayoutUtility::placeOn(*sheet, kTextPart) + kTextOffset, pivot::kTopLeft);

    const bool isFirst = page == 0;
    const bool isLast = page + 1 == titles.size();
    CommonPopUp::getInstance().createTutorailPopup(sheet, isFirst && isLast ? Buttons::Close
                                                          : isFirst         ? Buttons::Next
                                                          : isLast          ? Buttons::ReturnClose
                                                                            : Buttons::ReturnNext);
}

}  // namespace

void createTutorialPopup(Node& screen, Topic topic, Call<> closed)
{
    showPages(&screen,
              {.count = kTitles.at(topic).size(),
               .show = [topic](std::size_t page, PopUpButton) { renewTutorialPopup(topic, page); },
               .closed = std::move(closed),
               .turningSound = kNoSound,
               .closingSound = sound::kPress});
}
