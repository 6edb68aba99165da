/*
 * Lets the player reorder a list of monsters or hide types in it, and writes each choice straight
 * into the land's view of that list. Both pages share one frame, which viewSortOpenMenu() builds
 * anew at each change of page; a set _orders tells that the page of orders is up. A tap on an
 * order stores it and goes through chooseOrder() to finish(), which closes the menu and then calls
 * the host. A tap on a type only changes bits and masks, so the host hears of it when the menu
 * closes.
 */
#include "GameLibs/Common/SortMenu.h"

#include "GameLibs/Common/Overlay.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr std::size_t kOrders = 7;
constexpr std::size_t kBookOrders = 3;
constexpr int kTypes = 6;  // the last type, humans, is no base of a fusion

// Points below the window's top
constexpr float kFrameTop = 35;
constexpr float kRowsBottom = 407.5f;
constexpr float kRowsHeight = 295;
constexpr float kRowsInset = 15;  // from the frame's sides

constexpr float kRowMaskWidthScale = 0.825f;

// On the frame. x counts to either side of its middle.
constexpr Vec kTabPlace{50, 35};  // y from the top
constexpr float kDescriptionTop = 65;
constexpr Vec kAllButtonPlace{65, 45};  // y from the bottom
constexpr float kAllButtonScale = 1.2f;
constexpr float kTypeScale = 0.9f;
constexpr float kTypeGap = 10;

Ref<Node> createOrderRow(const std::string& captionKey, bool isCurrent)
{
    const Ref<Sprite> row = createPicture("sortCell.png");
    addLabel(*row, generalText(captionKey), purpleText(18), middleOf(*row));
    if (isCurrent)
        addPicture(*row, "cellMask.png", middleOf(*row))->setScale(kRowMaskWidthScale, 1);
    return row;
}

// Rows count from the top. The land's orders count from 0, the picture book's from 1.
Ref<Node> tableCellAtIndexSort(int row, int currentOrder)
{
    return createOrderRow("SortNumber" + std::to_string(row + 1), row == currentOrder);
}

Ref<Node> tableCellAtIndexSortPicture(int row, int currentOrder)
{
    // Row 2 is captioned by PictureSortNumber3 and is current when the stored order is 3. In the
    // land the same row has SortNumber3 and order 2.
    return createOrderRow("PictureSortNumber" + std::to_string(row + 1), row + 1 == currentOrder);
}

class SortMenu : public Overlay
{
public:
    explicit SortMenu(const SortBalloon& balloon)
        : Overlay({0, 0, display().windowSize().width, display().windowSize().height}),
          _list(balloon.list),
          _closed(balloon.closed)
    {
        // The menu opens on the page of orders, whichever page was up when it was last closed.
        sortMenuInit();
    }

private:
    bool isBook() const { return _list == ListKind::PictureBook; }
    UserLand::View& view() const { return _land.view(_list); }

    void viewSortOpenMenu(const char* descriptionKey);
    MenuItem* addFrameButton(const char* captionKey, float fontSize, Vec place,
                             void (SortMenu::*press)());
    void pushItemSort();
    void pushItemFilter();

    void sortMenuInit();
    void chooseOrder(int order);

    void filterMenuInit();
    void addTypeButton(int type);
    void filterKindChange(int type);
    void filterAllON();
    void filterAllOFF();
    void showFilter();

    void pushReturnButton() override { finish(false); }
    void finish(bool hasChosenOrder);

    UserLand& _land = UserData::getInstance().land;
    const ListKind _list;
    const Call<bool> _closed;
    Sprite* _frame = nullptr;
    Menu* _menu = nullptr;       // on the frame
    RowList* _orders = nullptr;  // null on the filter page
    std::vector<Node*> _masks;   // of the type buttons, from type 1 on
};

// Replaces the page by an empty one: the frame, the description and the two tabs.
void SortMenu::viewSortOpenMenu(const char* descriptionKey)
{
    // The tabs, the type buttons and their masks hang on the frame and go with it. _masks has to
    // be emptied too, or showFilter() would reach for masks of the old page.
    remove(_frame);
    // The list is added to the overlay itself, not to the frame, so it needs a removal of its own.
    // The null left behind marks the filter page until sortMenuInit() sets a new list.
    remove(std::exchange(_orders, nullptr));
    _masks.clear();
    _frame = addPicture(*this, "sortFrame.png", {size().width / 2, size().height - kFrameTop},
                        pivot::kTop);
    const auto [width, height] = _frame->size();
    addLabel(*_frame, generalText(descriptionKey), whiteText(15),
             {width / 2, height - kDescriptionTop});

    _menu = _frame->add(make<Menu>());
    addFrameButton("Sort", 20, {-kTabPlace.x, height - kTabPlace.y}, &SortMenu::pushItemSort);
    addFrameButton("Filter", 18, {kTabPlace.x, height - kTabPlace.y}, &SortMenu::pushItemFilter);
}

// `place` counts from the middle of the frame's lower edge.
MenuItem* SortMenu::addFrameButton(const char* captionKey, float fontSize, Vec place,
                                   void (SortMenu::*press)())
{
    return addButton(*_menu, {"statusChange.png", generalText(captionKey), purpleText(fontSize)},
                     place + Vec{_frame->size().width / 2, 0},
                     {this, [this, press] { (this->*press)(); }});
}

