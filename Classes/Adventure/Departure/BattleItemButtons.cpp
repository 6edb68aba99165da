#include "Classes/Adventure/Departure/BattleItemButtons.h"

#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kOn = 1;              // MenuItem::index() of a switch that is on
constexpr float kIndent = 3;        // points, of each switch
constexpr Vec kCountPart{0.9f, 1};  // of the switch's size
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

void BattleItemButtons::viewActiveButton(Vec start)
{
    const UserData& user = UserData::getInstance();
    const bool wasOn = CPPMyStd::getFileSize(savedFile::kSpeedUp) > 0;
    float previousEnd = 0;
    for (const unsigned id : BattleItem::itemIds()) {
        if (user.items.getItemNum(id) < 1) continue;
        const Ref<MenuItem> toggle = createItemOnOffButton(
            user.master.items.find(id), {this, [this, id] { pushActiveButton(id); }});
        if (!toggle) continue;
        _toggles[id] = addAt(*this, toggle, start + Vec{previousEnd + kIndent, 0});
        toggle->setIndex(wasOn ? kOn : 0);
        showState(id);
        previousEnd = toggle->position().x + toggle->size().width;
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
