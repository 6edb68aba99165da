#include "Classes/Status/Union/UnionListCell.h"

#include <algorithm>

#include "Classes/Status/StatusScreen.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using StatusUtil::SortKind;
using StatusUtil::UnionData;

namespace {

constexpr Vec kIconPlace{64, 28};
constexpr float kTextLeft = 95;
constexpr float kTextRight = 288;
constexpr float kValueX = 130;
constexpr float kNameY = 38;
constexpr float kFigureY = 18;
constexpr Vec kRestPlace{255, 44.8f};  // between "あと：" and the number
constexpr float kRestLeft = 216;

}  // namespace

UnionListCell::UnionListCell(const MasterData& master, const UnionData& row, SortKind sortKind)
    : Sprite(Texture::load(row.unionType == UnionData::Member ? picture::kRow : "cellBg3.png")),
      _restEnd(row.userData.guestTime + define("GUEST_REMAIN_TIME"))
{
    const _GuestUserData& player = row.userData;
    const bool isMember = row.unionType == UnionData::Member;
    const _UserMonsterData& leader = player.leader;
    const _CharacterData& kind = master.monsters.find(leader.monsterId);
    // A deleted player has no leader. Its level 0 must not count as the highest.
    addAt(*this, kind.id != 0 ? createViewIcon(leader) : createLevelIcon(kind, leader), kIconPlace);
    addLine(generalText("LandName") + "：", kNameY, ExLabel::create(player.name, whiteText(15)),
            isMember ? kRestLeft : kTextRight);
    addSortedFigure(master, row, sortKind);
    if (isMember) addRestTime();
}

// The value begins at kValueX, or behind a key that is too long for that, and ends before `right`.
void UnionListCell::addLine(const std::string& key, float y, const Ref<ExLabel>& value, float right,
                            const std::string& unit)
{
    ExLabel* const label = addLabel(*this, key, whiteText(11), {}, pivot::kRight);
    const float x = std::max(kValueX, kTextLeft + label->size().width);
    label->setPosition(x, y);
    addAt(*this, value, {x, y})->setAnchor(pivot::kLeft);
    LayoutUtility::fitWidth(*value, right - x);
    if (!unit.empty())
        addLabel(*this, unit, whiteText(11), {x + value->size().width, y}, pivot::kLeft);
}

void UnionListCell::addSortedFigure(const MasterData& master, const UnionData& row,
                                    SortKind sortKind)
{
    const auto addFigure = [this](const std::string& key, int number, const std::string& unit) {
        addLine(key, kFigureY, ExLabelNumber::create(number, yellowText(11)), kTextRight, unit);
    };
    switch (sortKind) {
        case SortKind::Playing:
            return addFigure(generalText("LastPlay"), row.lastLoginDay, generalText("DaysBefore"));
        case SortKind::Atk:
            return addFigure(generalText("Atk") + "：", row.atk, "");
        case SortKind::Def:
            return addFigure(generalText("Def") + "：", row.def, "");
        case SortKind::Lv:
            return addLine(generalText("Title") + "：", kFigureY,
                           ExLabel::create(titleName(master, row.userData.titleId), whiteText(11)),
                           kTextRight);
    }
}

void UnionListCell::addRestTime()
{
    addLabel(*this, generalText("RestColon"), whiteText(11), kRestPlace, pivot::kRight);
    _restNumber = addLabel(*this, "", yellowText(11), kRestPlace, pivot::kLeft);
    _restUnit = addLabel(*this, "", whiteText(11), kRestPlace, pivot::kLeft);
    resetCellSpriteTime();
    schedule(&UnionListCell::resetCellSpriteTime);
}

void UnionListCell::resetCellSpriteTime()
{
    const auto rest = std::max<std::time_t>(_restEnd - GameData::getInstance().getSystemTime(), 0);
    const bool inHours = rest >= kSecondsPerHour;
    _restNumber->setString(
        CPPMyStd::createTimeString(rest, inHours ? CPPMyStd::kAllHours : CPPMyStd::kMinutes));
    _restUnit->setString(generalText(inHours ? "Hour" : "Minuts"));
    _restUnit->setPosition(kRestPlace + Vec{_restNumber->size().width, 0});
}
