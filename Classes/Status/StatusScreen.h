#pragma once

#include <functional>
#include <string>
#include <vector>

#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/SharedPictures.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

// Dark and without an outline, for letters and balloons.
constexpr TextStyle inkText(float size)
{
    return {size, {43, 43, 43}, {}, 0};
}

// A full-width row of a list with a caption in its middle.
engine::Ref<engine::Sprite> createCaptionedRow(const std::string& caption,
                                               const char* frame = picture::kRow);

// The name of a title, or "なし".
std::string titleName(const MasterData& master, unsigned titleId);

// Logs a reply that is no success: the caller, the tag, the code and the server's reason.
void logRefusal(const std::string& caller, const std::string& tag, const Reply& reply);

// The base of the status area's screens: a headline below the header, and the content below that.
class StatusScreen : public SubScene
{
protected:
    // The height that the headline takes from the space between header and footer, in points.
    static constexpr float kHeadlineBand = 60;

    engine::Vec headlinePlace() const;
    engine::Sprite* addHeadline(const std::string& text);

    // The space from the footer up to `band` points below the header.
    engine::Rect contentSpace(float band = kHeadlineBand) const;
    // Adds a list that begins right below the headline; `rows.space` and `rows.align` are set here.
    RowList* addList(RowList::Rows rows, float band = kHeadlineBand);

    struct MenuButton
    {
        std::string caption;
        std::function<void()> press;
    };
    // Adds a column of full-width buttons, `spacing` points apart, with its middle at `place`.
    engine::Menu* addButtonColumn(const std::vector<MenuButton>& buttons, engine::Vec place,
                                  float spacing);

    // Waits behind the connecting popup until a gift box is `opened`, and reloads weapons, monsters
    // and items.
    Connecting& receiveGifts(std::function<bool()> opened);
    // Calls `done` once UserUnion::friends() holds all members: the start of the game and each
    // entry to a dungeon load only some.
    void completeMembers(std::function<void()> done);
};
