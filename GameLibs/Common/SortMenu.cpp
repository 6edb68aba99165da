#include "GameLibs/Common/SortMenu.h"

#include "GameLibs/Common/Overlay.h"
#include "GameLibs/Common/SortCells.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kOrders = 7;
constexpr int kBookOrders = 3;  // counted from 1
constexpr int kTypes = 6;       // the last one, humans, is no base of a fusion

// From the window's top.
constexpr float kFrameTop = 35;
constexpr float kRowsBottom = 407.5f;
constexpr float kRowsHeight = 295;

// On the frame. Distances to the side count from its middle.
constexpr Vec kTabPlace{50, 35};  // from the top
constexpr float kDescriptionTop = 65;
constexpr Vec kAllButtonPlace{65, 45};  // from the bottom
constexpr float kAllButtonScale = 1.2f;
constexpr float kTypeScale = 0.9f;
constexpr float kTypeGap = 10;
constexpr Color kBackTab{150, 150, 150};

class SortMenu : public Overlay, public TableSource
{
public:
    explicit SortMenu(const SortBalloon& balloon)
        : Overlay({0, 0, display().windowSize().width, display().windowSize().height}),
          _list(balloon.list),
          _closed(balloon.closed)
    {
    }

    void sortMenuInit();

    int numberOfCellsInTableView(TableView*) override { return isBook() ? kBookOrders : kOrders; }
    Size cellSizeForTable(TableView*, int) override { return {size().width, RowList::kRowHeight}; }
    Ref<TableCell> tableCellAtIndex(TableView* table, int index) override;
    void tableCellTouched(TableView*, TableCell* cell) override;

private:
    bool isBook() const { return _list == ListKind::PictureBook; }
    int orderAt(int cell) const { return isBook() ? kBookOrders - cell : kOrders - 1 - cell; }
    static UserLand& land() { return UserData::getInstance().land; }

    void viewSortOpenMenu(bool isFilter);
    void filterMenuInit();
    void addTypeButton(int type);
    void filterKindChange(int type);
    void showFilter();
    void pushReturnButton() override { finish(false); }
    void finish(bool hasChosenOrder);

    const ListKind _list;
    const Call<bool> _closed;
    Sprite* _frame = nullptr;
    Weak<TableView> _orders;
    Menu* _menu = nullptr;      // on the frame
    std::vector<Node*> _masks;  // of the type buttons, from type 1 on
};

// Builds what both pages have: the frame, the description and the tabs.
void SortMenu::viewSortOpenMenu(bool isFilter)
{
    if (_frame) _frame->removeFromParent();
    if (_orders) _orders->removeFromParent();
    _masks.clear();
    _frame = addPicture(*this, "sortFrame.png", {size().width / 2, size().height - kFrameTop},
                        pivot::kTop);
    const auto [width, height] = _frame->size();
    addLabel(*_frame, generalText(isFilter ? "FilterDescription" : "SortDescription"),
             whiteText(15), {width / 2, height - kDescriptionTop});

    _menu = _frame->add(make<Menu>());
    const auto addTab = [&](const char* key, float side, bool isShown, void (SortMenu::*show)()) {
        addButton(*_menu, {"statusChange.png", generalText(key)},
                  {width / 2 + side * kTabPlace.x, height - kTabPlace.y},
                  {this,
                   [this, isShown, show] {
                       if (isShown) return;
                       playSound(sound::kPress);
                       (this->*show)();
                   }})
            ->setColor(isShown ? kWhite : kBackTab);
    };
    addTab("Sort", -1, !isFilter, &SortMenu::sortMenuInit);
    addTab("Filter", 1, isFilter, &SortMenu::filterMenuInit);
}

// --- Orders

void SortMenu::sortMenuInit()
{
    viewSortOpenMenu(false);
    _orders = addList(
        ExTableView::create(this, {0, size().height - kRowsBottom, size().width, kRowsHeight}));
}

Ref<TableCell> SortMenu::tableCellAtIndex(TableView* table, int index)
{
    return isBook() ? tableCellAtIndexSortPicture(*table, orderAt(index))
                    : tableCellAtIndexSort(*table, _list, orderAt(index));
}

void SortMenu::tableCellTouched(TableView*, TableCell* cell)
{
    int& order = land().view(_list).sort;
    if (order == orderAt(cell->index()) && !isBook()) return;
    order = orderAt(cell->index());
    playSound(isBook() ? sound::kCancel : sound::kPress);
    finish(true);
}

// --- Types

void SortMenu::filterMenuInit()
{
    viewSortOpenMenu(true);
    for (int type = 1; type <= (_list == ListKind::FusionBase ? kTypes - 1 : kTypes); ++type) {
        addTypeButton(type);
    }
    const auto addAll = [this](const char* key, float side, void (UserLand::*set)(ListKind)) {
        addButton(*_menu, {"statusChange.png", generalText(key), purpleText(15)},
                  {_frame->size().width / 2 + side * kAllButtonPlace.x, kAllButtonPlace.y},
                  {this,
                   [this, set] {
                       playSound(sound::kPress);
                       (land().*set)(_list);
                       showFilter();
                   }})
            ->setScale(kAllButtonScale);
    };
    addAll("AllOpen", -1, &UserLand::filterAllOFF);
    addAll("AllClose", 1, &UserLand::filterAllON);
    showFilter();
}

void SortMenu::addTypeButton(int type)
{
    const std::string number = std::to_string(type);
    MenuItem* const button = addIconButton(
        *_menu, {generalText("MonsterType" + number), "pictureType" + number + ".png"}, {},
        {this, [this, type] { filterKindChange(type); }});
    button->setScale(kTypeScale);
    const float side = type % 2 == 1 ? -1 : 1;
    const auto rowsAbove = static_cast<float>(1 - (type - 1) / 2);
    button->setPosition(middleOf(*_frame) +
                        Vec{side * kTypeScale * button->size().width / 2,
                            rowsAbove * (kTypeScale * button->size().height + kTypeGap)});
    _masks.push_back(addPicture(*button, "battleButtonMask.png", middleOf(*button)));
}

void SortMenu::filterKindChange(int type)
{
    playSound(sound::kPress);
    land().view(_list).hidden.flip(static_cast<std::size_t>(type));
    showFilter();
}

void SortMenu::showFilter()
{
    for (std::size_t i = 0; i < _masks.size(); ++i) {
        _masks[i]->setVisible(land().view(_list).hidden[i + 1]);
    }
}

void SortMenu::finish(bool hasChosenOrder)
{
    const Call<bool> closed = _closed;
    close();
    closed(hasChosenOrder);
}

}  // namespace

Menu* addSortBalloon(Node& screen, SortBalloon balloon)
{
    const auto pushSortMenu = [&screen, balloon = std::move(balloon)] {
        if (balloon.canOpen && !balloon.canOpen()) return;
        playSound(sound::kPress);
        screen.add(make<SortMenu>(balloon), Overlay::kZ)->sortMenuInit();
    };
    return addOverlayButton(screen, "sortballoon1.png", "sortballoon2.png",
                            {&screen, pushSortMenu});
}
