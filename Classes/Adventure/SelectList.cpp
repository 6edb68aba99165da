#include "Classes/Adventure/SelectList.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kSideButtonZ = 150;
constexpr int kLessonZ = 200;

}  // namespace

void SelectList::showList(RowList::Rows rows)
{
    if (_list) _list->removeFromParent();
    _list = add(RowList::create(this, std::move(rows)));
}

Node* SelectList::addSideButton(const std::string& picture, int row, Call<> press)
{
    Menu* const menu = add(make<Menu>(), kSideButtonZ);
    MenuItem* const button =
        addButton(*menu, {.image = picture + ".png", .pressedImage = picture + "Push.png"}, {},
                  std::move(press));
    const auto [width, height] = button->size();
    const float belowHeader = (static_cast<float>(row) + 0.5f) * height;
    button->setPosition(size().width - width / 2, size().height - kHeaderHeight - belowHeader);
    button->run(
        CPPMyStd::createScallAuto(scaleTo(0.5f, 0.9f), scaleTo(0.5f, 1.03f), scaleTo(0.3f, 1)));
    return menu;
}

void SelectList::startLesson(Lesson::Plan plan, std::function<void()> dialogEnd)
{
    _stage->resetBg(kLandBackground);
    _stage->removeHeadLine();
    addLesson(std::move(plan), kLessonZ, std::move(dialogEnd));
}
