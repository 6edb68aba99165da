#include "Classes/Status/Union/UnionRequestStatus.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/Mascot.h"

using namespace engine;

namespace {

constexpr int kApplicantsPerPage = 10;
constexpr float kSpinnerDrop = 20;  // below a quarter of the window's height
constexpr float kSpinnerDegreesPerSecond = 180;

}  // namespace

void UnionRequestStatus::init()
{
    addHeadline(generalText("RequestStatus"));
    setTableView(place::kUnionMenu);
    setSortButton();
    loadThen(Tables::All, [this](Connecting& wait) { httpRequestGetAppliedData(wait); });
}

// Later pages come without the connecting popup.
void UnionRequestStatus::proc()
{
    httpResponseGetFinalLoginDay();
    if (_spinner) {
        if (_game.checkServerTimeRequestData() && httpResponseGetAppliedData()) showLaterPage();
    } else if (wantsNextPage()) {
        _game.getServerTime();
        getNextPage();
        createConnecting();
    }
}

// --- Pages

void UnionRequestStatus::httpRequestGetAppliedData(Connecting& wait)
{
    awaitPlayers(
        wait, [this] { getNextPage(); }, [this] { return httpResponseGetAppliedData(); })
        .then([this] { showPage(); })
        .until([this] { return httpResponseGetFinalLoginDay(); });
}

bool UnionRequestStatus::httpResponseGetAppliedData()
{
    return _user.unions.checkGetAppliedUser();
}

// An answered applicant leaves the server's pages too. One whose account has been deleted keeps a
// place there, but has no row here.
void UnionRequestStatus::getNextPage()
{
    const int page = _passed / kApplicantsPerPage + 1;
    _passed = page * kApplicantsPerPage;
    _user.unions.getAppliedUser(page);
}

void UnionRequestStatus::showPage()
{
    setUnionData(_user.unions.appliedList());
    _hasMorePages = _passed < _user.unions.appliedCount();
    reloadTableView();
    httpRequestGetFinalLoginDay();
}

// A list that doesn't fill its space can't be pulled.
bool UnionRequestStatus::wantsNextPage() const
{
    const bool isPulled = _list->offset() > RowList::kRowHeight;
    const bool hasRoom = _list->minOffset() >= 0;
    return _hasMorePages && (isPulled || hasRoom);
}

void UnionRequestStatus::createConnecting()
{
    _spinner = addSpinningMascot(*this, {size().width / 2, size().height / 4 - kSpinnerDrop},
                                 kSpinnerDegreesPerSecond);
}

// The new rows follow below those in sight, which make room for the first of them.
void UnionRequestStatus::showLaterPage()
{
    remove(std::exchange(_spinner, nullptr));
    const auto newRow = static_cast<float>(_rows.size());
    showPage();
    const float bottom = (newRow + 1) * RowList::kRowHeight;
    _list->setDepth(std::max(_list->depth(), bottom - _list->size().height));
}

// --- Answers

void UnionRequestStatus::showSelectPopup(const UnionData& row)
{
    const auto answer = [this, ownId = row.userData.ownId](PopUpButton pressed) {
        httpRequestAnswer(ownId, pressed == PopUpButton::Accept);
    };
    showPlayerPopup(row.userData, {.buttons = {PopUpButton::Accept, PopUpButton::Reject},
                                   .pressed = answer,
                                   .detail = DetailButtons::Return,
                                   .isFirstEnabled = !_user.isUnionFull()});
}

void UnionRequestStatus::httpRequestAnswer(std::uint32_t ownId, bool accept)
{
    _user.unions.answerApplied(ownId, accept);
    connecting(this)
        .until([this] { return _user.unions.checkAnswerApplied(); })
        .then([this, ownId, accept] { httpResponseAnswer(ownId, accept); });
}

void UnionRequestStatus::httpResponseAnswer(std::uint32_t ownId, bool accepted)
{
    updateUnionData(ownId);
    --_passed;
    if (!accepted) return;
    achievePanelMission(mission::kUnion);
    createPanelAction(*this, {});
}
