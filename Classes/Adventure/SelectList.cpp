#include "Classes/Adventure/SelectList.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// A wider picture, such as home's event button, is scaled down: it would hide the headline.
constexpr float kSideButtonWidth = 120;
constexpr int kSideButtonZ = 150;
constexpr int kLessonZ = 200;

}  // namespace

// A dialog that outlived this call would hang the drapery over the next screen's talk.
void SelectList::leave()
{
    removeLesson();
}

void SelectList::showList(RowList::Rows rows, std::optional<float> offset)
{
    if (_list) _list->removeFromParent();
    _list = add(RowList::create(this, std::move(rows)));
    // The list may have become shorter since the offset was saved.
    if (offset) _list->setOffset(std::max(std::min(*offset, 0.0f), _list->minOffset()));
}

float SelectList::listOffset() const
{
    return std::trunc(_list->offset());
}

std::optional<float> SelectList::savedOffset(const std::map<unsigned, float>& offsets, unsigned id)
{
    const auto offset = offsets.find(id);
    return offset == offsets.end() ? std::nullopt : std::optional(offset->second);
}

Node* SelectList::addSideButton(const std::string& picture, int row, Call<> press)
{
    Menu* const menu = add(make<Menu>(), kSideButtonZ);
    MenuItem* const button =
        addButton(*menu, {.image = picture + ".png", .pressedImage = picture + "Push.png"}, {},
                  std::move(press));
    const float scale = std::min(1.0f, kSideButtonWidth / button->size().width);
    const float drop = (static_cast<float>(row) + 0.5f) * button->size().height * scale;
    button->setScale(scale);
    button->setPosition(size().width - scale * middleOf(*button).x,
                        size().height - kHeaderHeight - drop);
    button->run(CPPMyStd::createScallAuto(scaleTo(0.5f, 0.9f * scale), scaleTo(0.5f, 1.03f * scale),
                                          scaleTo(0.3f, scale)));
    return menu;
}

void SelectList::startLesson(Lesson::Plan plan, std::function<void()> after)
{
    _stage->resetBg(kLandBackground);
    _stage->removeHeadLine();
    plan.isReported = [this] { return checkConnectTutorialMain(); };
    plan.finish = [this, credit = std::move(plan.finish), after = std::move(after)] {
        if (credit) credit();
        dialogEndFade([this, after] {
            removeLesson();
            after();
        });
    };
    _lesson = add(make<Lesson>(std::move(plan)), kLessonZ);
}

void SelectList::removeLesson()
{
    if (_lesson) _lesson->removeFromParent();
}
