#include "Classes/PictureBook/DialogLists.h"

#include <algorithm>

#include "Classes/PictureBook/EventPages.h"
#include "Classes/PictureBook/TalkRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr TextStyle kChoiceStyle = purpleText(18);
constexpr unsigned kFirstDungeon = 1;
constexpr std::size_t kLeastAreaButtons = 5;
constexpr char kLockedArea[] = "0";  // the key of its caption

}  // namespace

// --- The menu

void PictureBookDialogList::init()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText(kGalleryHeadline));
    renewViewCharacter(Characters::Gallery);

    const auto category = [this](const char* key, bool isOpen, Place next) {
        return Entry{generalText(key), isOpen, [this, next] { openScreen(next); }, kChoiceStyle};
    };
    Entry quests = category("MonstersQuest", true, place::kBookMonstersQuestList);
    quests.style = yellowText(kChoiceStyle.size);
    quests.frame = "cellBg9.png";
    addEntries(
        {category("Tutorial", true, place::kBookTutorialDialogList),
         category("Story", _user.adventure.isCleared(kFirstDungeon), place::kBookContinentSelect),
         category("Event", openEventGallery(_master, _user, _game).eventButtonCheck(),
                  place::kBookEventList),
         quests, category("Others", true, place::kBookOtherDialogList)});
    addReturnButton({this, [this] { openScreen(place::kBookMainList); }});
}

// --- The way to the story's talks

void PictureBookContinentSelect::init()
{
    _stage->resetBg(kCountryBackground);
    _stage->addHeadline(generalText(kGalleryHeadline));
    renewViewCharacter(Characters::Nobody);
    _user.adventure.adventureData.eventDungeonFlag = false;

    std::vector<Entry> entries;
    for (const unsigned id : openContinents(_user.adventure.adventureData, _master)) {
        const auto choose = [this, id] {
            _book.continentId = static_cast<int>(id);
            openScreen(place::kBookAreaSelect);
        };
        entries.insert(entries.begin(),
                       {continentText(std::to_string(id)), true, choose, kChoiceStyle});
    }
    const bool hasMetHero = std::ranges::any_of(
        _user.rareCharacters.records(),
        [this](unsigned id) { return _master.dialogues.records(DialogMaster::Hero).contains(id); });
    entries.push_back({generalText("Hero"), hasMetHero,
                       [this] { openScreen(place::kBookHeroDialogList); }, kChoiceStyle});
    addEntries(std::move(entries));
    addReturnButton(place::kBookDialogList);
}

void PictureBookAreaSelect::init()
{
    _stage->addHeadline(generalText(kGalleryHeadline));
    renewViewCharacter(Characters::Nobody);

    // A continent that the book doesn't know has only locked buttons.
    const std::vector<unsigned> dungeons = areaFirstDungeons(_book.continentId);
    Menu* const menu = add(make<Menu>());
    for (std::size_t i = 0; i < std::max(dungeons.size(), kLeastAreaButtons); ++i) {
        const int areaNo = static_cast<int>(i) + 1;
        const bool isOpen = i < dungeons.size() && _user.adventure.isCleared(dungeons[i]);
        const std::string key = std::to_string(_book.continentId) + "_" + std::to_string(areaNo);
        addButton(*menu, {picture::kHalfButton, continentText(isOpen ? key : kLockedArea)},
                  gridPlace(i), {this, [this, areaNo] { selectAreaPush(areaNo); }})
            ->setEnabled(isOpen);
    }
    addReturnButton({this, [this] { openScreen(place::kBookContinentSelect); }});
}

void PictureBookAreaSelect::selectAreaPush(int areaNo)
{
    playSound(sound::kPress);
    _book.areaNo = areaNo;
    openScreen(place::kBookStoryDialogList);
}

// --- Lists of talks

const std::string& TalkListScreen::titleOf(DialogMaster::Kind kind, unsigned id) const
{
    return valueAt(_master.dialogueTitles.titles(kind), id).title;
}

void TalkListScreen::addTalk(DialogMaster::Kind kind, unsigned id, bool isOpen)
{
    addTalk(kind, id, isOpen, titleOf(kind, id));
}

void TalkListScreen::addTalk(DialogMaster::Kind kind, unsigned id, bool isOpen,
                             const std::string& title)
{
    _talks.push_back(talkEntry(title, isOpen, [this, kind, id] {
        replay(valueAt(_master.dialogueTitles.titles(kind), id), _master.dialogues.find(kind, id));
    }));
}

void TalkListScreen::showTalks(Place back, const Background& background)
{
    _stage->resetBg(background);
    _stage->addHeadline(generalText(kGalleryHeadline));
    keepViewCharacter();
    scrollTakeOver(addEntries(std::move(_talks)));
    addReturnButton(back);
}

void PictureBookTutrialDialogList::init()
{
    for (const unsigned id : listTutorialTalks(_master.dialogues.records(DialogMaster::Tutorial))) {
        addTalk(DialogMaster::Tutorial, id, isTutorialTalkOpen(id, _user.tutorial));
    }
    showTalks(place::kBookDialogList);
}

// A talk without a title shows its number in the list.
void PictureBookStoryDialogList::init()
{
    int number = 0;
    for (const auto [kind, dungeon] :
         listStoryTalks(_master.dialogues.records(DialogMaster::Boss),
                        _master.dialogues.records(DialogMaster::DungeonClear), _book.continentId,
                        _book.areaNo)) {
        ++number;
        const std::string& title = titleOf(kind, dungeon);
        addTalk(kind, dungeon, _user.adventure.isCleared(dungeon),
                title.empty() ? std::to_string(number) : title);
    }
    showTalks(place::kBookAreaSelect, {kLandBackground.id});
}

void PictureBookOtherDialogList::init()
{
    for (const auto& [id, lines] : _master.dialogues.records(DialogMaster::LevelUp)) {
        addTalk(DialogMaster::LevelUp, id, isLevelUpTalkOpen(id, _user.me.level));
    }
    showTalks(place::kBookDialogList);
}

void PictureBookHeroDialogList::init()
{
    for (const auto& [id, lines] : _master.dialogues.records(DialogMaster::Hero)) {
        addTalk(DialogMaster::Hero, id, _user.rareCharacters.records().contains(id));
    }
    showTalks(place::kBookDialogList);
}
