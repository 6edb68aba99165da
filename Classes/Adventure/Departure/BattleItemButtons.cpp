#include "Classes/Adventure/Departure/BattleItemButtons.h"

#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kOn = 1;      // a switch's index
constexpr float kGap = 23;  // between two switches, for the count
constexpr Vec kCountPart{0.9f, 1};
constexpr int kCountTag = 1;

Action pulse(bool isOn)
{
    const float seconds = isOn ? 0.1f : 0.5f;
    return CPPMyStd::createScallAuto(scaleTo(seconds, 0.9f), scaleTo(seconds, 1.03f),
                                     scaleTo(isOn ? 0.05f : 0.2f, 1));
}

void addHaveNum(Node& toggle, int count)
{
    toggle.remove(kCountTag);
    const auto label =
        ExLabel::create("×" + std::to_string(count), count > 0 ? whiteText(12) : redText(12));
    label->setAnchor(pivot::kTopLeft);
    label->setPosition(LayoutUtility::placeOn(toggle, kCountPart));
    toggle.add(label, 1, kCountTag);
}

}  // namespace

void BattleItemButtons::viewActiveButton(Vec left)
{
    const UserData& user = UserData::getInstance();
    const bool wasOn = CPPMyStd::getFileSize(savedFile::kSpeedUp) > 0;
    for (const unsigned id : BattleItem::itemIds()) {
        if (user.items.getItemNum(id) < 1) continue;
        const Ref<MenuItem> toggle = createItemOnOffButton(
            user.master.items.find(id), {this, [this, id] { pushActiveButton(id); }});
        if (!toggle) continue;
        _toggles[id] = addAt(*this, toggle, left);
        toggle->setIndex(wasOn ? kOn : 0);
        showState(id);
        left.x += toggle->size().width + kGap;
    }
}

std::vector<unsigned> BattleItemButtons::chosenItems() const
{
    std::vector<unsigned> ids;
    for (const auto& [id, toggle] : _toggles) {
        if (toggle->index() == kOn) ids.push_back(id);
    }
    return ids;
}

void BattleItemButtons::pushActiveButton(unsigned itemId)
{
    if (_toggles.at(itemId)->index() != kOn) CPPMyStd::deleteFile(savedFile::kSpeedUp);
    showState(itemId);
}

void BattleItemButtons::showState(unsigned itemId)
{
    MenuItem& toggle = *_toggles.at(itemId);
    const bool isOn = toggle.index() == kOn;
    toggle.stopActions();
    toggle.run(pulse(isOn));
    addHaveNum(toggle, UserData::getInstance().items.getItemNum(itemId) - (isOn ? 1 : 0));
}
