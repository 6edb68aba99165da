#include "Classes/PictureBook/BookScreen.h"

#include <utility>

#include "Classes/PictureBook/PictureBook.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In points.
constexpr Vec kGridStep{160, 70};
constexpr float kTallGridLift = 30;
constexpr float kCaptionWidth = 276;  // at most

}  // namespace

Vec BookScreen::gridPlace(std::size_t index)
{
    const auto [width, height] = display().windowSize();
    const auto column = static_cast<float>(index % 2);
    const auto row = static_cast<float>(index / 2);
    return {width / 2 + (column - 0.5f) * kGridStep.x,
            height / 2 + (isTallScreen() ? kTallGridLift : 0) - row * kGridStep.y};
}

// --- The stage

void BookScreen::addViewCharacter(Characters kind, unsigned weapon)
{
    PictureBookUtility::addViewCharacter(*_stage, _user.pictureBook, kind, weapon);
}

void BookScreen::renewViewCharacter(Characters kind)
{
    _stage->removeCharacter(kEverybody);
    addViewCharacter(kind);
}

void BookScreen::keepViewCharacter()
{
    if (!_stage->getCharaData(1)) renewViewCharacter(Characters::Gallery);
}

// --- Lists

BookScreen::Entry BookScreen::talkEntry(const std::string& title, bool isOpen,
                                        std::function<void()> choose)
{
    const std::string caption = title.empty() ? PictureBook::NOT_DATA : title;
    return {isOpen ? caption : PictureBook::NOT_ENTER, isOpen, std::move(choose)};
}

void BookScreen::replay(const _DialogSubData& talk, const std::vector<_DialogData>& lines)
{
    _book.talk = talk;
    _book.talkLines = lines;
    openScreen(place::kBookDialogPlay);
}

RowList* BookScreen::addEntries(std::vector<Entry> entries, Rect space, RowList::Align align)
{
    _entries = std::move(entries);
    const auto createRow = [this](std::size_t index) {
        const Entry& entry = _entries[index];
        const Ref<Sprite> row = createPicture(entry.frame);
        LayoutUtility::fitWidth(*addLabel(*row, entry.caption, entry.style, middleOf(*row)),
                                kCaptionWidth);
        if (!entry.isOpen) listRow::addMask(*row);
        return row;
    };
    return addList({.count = [this] { return _entries.size(); },
                    .create = createRow,
                    .chosen = [this](std::size_t index) { _entries[index].choose(); },
                    .isEnabled = [this](std::size_t index) { return _entries[index].isOpen; },
                    .space = space,
                    .align = align});
}

RowList* BookScreen::addList(RowList::Rows rows)
{
    rows.chosen = [this, chosen = std::move(rows.chosen)](std::size_t index) {
        if (isCurtainClosing()) return;
        playSound(sound::kPress);
        chosen(index);
    };
    return add(RowList::create(this, std::move(rows)));
}