void SortMenu::pushItemSort()
{
    // A tap on the tab of the page in view does nothing. Here and in pushItemFilter() the row list
    // tells which page that is.
    if (!_orders) sortMenuInit();
}

void SortMenu::pushItemFilter()
{
    if (_orders) filterMenuInit();
}

// --- Orders

void SortMenu::sortMenuInit()
{
    viewSortOpenMenu("SortDescription");
    const auto createRow = isBook() ? tableCellAtIndexSortPicture : tableCellAtIndexSort;
    const int firstOrder = isBook() ? 1 : 0;
    // The stored order is read each time a row is created, not once for the list. The row's index
    // becomes an order by adding firstOrder, so the top row gives 0 in the land and 1 in the
    // picture book.
    _orders = addList(RowList::create(
        this,
        {.count = [this] { return isBook() ? kBookOrders : kOrders; },
         .create =
             [=, this](std::size_t row) { return createRow(static_cast<int>(row), view().sort); },
         .chosen = [=, this](std::size_t row) { chooseOrder(firstOrder + static_cast<int>(row)); },
         .space = {kRowsInset, size().height - kRowsBottom, size().width - 2 * kRowsInset,
                   kRowsHeight},
         .align = RowList::Align::Top}));
}

// In the land a tap on the current order leaves the menu open.
void SortMenu::chooseOrder(int order)
{
    // The new order is stored before the host is called, and the old one is compared. With 2
    // stored, a tap on 2 still closes the picture book's menu and reports true, though nothing has
    // changed.
    if (std::exchange(view().sort, order) != order || isBook()) finish(true);
}

// --- Types

void SortMenu::filterMenuInit()
{
    viewSortOpenMenu("FilterDescription");
    // For the base of a fusion the buttons are 1 to 5, elsewhere 1 to 6. Bit 0 of the hidden types
    // has no button on this page.
    for (int type = 1; type <= (_list == ListKind::FusionBase ? kTypes - 1 : kTypes); ++type) {
        addTypeButton(type);
    }
    // Captions and methods run opposite ways: a filter that is on hides types, so AllOpen turns it
    // off and AllClose turns it on.
    addFrameButton("AllOpen", 15, {-kAllButtonPlace.x, kAllButtonPlace.y}, &SortMenu::filterAllOFF)
        ->setScale(kAllButtonScale);
    addFrameButton("AllClose", 15, kAllButtonPlace, &SortMenu::filterAllON)
        ->setScale(kAllButtonScale);
    // Comes after the last button, since it sets only the masks that are already in _masks.
    showFilter();
}

void SortMenu::addTypeButton(int type)
{
    const std::string number = std::to_string(type);
    MenuItem* const button = addIconButton(
        *_menu,
        {generalText("MonsterType" + number), "pictureType" + number + ".png", 1, kBareIconLayout},
        {}, {this, [this, type] { filterKindChange(type); }});
    button->setScale(kTypeScale);
    // Two columns of three, odd types on the left. Type 1 gets side -1 and one row above the
    // middle, type 4 gets side 1 and the middle row, type 6 gets side 1 and one row below.
    const float side = type % 2 == 1 ? -1 : 1;
    const auto rowsAbove = static_cast<float>(1 - (type - 1) / 2);
    // The size is multiplied by the scale here, as the buttons are drawn smaller. Half a width to
    // either side makes the two columns meet at the frame's middle.
    button->setPosition(middleOf(*_frame) +
                        Vec{side * kTypeScale * button->size().width / 2,
                            rowsAbove * (kTypeScale * button->size().height + kTypeGap)});
    // Buttons must be added in the order of their types, because showFilter() finds a mask's type
    // by its index alone.
    _masks.push_back(addPicture(*button, "battleButtonMask.png", middleOf(*button)));
}

void SortMenu::filterKindChange(int type)
{
    view().hidden.flip(static_cast<std::size_t>(type));
    showFilter();
}

void SortMenu::filterAllON()
{
    _land.filterAllON(_list);
    showFilter();
}

void SortMenu::filterAllOFF()
{
    _land.filterAllOFF(_list);
    showFilter();
}

void SortMenu::showFilter()
{
    for (std::size_t i = 0; i < _masks.size(); ++i) {
        // Index 0 holds the mask of type 1, hence the shift by one. A mask is visible while its
        // type is hidden.
        _masks[i]->setVisible(view().hidden[i + 1]);
    }
}

void SortMenu::finish(bool hasChosenOrder)
{
    // Heard for a chosen order as well as for the return button, but in the picture book only.
    if (isBook()) playSound(sound::kCancel);
    const Call<bool> closed = _closed;  // close() may destroy the menu
    close();
    // False says only that no order was chosen. Types may have been hidden or shown meanwhile, so
    // a host that filters has to refill in both cases.
    closed(hasChosenOrder);
}

}  // namespace

Menu* addSortBalloon(Node& screen, SortBalloon balloon)
{
    const auto pushSortMenu = [&screen, balloon = std::move(balloon)] {
        // Asked at each press. Without a canOpen the menu opens at any press.
        if (balloon.canOpen && !balloon.canOpen()) return;
        screen.add(make<SortMenu>(balloon), Overlay::kZ);
    };
    return addOverlayButton(screen, "sortballoon1.png", "sortballoon2.png",
                            {&screen, pushSortMenu});
}
