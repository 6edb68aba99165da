#include "Classes/Status/Help.h"

#include <algorithm>

#include "Classes/Status/TextPanel.h"
#include "Classes/csvData/HelpMaster.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Numbered from 1.
constexpr const char* kCategories[] = {"Room", "Adventure", "Land", "HelpMarket", "HelpStatus"};
constexpr int kMarketCategory = 4;
constexpr int kStatusCategory = 5;
constexpr int kPurchaseTopics[] = {5, 6};  // of the market
constexpr int kUnlistedTopic = 10;         // of the status category

constexpr float kMenuBelowMiddle = 20;
constexpr float kMenuSpacing = 5;
constexpr float kTopicHeight = 67;
constexpr float kTextSize = 12;

const HelpMaster::HelpData* loadTopic(int category, int topic, const char* variant = "")
{
    return HelpMaster::load("help" + std::to_string(category) + "_" + std::to_string(topic) +
                            variant + ".txt");
}

// The topics about purchases have a text for each platform's store.
bool hasPlatformText(int category, int topic)
{
    return category == kMarketCategory && std::ranges::count(kPurchaseTopics, topic) > 0;
}

bool isSkipped(int category, int topic)
{
    return category == kStatusCategory && topic == kUnlistedTopic;
}

}  // namespace

void HelpList::init()
{
    addHeadline(generalText("Help"));
    addReturnButton(place::kStatusMenu);
    std::vector<MenuButton> buttons;
    for (int category = 1; const char* key : kCategories) {
        buttons.push_back({generalText(key), [this, category] { pushMenuButton(category); }});
        ++category;
    }
    addButtonColumn(buttons, middleOf(*this) - Vec{0, kMenuBelowMiddle}, kMenuSpacing);
}

void HelpList::pushMenuButton(int category)
{
    _visit.helpCategory = category;
    chooseScreen(place::kHelpList2);
}

void HelpList2::init()
{
    addHeadline(generalText("Help"));
    addReturnButton(place::kHelpList);
    initHelpData();
    scrollTakeOver(addList(
        {.count = [this] { return _topics.size(); },
         .create = [this](std::size_t index) { return createCaptionedRow(_topics[index].title); },
         .chosen = [this](std::size_t index) { openTopic(index); },
         .rowHeight = kTopicHeight}));
}

void HelpList2::openTopic(std::size_t index)
{
    _visit.helpTopic = _topics[index].number;
    chooseScreen(place::kHelpDetail);
}

void HelpList2::initHelpData()
{
    for (int topic = 1;; ++topic) {
        if (isSkipped(_visit.helpCategory, topic)) continue;
        const auto* const page = loadTopic(_visit.helpCategory, topic);
        if (!page) return;
        if (!page->restricted || _game.settings.viewFlg) _topics.push_back({topic, page->title});
    }
}

void HelpDetail::init()
{
    const int category = _visit.helpCategory;
    const int topic = _visit.helpTopic;
    const HelpMaster::HelpData* page = nullptr;
    if (hasPlatformText(category, topic)) page = loadTopic(category, topic, "_android");
    if (!page) page = loadTopic(category, topic);
    if (!page) return openScreen(place::kHelpList2);

    addHeadline(page->title);
    addReturnButton(place::kHelpList2);
    addTextPanel(*this, page->body, kTextSize);
}
