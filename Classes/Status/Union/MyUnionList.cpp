#include "Classes/Status/Union/MyUnionList.h"

#include <algorithm>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// On the headline, in points from its middle.
constexpr float kTitleOffset = -20;
constexpr float kSlashOffset = 55;

// In the order of ListKind.
constexpr const char* kListKindButtons[] = {"allButton", "unionButton", "requestButton"};

}  // namespace

void MyUnionList::init()
{
    setTableView(place::kUnionMenu);
    setSortButton(kSideButtonWidth / 2);
    MenuItem* const kind =
        addSwitch(*_rowButtons, kListKindButtons, {size().width - kSideButtonWidth / 2, 0});
    kind->setPress({this, [this, kind] { pushSelectTypeButton(*kind); }});
    loadThen(Tables::OfUnion, [this](Connecting& wait) { httpRequestGetUnionData(wait); });
}

void MyUnionList::httpRequestGetUnionData(Connecting& wait)
{
    UserUnion& unions = _user.unions;
    const auto ask = [&unions] {
        unions.getFriend();
        unions.getApplyUser();
    };
    const auto arrived = [&unions] {
        return unions.checkGetFriendRequestData() && unions.checkGetApplyUser();
    };
    awaitPlayers(wait, ask, arrived).then([this] { httpResponseGetUnionData(); }).until([this] {
        return httpResponseGetFinalLoginDay();
    });
}

void MyUnionList::httpResponseGetUnionData()
{
    setUnionData(_user.unions.friends());
    setUnionData(_user.unions.applyList(), UnionData::Application);
    resetTableView();
    _count = initHeadline(0.5f, kTitleOffset, kSlashOffset);
    httpRequestGetFinalLoginDay("_GetFinalLoginDate_");
}

void MyUnionList::pushSelectTypeButton(const MenuItem& button)
{
    playSound(sound::kPress);
    _listKind = static_cast<ListKind>(button.index());
    resetTableView();
}

// In every order the members come first.
std::span<const StatusUtil::UnionData> MyUnionList::shownRows() const
{
    const auto applications =
        std::ranges::find(_rows, UnionData::Application, &UnionData::unionType);
    if (_listKind == ListKind::Members) return {_rows.begin(), applications};
    if (_listKind == ListKind::Applications) return {applications, _rows.end()};
    return _rows;
}

// --- Removing a member or an application

void MyUnionList::showSelectPopup(const UnionData& row)
{
    const bool isMember = row.unionType == UnionData::Member;
    showPlayerPopup(row.userData,
                    {.buttons = {isMember ? PopUpButton::RemoveUnion : PopUpButton::RemoveRequest},
                     .pressed = [this, row](PopUpButton) { showPopUpCheck(row); },
                     .hasSounds = true});
}

void MyUnionList::showPopUpCheck(const UnionData& row)
{
    playSound(sound::kCancel);  // for closing the status popup
    playSound(sound::kPress);
    showAboutPlayer("RemoveUnionCheck", row.userData.name);
    awaitYesNo({.yes = {this, [this, row] { httpConnectUnionDelete(row); }},
                .yesButton = PopUpButton::Release,
                .yesSound = kNoSound});
}

void MyUnionList::httpConnectUnionDelete(const UnionData& row)
{
    UserUnion& unions = _user.unions;
    if (row.unionType == UnionData::Member)
        unions.deleteFriendData(row.userData.ownId);
    else
        unions.cancelApply(row.userData.ownId);
    connecting(this)
        .until([&] { return unions.checkDeleteFriendRequestData() && unions.checkCancelApply(); })
        .then([this, row] { showPopUpOk(row.userData); });
}

void MyUnionList::showPopUpOk(const _GuestUserData& player)
{
    playSound(sound::kPress);
    showAboutPlayer("RemoveUnion", player.name);
    const auto closed = [this, ownId = player.ownId] {
        updateUnionData(ownId);
        _count->setNumber(std::ssize(_rows));
    };
    awaitClose({this, closed}, PopUpButton::Return, sound::kPress);
}
