#include "Classes/PictureBook/QuestPages.h"

#include <algorithm>

#include "GameLibs/Common/Overlay.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// On a quest's button. Parts are of the button's size.
constexpr char kQuestButton[] = "battleButtonGuest.png";  // dark behind the yellow name
constexpr Vec kNamePart{0.65f, 0.5f};
constexpr float kNameScale = 0.8f;
constexpr float kNameWidthPart = 0.62f;  // at most
constexpr float kClearMarkXPart = 0.2f;
constexpr float kProgressInsetPart = 2 / 3.0f;  // of the plate's own width, from the right edge
constexpr float kMarkLift = 7;                  // points

// The lists, in points.
constexpr float kListGap = 5;        // between the lists of quests and the stage
constexpr float kQuestRowRoom = 70;  // counted for each row when a list of quests is placed
constexpr float kLiftPerFreeRow = 35;

// The height of the middle of a mark on a quest's button.
float markHeight(const Node& mark)
{
    return 2 * mark.size().height + kMarkLift;
}

// The space of a list whose rows are counted as `rowRoom` points each, within `room` points above
// the footer. A list that fits stands at the top of that space.
Rect questSpace(std::size_t rowCount, float rowRoom, float room)
{
    const auto rows = static_cast<float>(rowCount);
    const float width = listSpace().width;
    const float freeRows = room / rowRoom - rows;
    if (freeRows < 0) return {0, kFooterHeight, width, room};
    const float lift = freeRows * kLiftPerFreeRow + tallScreenLift(static_cast<int>(rowCount));
    return {0, kFooterHeight + lift, width, rows * rowRoom};
}

}  // namespace

// --- Both lists

void QuestListScreen::prepare()
{
    _stage->resetBg(kLandBackground);
    renewViewCharacter(Characters::Nobody);
    for (const auto& [quest, difficulties] : _master.monstersQuests.records()) {
        _quests.push_back(quest);
    }
}

RowList* QuestListScreen::addQuests(RowList::Rows rows)
{
    rows.count = [this] { return _quests.size(); };
    rows.columns = 2;
    rows.space = questSpace((_quests.size() + 1) / 2, kQuestRowRoom, listSpace().height - kListGap);
    rows.align = RowList::Align::Top;
    return addList(std::move(rows));
}

Ref<Sprite> QuestListScreen::createQuestButton(unsigned quest) const
{
    const _CharacterData& monster = _master.monsters.find(quest);
    const Ref<Sprite> button = createPicture(kQuestButton);
    Sprite* const icon = button->add(createIcon(monster));
    icon->setPosition(middleOf(*icon).x, middleOf(*button).y);
    Node& name = *addAt(*button, createNameHeadlineLabel(monster), placeOn(*button, kNamePart));
    name.setScale(kNameScale);
    LayoutUtility::fitWidth(name, kNameWidthPart * button->size().width);
    return button;
}

// --- The way into a quest

void MonstersQuestEntryList::init()
{
    prepare();
    _stage->addHeadline(generalText("MonstersQuest"));
    _quests = orderQuests(_quests, _master.monsters.records(), _firstTribe);
    _list = addQuests(
        {.count = {},
         .create = [this](std::size_t index) { return createEntry(index); },
         .chosen = [this](std::size_t index) { enter(_quests[index]); },
         .isEnabled = [this](std::size_t index) { return progressOf(_quests[index]).isOpen; }});
    createSortButton();
}

QuestProgress MonstersQuestEntryList::progressOf(unsigned quest) const
{
    return findQuestProgress(_master.monstersQuests.getMonstersQuestDataTribeGroup(quest),
                             _user.monstersQuest.getUserMonstersQuestData(quest),
                             _user.monstersQuest.stages(quest));
}

bool MonstersQuestEntryList::isNew(unsigned quest) const
{
    return _user.monstersQuest.checkNewReleaseData(quest) && progressOf(quest).isOpen;
}

