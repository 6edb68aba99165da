#include "Classes/Status/Union/UnionListScreen.h"

#include <algorithm>
#include <utility>

#include "Classes/Status/Union/UnionListCell.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kPlayersMark = 50;            // of the progress bar
constexpr float kHeadlineTextHeight = 0.55f;  // times the headline's
constexpr float kSortButtonInset = 0.55f;     // times its width

constexpr char kLastLoginColumn[] = "&column_no=12";

// In the order of StatusUtil::SortKind.
constexpr const char* kSortButtons[] = {"sortButtonLv", "sortButtonPlaying", "sortButtonAtk",
                                        "sortButtonDef"};

}  // namespace

// --- The table

void UnionListScreen::setTableView(Place back, float spaceBelow)
{
    Rect space = contentSpace();
    space.y += spaceBelow;
    space.height -= spaceBelow;
    _list = add(RowList::create(
        this, {.count = [this] { return shownRows().size(); },
               .create = [this](std::size_t index) { return createCell(shownRows()[index]); },
               .chosen = [this](std::size_t index) { showSelectPopup(shownRows()[index]); },
               .isEnabled = [this](std::size_t index) { return isEnabled(shownRows()[index]); },
               .space = space,
               .align = RowList::Align::Top}));
    _rowButtons = addAt(*this, make<Menu>(), {0, headlinePlace().y}, 1);
    _rowButtons->setVisible(false);
    addReturnButton(back);
}

Ref<Node> UnionListScreen::createCell(const UnionData& row) const
{
    const auto cell = make<UnionListCell>(_master, row, _sortKind);
    if (!isEnabled(row)) listRow::addMask(*cell);
    return cell;
}

void UnionListScreen::resetTableView()
{
    _list->reloadFromTop();
    _rowButtons->setVisible(!_rows.empty());
}

void UnionListScreen::reloadTableView()
{
    _list->reload();
    _rowButtons->setVisible(!_rows.empty());
}

ExLabelNumber* UnionListScreen::initHeadline(float titlePart, float titleOffset, float slashOffset)
{
    Sprite& headline = *addHeadline("");
    const Vec title = LayoutUtility::placeOn(headline, {titlePart, kHeadlineTextHeight});
    addLabel(headline, generalText("Union"), yellowText(11), title + Vec{titleOffset, 0});
    const Vec slash{middleOf(headline).x + slashOffset, title.y};
    addLabel(headline, "/" + CPPMyStd::createNumberWithComma(_user.unionLimit()), whiteText(11),
             slash, pivot::kLeft);
    return addNumber(headline, std::ssize(_rows), whiteText(11), slash, pivot::kRight);
}

void UnionListScreen::setSortButton()
{
    setSortButton(size().width - kSortButtonInset * kSideButtonWidth);
}

void UnionListScreen::setSortButton(float x)
{
    MenuItem* const button = addSwitch(*_rowButtons, kSortButtons, {x, 0});
    button->setPress({this, [this, button] { pushSortButton(*button); }});
}

void UnionListScreen::pushSortButton(const MenuItem& button)
{
    playSound(sound::kPress);
    _sortKind = static_cast<StatusUtil::SortKind>(button.index());
    StatusUtil::sortUnionData(_rows, _sortKind);
    reloadTableView();
}

// --- The rows

void UnionListScreen::setUnionData(const UserUnion::Players& players, UnionData::Type type)
{
    const std::size_t first = _rows.size();
    for (const _GuestUserData& player : players) {
        if (!findRow(player.ownId))
            _rows.push_back(StatusUtil::createUnionData(_master, player, type));
    }
    StatusUtil::sortUnionData(std::span(_rows).subspan(first), _sortKind);
}

void UnionListScreen::updateUnionData(std::uint32_t ownId)
{
    std::erase_if(_rows, [ownId](const UnionData& row) { return row.userData.ownId == ownId; });
    resetTableView();
}

StatusUtil::UnionData* UnionListScreen::findRow(std::uint32_t ownId)
{
    const auto row = std::ranges::find_if(
        _rows, [ownId](const UnionData& row) { return row.userData.ownId == ownId; });
    return row == _rows.end() ? nullptr : &*row;
}

// --- Requests

Connecting& UnionListScreen::awaitPlayers(Connecting& wait, std::function<void()> ask,
                                          std::function<bool()> arrived)
{
    return wait
        .then([this, ask = std::move(ask)] {
            _game.getServerTime();
            ask();
        })
        .until([this, arrived = std::move(
                          arrived)] { return _game.checkServerTimeRequestData() && arrived(); },
               kPlayersMark);
}

void UnionListScreen::httpRequestGetFinalLoginDay(const std::string& tagPrefix)
{
    _logins.clear();
    for (const UnionData& row : _rows) {
        const std::uint32_t ownId = row.userData.ownId;
        const std::string tag = tagPrefix + "@" + std::to_string(_logins.size());
        Exchange exchange({.path = "/user_data/select.php",
                           .tag = tag,
                           .reply = Content::values(1),
                           .handles = {kAnyRefusal}});
        exchange.ask("&where_own_id=" + std::to_string(ownId) + kLastLoginColumn);
        _logins.push_back({ownId, tag, std::move(exchange)});
    }
}

bool UnionListScreen::httpResponseGetFinalLoginDay()
{
    if (_logins.empty()) return true;
    LoginRequest& first = _logins.front();
    if (!first.exchange.check([&](const Reply& reply) { readLastLogin(first, reply); }))
        return false;
    _logins.pop_front();
    if (_logins.empty() && _sortKind == StatusUtil::SortKind::Playing) reloadTableView();
    return _logins.empty();
}

void UnionListScreen::readLastLogin(const LoginRequest& request, const Reply& reply)
{
    if (!isFound(reply)) return logRefusal("httpResponseGetFinalLoginDay", request.tag, reply);
    if (UnionData* const row = findRow(request.ownId))
        row->lastLoginDay = StatusUtil::daysSince(reply.date(2), _game.getSystemTime());
}
