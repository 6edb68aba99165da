#include "Classes/Make/MakeScreen.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/Widgets/ReturnButton.h"

using namespace engine;

namespace {

constexpr int kLessonZ = 20;  // above the return button

}  // namespace

// --- The stage

void MakeScreen::greet(const std::string& headline)
{
    showSmith();
    _stage->addHeadline(headline);
}

void MakeScreen::showSmith()
{
    _stage->addCharacterFaceUp({attendant::kSmith, serifText("MakeSerif")});
    walkIn(*_stage, {.attendant = attendant::kSmith});
}

void MakeScreen::startLesson(Lesson::Plan plan, std::function<void()> ended)
{
    _stage->removeCharacterFaceUp();
    _stage->removeCharacter(kEverybody);
    addLesson(std::move(plan), kLessonZ, [this, ended = std::move(ended)] {
        showSmith();
        if (ended) ended();
    });
}

// --- Leaving the screen

void MakeScreen::setBusy(bool isBusy)
{
    _isBusy = isBusy;
    isBusy ? _game.lockFooter(this) : _game.unlockFooter(this);
    _returnButton->setEnabled(!isBusy);
}

bool MakeScreen::checkTimeRequestData()
{
    return _user.checkStampAndMail() && _game.checkServerTimeRequestData();
}

// --- The chosen slot

_MakeSlotData MakeScreen::chosenSlot() const
{
    const std::vector<_MakeSlotData>& slots = _user.make.slots();
    const auto index = static_cast<std::size_t>(_choice.slot);
    return index < slots.size() ? slots[index] : _MakeSlotData{.recipeId = -1};
}

std::string MakeScreen::notificationKey() const
{
    return makingKey(static_cast<std::size_t>(_choice.slot));
}

void MakeScreen::notifyAt(std::time_t finish)
{
    const std::time_t now = _game.getSystemTime();
    const std::string key = notificationKey();
    auto makings = DatFileUtil::readMakeNotify(now);
    std::erase_if(makings, [&key](const auto& making) { return making.key == key; });
    if (_user.settings.makeNotices && finish > now) makings.push_back({key, finish});
    DatFileUtil::writeMakeNotify(makings);
    rearmNotifications(_user);
}
