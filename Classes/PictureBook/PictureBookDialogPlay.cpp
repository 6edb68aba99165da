#include "Classes/PictureBook/PictureBookDialogPlay.h"

#include <utility>

#include "GameLibs/GameData/Places.h"
#include "engine/Log.h"

namespace {

constexpr int kDialogZ = 100;

// The list of each DialogMaster::Kind.
constexpr Place kLists[] = {place::kBookStoryDialogList, place::kBookStoryDialogList,
                            place::kBookHeroDialogList,  place::kBookOtherDialogList,
                            place::kBookOtherDialogList, place::kBookTutorialDialogList};

Background backgroundOf(const _DialogSubData& title)
{
    return {static_cast<unsigned>(title.background),
            title.backgroundFlag != 0 ? Background::Land : Background::Battle};
}

}  // namespace

void PictureBookDialogPlay::init()
{
    const bool isEvent = _book.eventOrigin != _UserPictureBookData::NoEvent;
    Replay replay = _book.questReplay ? takeQuestTalk()
                    : isEvent         ? takeEventTalk()
                                      : findMasterTalk();
    _list = replay.list;
    if (replay.lines.empty()) return openScreen(_list);

    _stage->removeHeadLine();
    _stage->removeCharacter(kEverybody);
    _stage->resetBg(replay.title.title.empty() ? kCountryBackground : backgroundOf(replay.title));
    _dialog = add(Dialog::create(std::move(replay.lines), {this, [this] { returnDungeonSelect(); }},
                                 {.endMark = true}),
                  kDialogZ);
}

void PictureBookDialogPlay::proc()
{
    if (_hasEnded && _stage->curtain() == Curtain::Closed) sceneBefore();
    BookScreen::proc();
}

// --- The talk. A take…() function also resets the shared record for the list that comes after.

PictureBookDialogPlay::Replay PictureBookDialogPlay::takeQuestTalk()
{
    _book.questReplay = false;
    const auto index = static_cast<std::size_t>(std::exchange(_book.questLineIndex, 0));
    const auto& titles = _master.dialogueTitles.questTitles(static_cast<unsigned>(_book.questKey));
    const _DialogSubData title = index < titles.size() ? titles[index] : _DialogSubData();
    return {title, valueAt(_master.monstersQuests.talks, static_cast<unsigned>(title.type)),
            place::kBookMonstersQuest};
}

PictureBookDialogPlay::Replay PictureBookDialogPlay::takeEventTalk()
{
    const auto talk = static_cast<unsigned>(_book.selectId);
    const int scene = _book.selectKind;
    _book.eventOrigin = _UserPictureBookData::NoEvent;
    if (_book.eventKey != 0) _book.selectId = _book.eventKey;
    return {valueAt(_master.dialogueTitles.eventTitles(scene), talk),
            _game.allEvents.getEventDialogData(talk, static_cast<unsigned>(scene)),
            place::kBookEventDialogList};
}

PictureBookDialogPlay::Replay PictureBookDialogPlay::findMasterTalk() const
{
    const int kind = _book.selectKind;
    if (kind < 0 || kind >= std::ssize(kLists)) return {{}, {}, place::kBookDialogList};
    const auto id = static_cast<unsigned>(_book.selectId);
    return {valueAt(_master.dialogueTitles.titles(kind), id),
            _master.dialogues.find(static_cast<DialogMaster::Kind>(kind), id), kLists[kind]};
}

// --- The end

void PictureBookDialogPlay::returnDungeonSelect()
{
    _hasEnded = true;
    _game.closeCurtain();
}

// Runs behind the closed curtain. The list opens the curtain again.
void PictureBookDialogPlay::sceneBefore()
{
    engine::log("setSceneChangeFlg");
    remove(std::exchange(_dialog, nullptr));
    openScreen(_list);
}
