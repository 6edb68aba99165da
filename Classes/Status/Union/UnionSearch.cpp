#include "Classes/Status/Union/UnionSearch.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kButtonSpacing = 20;
constexpr int kLastLevelForInviter = 14;

constexpr std::size_t kMostCandidates = 20;
constexpr float kSortButtonMargin = 10;

}  // namespace

void UnionSearch::init()
{
    addHeadline(generalText("UnionSearch"));
    addReturnButton(place::kUnionMenu);
    Menu* const menu = addButtonColumn(searchButtons(), middleOf(*this), kButtonSpacing);
    if (_user.me.level > kLastLevelForInviter || _user.invitation.isInvited()) return;
    addButton(*menu, {"cellBg4.png", generalText("FriendInviteID")}, {},
              {this, [this] { pushIdButton(true); }});
    menu->layOutColumn(kButtonSpacing);
}

// --- The candidates

void UnionSearchList::init()
{
    addHeadline(generalText("ListSearch"));
    setTableView(place::kUnionSearch, RowList::kRowHeight);
    setSortButton(size().width - kSideButtonWidth / 2 - kSortButtonMargin);
    addButton(*add(make<Menu>()), {picture::kSmallButton, generalText("Renewal")},
              {size().width / 2, kFooterHeight}, {this, [this] { pushReloadButton(); }})
        ->setAnchor(pivot::kBottom);
    pushReloadButton();
}

void UnionSearchList::pushReloadButton()
{
    loadThen(Tables::OfUnion, [this](Connecting& wait) { httpRequestGetOtherUnion(wait); });
}

void UnionSearchList::httpRequestGetOtherUnion(Connecting& wait)
{
    awaitPlayers(
        wait, [this] { _user.unions.getOther(); },
        [this] { return _user.unions.checkGetOtherRequestData(); })
        .then([this] { httpResponseGetOtherUnion(); });
}

void UnionSearchList::httpResponseGetOtherUnion()
{
    const std::time_t now = _game.getSystemTime();
    _rows.clear();
    setUnionData(getRandGuestData(_user.unions.others(), kMostCandidates));
    for (UnionData& row : _rows) {
        const int days = StatusUtil::daysSince(row.userData.loginTime, now);
        if (days >= 0) row.lastLoginDay = days;
    }
    StatusUtil::sortUnionData(_rows, _sortKind);
    resetTableView();
}

void UnionSearchList::showSelectPopup(const UnionData& row)
{
    showPlayerPopup(row.userData,
                    {.buttons = {PopUpButton::Apply},
                     .pressed = [this, row](PopUpButton) { requestProcess(row.userData); }});
}

void UnionSearchList::requestProcess(const _GuestUserData& candidate)
{
    applyTo(candidate, [this, ownId = candidate.ownId] { updateUnionData(ownId); });
    // Even after a refusal: the row stays, but the player is no candidate any more.
    _user.unions.deleteOtherData(candidate.ownId);
}
