#include "GameLibs/Common/PartySlots.h"

#include <utility>

#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/LongPress.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kSlotHoldFrames = 30;
constexpr float kTouchedIconScale = 1.05f;

unsigned contentOf(PartySlots::Slot slot)
{
    const _PartyData::Row& row = UserData::getInstance().parties.data().row(slot.isSub);
    return row[static_cast<std::size_t>(slot.index)];
}

}  // namespace

Ref<Sprite> createViewIcon(const _UserMonsterData& monster)
{
    const _CharacterData& kind = MasterData::getInstance().monsters.find(monster.monsterId);
    const Ref<Sprite> icon = createIcon(kind, monster.styleId);
    createLevelIcon(*icon, monster.level, kind.maxLevel);
    return icon;
}

Ref<Sprite> viewIcon(unsigned slot, bool marksTopLevel)
{
    if (memberIn(slot) != 0) {
        const UserData& user = UserData::getInstance();
        const _UserMonsterData& monster = user.monsters.find(memberIn(slot));
        if (marksTopLevel) return createViewIcon(monster);
        return createLevelIcon(user.master.monsters.find(monster.monsterId), monster);
    }
    const Ref<Sprite> icon = createPicture(picture::kEmptyIcon);
    if (slot == kLockedSlot) {
        addPicture(*icon, "characterIconMask.png", middleOf(*icon));
        addPicture(*icon, "lock.png", middleOf(*icon));
    }
    return icon;
}

PartySlots::PartySlots(Call<Slot> tapped, Call<unsigned> held)
    : _tapped(std::move(tapped)),
      _held(std::move(held)),
      _press(add(make<LongPress>(kSlotHoldFrames, Call<>{this, [this] { hold(); }})))
{
    receiveTouches(priority::kScreen, false);
}

void PartySlots::watch(Node& icon, Slot slot)
{
    std::erase_if(_icons, [](const Watched& watched) { return !watched.icon; });
    _icons.push_back({&icon, slot});
}

bool PartySlots::touchBegan(const Touch& touch)
{
    if (_touched) return false;
    for (const Watched& watched : _icons) {
        if (!watched.icon || !watched.icon->holds(touch.position)) continue;
        if (contentOf(watched.slot) == kLockedSlot) return false;
        _touched = watched;
        watched.icon->setScale(watched.icon->scaleX() * kTouchedIconScale);
        _press->begin(touch.position);
        return true;
    }
    return false;
}

// The press lasts for as long as the finger stays on the icon, however far it moves there.
void PartySlots::touchMoved(const Touch& touch)
{
    if (_touched && (!_touched->icon || !_touched->icon->holds(touch.position))) letGo();
}

void PartySlots::touchEnded(const Touch&)
{
    if (const auto slot = letGo()) _tapped(*slot);
}

void PartySlots::touchCancelled(const Touch&)
{
    letGo();
}

void PartySlots::hold()
{
    const unsigned member = _touched ? memberIn(contentOf(_touched->slot)) : 0;
    if (member == 0) return;
    letGo();
    _held(member);
}

std::optional<PartySlots::Slot> PartySlots::letGo()
{
    _press->end();
    const auto touched = std::exchange(_touched, std::nullopt);
    if (!touched || !touched->icon) return std::nullopt;
    touched->icon->setScale(touched->icon->scaleX() / kTouchedIconScale);
    return touched->slot;
}
