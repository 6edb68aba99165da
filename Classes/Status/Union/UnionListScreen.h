#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <string>
#include <vector>

#include "Classes/Status/Union/StatusUtil.h"
#include "Classes/Status/Union/UnionScreen.h"

class ExLabelNumber;

// The base of the four lists of other players: their rows, the sort button, and the days since each
// player's last log-in.
class UnionListScreen : public UnionScreen
{
protected:
    using UnionData = StatusUtil::UnionData;

    static constexpr float kSideButtonWidth = 44;  // of the buttons beside the headline, in points

    // Adds the empty list and the return button. `spaceBelow` points above the footer stay free.
    void setTableView(Place back, float spaceBelow = 0);
    // Adds the headline "Union rows/limit", and returns the label with the number of rows. The
    // title stands `titleOffset` points right of a part of the headline's width, the slash
    // `slashOffset` points right of its middle.
    ExLabelNumber* initHeadline(float titlePart, float titleOffset, float slashOffset);
    // Adds the sort button to `_rowButtons`, `x` points from the left edge; by default at the
    // right.
    void setSortButton(float x);
    void setSortButton();
    // Call after a change of the rows: shows them from the top, or at the present offset.
    void resetTableView();
    void reloadTableView();

    // Appends the players, sorted among themselves. A player who is listed already is skipped.
    void setUnionData(const UserUnion::Players& players, UnionData::Type type = UnionData::Member);
    // Takes a player off the list.
    void updateUnionData(std::uint32_t ownId);
    // Null for a player who isn't listed.
    UnionData* findRow(std::uint32_t ownId);

    // --- Parts of the wait that loadThen() begins

    // Asks for the server's time and, by `ask`, for the players; waits until `arrived`.
    Connecting& awaitPlayers(Connecting& wait, std::function<void()> ask,
                             std::function<bool()> arrived);
    // Asks for every row's last log-in. Poll the response once a frame: true when all are in.
    void httpRequestGetFinalLoginDay(const std::string& tagPrefix = "_GetFinalLoginDay_");
    bool httpResponseGetFinalLoginDay();

    // --- For the lists to override

    virtual void showSelectPopup(const UnionData& row) = 0;
    virtual std::span<const UnionData> shownRows() const { return _rows; }
    // A row that isn't enabled lies in the shade.
    virtual bool isEnabled(const UnionData&) const { return true; }

    std::vector<UnionData> _rows;
    StatusUtil::SortKind _sortKind = StatusUtil::SortKind::Lv;
    RowList* _list = nullptr;
    engine::Menu* _rowButtons = nullptr;  // beside the headline; hidden without rows

private:
    struct LoginRequest
    {
        std::uint32_t ownId;
        std::string tag;
        Exchange exchange;
    };

    engine::Ref<engine::Node> createCell(const UnionData& row) const;
    void pushSortButton(const engine::MenuItem& button);
    void readLastLogin(const LoginRequest& request, const Reply& reply);

    std::deque<LoginRequest> _logins;  // still waiting for their replies
};
