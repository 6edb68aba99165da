#include "Classes/Battle/Results/Farewell.h"

#include "Classes/Battle/Results/ResultPopups.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/UnionApplication.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "engine/Log.h"
#include "engine/Menu.h"

void Farewell::showResultFrame()
{
    _game.hideFooter(this);
    _stage->addHeadline(generalText("Result"));
    receiveTouches(engine::priority::kScreen, true);
}

void Farewell::proc()
{
    const bool isPopupClosed = CommonPopUp::getInstance().isClosed();
    if (_step == Step::Applying && isPopupClosed) {  // the player has read the server's refusal
        play(sound::kPress);
        _story.reset();
        returnDungeonSelect();
    } else if (_step == Step::Asking && isPopupClosed) {  // another popup took its place
        returnDungeonSelect();
    }
}

void Farewell::beginFarewell(std::optional<Place> story)
{
    if (_step != Step::Showing) return;
    _story = story;
    const _GuestUserData& guest = _run.guestData;
    if (_run.givenUp || guest.ownId == 0 || guest.friendFlag) return returnDungeonSelect();

    _step = Step::Asking;
    viewUnionApplyPopUp(_user, guest, {this, [this](bool applies) { answer(applies); }});
}

// --- The union

void Farewell::answer(bool applies)
{
    if (!applies) {
        play(sound::kCancel);
        return returnDungeonSelect();
    }
    if (!_user.isUnionFull()) return applyFriend();
    viewUnionFullPopUp({PopUpButton::Next}, {this, [this] {
                                                 play(sound::kPress);
                                                 returnDungeonSelect();
                                             }});
}

void Farewell::applyFriend()
{
    play(sound::kConfirm);
    _step = Step::Applying;
    connectApplyFriend(this, _run.guestData.ownId, [this] { returnDungeonSelect(); });
}

// --- Leaving

void Farewell::returnDungeonSelect()
{
    _step = Step::Leaving;
    inDarkness([this] { goOn(); });
    if (_story) return;
    play(sound::kPress);
    _nextItem->setEnabled(false);
}

// The next screen sets its own background.
void Farewell::goOn()
{
    engine::log("setSceneChangeFlg");
    _stage->removeCharacter(kEverybody);
    _stage->removeHeadLine();
    _run.stageResults.clear();
    if (_run.givenUp) Sound::getInstance().playBackgroundMusic(music::kHome, true);

    if (_story) return gotoEvent();
    openScreen(skipDialogDicision() ? AdventureUtility::getReturnSelectScene(_user)
                                    : place::kAdventureDialog);
}

void Farewell::gotoEvent()
{
    play(sound::kPress);
    openScreen(*_story);
}

// Returns true when no talk follows. Otherwise it tells the dialogue screen which talk is first:
// the event's or quest's own, or one that waits. Outside of series and quests, only a first clear
// has talks, unless the player wants to hear all again.
bool Farewell::skipDialogDicision()
{
    const bool hasOwnTalk = (_run.eventDungeonFlag || _run.monstersQuestFlag) && !_run.givenUp &&
                            !AdventureUtility::afterDungeonLines(_user).empty();
    if (!hasOwnTalk && _user.adventure.occurDialogs.empty()) return true;

    const bool isSeries =
        _run.eventDungeonFlag && _master.areas.find(_run.selectAreaId).seriesParent != 0;
    if (_user.settings.repeatDialogues == 0 && !isSeries && !_run.monstersQuestFlag &&
        !_run.firstClear)
        return true;
    _run.dialogueAfter = hasOwnTalk;
    return false;
}

void Farewell::play(const char* effect) const
{
    if (_sounds == Sounds::Full) playSound(effect);
}
