#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/Status/Presents/Present.h"
#include "Classes/Status/StatusScreen.h"
#include "Classes/Status/StatusVisit.h"

// The base of the screens of presents: their icons, the catalogue's grid, and lists whose rows have
// a button.
class PresentScreen : public StatusScreen
{
public:
    explicit PresentScreen(StatusVisit& visit) : _visit(visit) {}

protected:
    // An empty frame for a kind that can't be a present.
    engine::Ref<engine::Sprite> createPresentIcon(const Present& present) const;
    // The icon of a wish, given as its text.
    engine::Ref<engine::Sprite> preaseItemIconCreate(const std::string& wish) const;
    // The width of an icon's place in a row of wishes, in points.
    static float iconWidth();
    // With the number of pieces that one sending brings.
    engine::Ref<engine::Sprite> createCountedIcon(const Present& present) const;
    std::string nameOf(const Present& present) const;

    struct Grid
    {
        std::vector<std::string> presents;
        bool showsCounts = false;
        float drop = 0;  // below its usual place, in points
        std::function<void(const std::string& present)> chosen;
    };
    void addGrid(const Grid& grid);

    // Only the right fifth of a row, where its button is, can be tapped.
    struct ButtonRows
    {
        std::function<std::size_t()> count;
        std::function<engine::Ref<engine::Node>(std::size_t row)> create;  // centred in the row
        const char* button;
        engine::Vec buttonPlace;  // from the row's lower left corner
        std::function<void(std::size_t row)> pressed;
        std::function<void(std::size_t)> missed = {};  // by a tap beside the button
        float rowHeight;
        engine::Rect space;
    };
    RowList* addButtonRows(const ButtonRows& rows);

    StatusVisit& _visit;
};
