#include "Classes/Status/Presents/PresentScreen.h"

#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kCountPlace{30, 10};  // on an icon
constexpr int kCountZ = 10;         // above the icon's frame

constexpr int kColumns = 5;
constexpr float kGridTop = 340;      // points above the footer
constexpr float kGridRowSpace = 70;  // each row lowers the grid's lower edge by this
constexpr float kScrollingGridHeight = 333;

Rect gridSpace(std::size_t rows)
{
    Rect space = listSpace();
    const float height = static_cast<float>(rows) * RowList::kRowHeight;
    const bool fits = height <= space.height;
    if (fits) space.y += kGridTop - static_cast<float>(rows) * kGridRowSpace;
    space.height = fits ? height : kScrollingGridHeight;
    return space;
}

}  // namespace

Ref<Sprite> PresentScreen::createPresentIcon(const Present& present) const
{
    if (present.isItem()) return createItemIcon(_master.items.find(present.id));
    if (present.isMonster()) return createIcon(_master.monsters.find(present.id));
    return createPicture(picture::kEmptyIcon);
}

Ref<Sprite> PresentScreen::preaseItemIconCreate(const std::string& wish) const
{
    return createPresentIcon(Present::read(wish));
}

float PresentScreen::iconWidth()
{
    return createPicture(picture::kEmptyIcon)->size().width;
}

Ref<Sprite> PresentScreen::createCountedIcon(const Present& present) const
{
    const Ref<Sprite> icon = createPresentIcon(present);
    const int count = present.count + _game.settings.present.quantityBonus;
    addLabel(*icon, "×" + std::to_string(count), whiteText(11), kCountPlace, pivot::kMiddle,
             kCountZ);
    return icon;
}

std::string PresentScreen::nameOf(const Present& present) const
{
    if (present.isItem()) return _master.items.find(present.id).name;
    return present.isMonster() ? _master.monsters.find(present.id).name : "";
}

void PresentScreen::addGrid(const Grid& grid)
{
    const std::size_t rows = (grid.presents.size() + kColumns - 1) / kColumns;
    Rect space = gridSpace(rows);
    space.y += tallScreenOffset() - grid.drop;
    // A grid that scrolls would be drawn over the footer.
    const float covered = std::max(kFooterHeight - space.y, 0.0f);
    space.y += covered;
    space.height -= covered;

    const auto create = [this, grid](std::size_t index) {
        if (index >= grid.presents.size()) return createPresentIcon({});
        const Present present = Present::read(grid.presents[index]);
        return grid.showsCounts ? createCountedIcon(present) : createPresentIcon(present);
    };
    add(RowList::create(
        this, {.count = [rows] { return rows * kColumns; },
               .create = create,
               .chosen = [grid](std::size_t index) { grid.chosen(grid.presents[index]); },
               .isEnabled = [count = grid.presents.size()](std::size_t i) { return i < count; },
               .columns = kColumns,
               .space = space,
               .align = RowList::Align::Top}));
}

// Each row is five entries of the list: the first draws the row, and the last is its button.
RowList* PresentScreen::addButtonRows(const ButtonRows& rows)
{
    const auto isButton = [](std::size_t index) { return index % kColumns == kColumns - 1; };
    const auto create = [rows, isButton](std::size_t index) -> Ref<Node> {
        const float fifth = rows.space.width / kColumns;
        if (isButton(index)) {
            const Ref<Sprite> button = createPicture(rows.button);
            button->setPosition(rows.buttonPlace -
                                Vec{rows.space.width - fifth / 2, rows.rowHeight / 2});
            return button;
        }
        if (index % kColumns != 0) return make<Node>();
        const Ref<Node> row = rows.create(index / kColumns);
        row->setPosition((rows.space.width - fifth) / 2, 0);
        return row;
    };
    return add(RowList::create(
        this, {.count = [rows] { return rows.count() * kColumns; },
               .create = create,
               .chosen = [rows](std::size_t index) { rows.pressed(index / kColumns); },
               .isEnabled = isButton,
               .refused = rows.missed,
               .columns = kColumns,
               .rowHeight = rows.rowHeight,
               .space = rows.space,
               .align = RowList::Align::Top}));
}
