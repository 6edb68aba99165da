#include "Classes/Status/StatusScreen.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr float kCaptionWidth = 270;

}  // namespace

Ref<Sprite> createCaptionedRow(const std::string& caption, const char* frame)
{
    return listRow::create(frame, caption, kCaptionWidth);
}

std::string titleName(const MasterData& master, unsigned titleId)
{
    const std::string& name = master.titles.find(titleId).name;
    return titleId == 0 || name.empty() ? "なし" : name;
}

void logRefusal(const std::string& caller, const std::string& tag, const Reply& reply)
{
    log("%s, %s, %d, %s", caller.c_str(), tag.c_str(), reply.code(),
        std::string(reply.text(1)).c_str());
}

Vec StatusScreen::headlinePlace() const
{
    return {size().width / 2, size().height - kHeaderHeight - kHeadlineBand / 2};
}

Sprite* StatusScreen::addHeadline(const std::string& text)
{
    return addAt(*this, Headline::create(text), headlinePlace());
}

Rect StatusScreen::contentSpace(float band) const
{
    return {0, kFooterHeight, size().width, size().height - kFooterHeight - kHeaderHeight - band};
}

RowList* StatusScreen::addList(RowList::Rows rows, float band)
{
    rows.space = contentSpace(band);
    rows.align = RowList::Align::Top;
    return add(RowList::create(this, std::move(rows)));
}

Menu* StatusScreen::addButtonColumn(const std::vector<MenuButton>& buttons, Vec place,
                                    float spacing)
{
    Menu* const menu = addAt(*this, make<Menu>(), place);
    for (const MenuButton& button : buttons) {
        addButton(*menu, {picture::kRow, button.caption}, {}, {this, button.press});
    }
    menu->layOutColumn(spacing);
    return menu;
}

Connecting& StatusScreen::receiveGifts(std::function<bool()> opened)
{
    return connecting(this)
        .until(std::move(opened), 20)
        .reload(_user.weapons, 30)
        .reload(_user.monsters, 50)
        .reload(_user.items, 75);
}

void StatusScreen::completeMembers(std::function<void()> done)
{
    UserUnion& unions = _user.unions;
    if (std::ssize(unions.friends()) >= unions.friendTotal()) return done();
    unions.getFriend();
    connecting(this)
        .until([&unions] { return unions.checkGetFriendRequestData(); })
        .then(std::move(done));
}
