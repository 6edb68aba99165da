#include "GameLibs/Common/SortCells.h"

#include <string>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/ExTableView.h"
#include "engine/Display.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr float kCellMiddle = 32;
constexpr float kIconPlace = 0.12f;  // of the row's width
constexpr float kShadeWidth = 0.825f;

Ref<TableCell> createCell(TableView& table, const std::string& text, bool isShaded,
                          const Ref<Sprite>& icon = nullptr)
{
    Ref<TableCell> cell = table.dequeueCell();
    if (!cell) cell = make<TableCell>();
    cell->removeAll();
    const auto row = make<Sprite>(Texture::load("sortCell.png"));
    const auto [width, height] = row->size();
    row->add(ExLabel::create(generalText(text), purpleText(18)))
        ->setPosition(width / 2, height / 2);
    if (icon) row->add(icon)->setPosition(width * kIconPlace, height / 2);
    if (isShaded) {
        Sprite* const shade = row->add(make<Sprite>(Texture::load("cellMask.png")));
        shade->setScale(kShadeWidth, 1);
        shade->setPosition(width / 2, height / 2);
    }
    cell->add(row, 0, ExTableView::kPartTag)
        ->setPosition(display().windowSize().width / 2, kCellMiddle);
    return cell;
}

const UserLand::View& viewOf(ListKind list)
{
    return UserData::getInstance().land.view(list);
}

}  // namespace

Ref<TableCell> tableCellAtIndexSort(TableView& table, ListKind list, int sort)
{
    return createCell(table, "SortNumber" + std::to_string(sort + 1), viewOf(list).sort == sort);
}

Ref<TableCell> tableCellAtIndexSortPicture(TableView& table, int sort)
{
    return createCell(table, "PictureSortNumber" + std::to_string(sort),
                      viewOf(ListKind::PictureBook).sort == sort);
}

Ref<TableCell> tableCellAtIndexFilter(TableView& table, ListKind list, int type)
{
    const std::string number = std::to_string(type);
    return createCell(table, type == 0 ? "NoRegist" : "FilterNumber" + number,
                      viewOf(list).hidden[static_cast<std::size_t>(type)],
                      type == 0 ? nullptr : Sprite::create("pictureType" + number + ".png"));
}