Ref<Node> MonstersQuestEntryList::createEntry(std::size_t index) const
{
    const unsigned quest = _quests[index];
    const Ref<Sprite> button = createQuestButton(quest);
    const QuestProgress progress = progressOf(quest);
    if (progress.isComplete) {
        Sprite* const mark = addPicture(*button, "clear.png", {});
        mark->setPosition(kClearMarkXPart * button->size().width, markHeight(*mark));
        return button;
    }
    Sprite* const plate = listRow::addStageBox(*button, "monstersQuestStageBase.png",
                                               progress.shown, progress.total, {});
    plate->setPosition(button->size().width - kProgressInsetPart * plate->size().width,
                       markHeight(*plate));
    if (!progress.isOpen) addPicture(*button, kHalfButtonMask, middleOf(*button));
    if (isNew(quest)) AlterationSine::viewSine(*button);
    return button;
}

void MonstersQuestEntryList::enter(unsigned quest)
{
    _user.adventure.adventureData.monstersQuestFlag = true;
    _user.adventure.adventureData.monstersQuestTribe = quest;
    _game.requestScene(place::kMonstersQuestSelect);
}

void MonstersQuestEntryList::createSortButton()
{
    const std::string picture = "balloonMonsterType" + std::to_string(_firstTribe);
    remove(_balloon);
    _balloon = addOverlayButton(*this, picture + ".png", picture + "Pop.png",
                                {this, [this] { pushSort(); }});
    const bool hasNewQuest = std::ranges::any_of(_quests, [this](unsigned quest) {
        return _master.monsters.find(quest).type == _firstTribe && isNew(quest);
    });
    if (hasNewQuest) AlterationSine::viewSine(*_balloon->children().front());
}

// The last tribe has a turn only when it has a quest.
void MonstersQuestEntryList::pushSort()
{
    const bool hasLastTribe = std::ranges::any_of(
        _quests, [this](unsigned id) { return _master.monsters.find(id).type == kLastTribe; });
    playSound(sound::kPress);
    _firstTribe = _firstTribe % (hasLastTribe ? kLastTribe : kLastTribe - 1) + 1;
    _quests = orderQuests(_quests, _master.monsters.records(), _firstTribe);
    _list->reload();
    createSortButton();
}

// --- The talks

void PictureBookMonstersQuestList::init()
{
    prepare();
    scrollTakeOver(addQuests(
        {.count = {},
         .create = [this](std::size_t index) { return createQuestButton(_quests[index]); },
         .chosen =
             [this](std::size_t index) {
                 _book.questKey = _quests[index];
                 openScreen(place::kBookMonstersQuest);
             }}));
    addReturnButton(place::kBookDialogList);
}

void PictureBookMonstersQuest::init()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText(kGalleryHeadline));
    addViewCharacter(Characters::Group);
    _master.monstersQuests.talks.clear();

    const unsigned quest = _book.questKey;
    std::vector<Entry> entries;
    for (const _DialogSubData& talk : _master.dialogueTitles.questTitles(quest)) {
        entries.push_back(talkEntry(talk.title,
                                    isQuestTalkOpen(talk, _user.monstersQuest.stages(quest)),
                                    [this, talk] { fetch(talk); }));
    }
    const Rect space = questSpace(entries.size(), RowList::kRowHeight, listSpace().height);
    scrollTakeOver(addEntries(std::move(entries), space, RowList::Align::Top));
    addReturnButton(place::kBookMonstersQuestList);
}

void PictureBookMonstersQuest::fetch(const _DialogSubData& talk)
{
    MonstersQuestMaster& quests = _master.monstersQuests;
    quests.createMonstersQuestDialogData(talk.id, static_cast<unsigned>(talk.difficulty),
                                         static_cast<unsigned>(talk.stage));
    connecting(this)
        .until([&quests] { return quests.checkCreateMonstersQuestDialogData(); })
        .then([this, talk, &quests] {
            replay(talk, valueAt(quests.talks, static_cast<unsigned>(talk.type)));
        });
}
