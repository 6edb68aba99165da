#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/PictureBook/PictureBookUtility.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/SharedPictures.h"
#include "GameLibs/Widgets/TextStyle.h"

// The base of the picture book's screens: the shared record, the stage's characters, and the list
// of captioned rows.
class BookScreen : public SubScene
{
protected:
    using Characters = PictureBookUtility::Characters;

    static constexpr Background kCountryBackground{1};
    static constexpr char kGalleryHeadline[] = "PictureBookItemType4";  // of the general texts
    static constexpr char kHalfButtonMask[] = "battleButtonMask.png";
    static constexpr TextStyle kTitleStyle{20, engine::kBlack, engine::kWhite};

    // The place of a button in two columns below the window's middle, counted from 0 in reading
    // order.
    static engine::Vec gridPlace(std::size_t index);

    _UserPictureBookData& _book = _user.pictureBook.pictureBookState;

    // --- The stage

    void addViewCharacter(Characters kind, unsigned weapon = 0);
    // Picks new characters even when the stage shows that kind.
    void renewViewCharacter(Characters kind);
    // Keeps the previous screen's characters, or adds the gallery's if the stage is empty.
    void keepViewCharacter();

    // --- Lists

    struct Entry
    {
        std::string caption;
        bool isOpen;  // otherwise the row is masked and takes no tap
        std::function<void()> choose;
        TextStyle style = kTitleStyle;
        const char* frame = picture::kRow;
    };
    // A talk's row: its title while it is open, or else question marks.
    static Entry talkEntry(const std::string& title, bool isOpen, std::function<void()> choose);
    // Plays a talk again, and then returns to this screen.
    void replay(const _DialogSubData& talk, const std::vector<_DialogData>& lines);
    RowList* addEntries(std::vector<Entry> entries, engine::Rect space = listSpace(),
                        RowList::Align align = RowList::Align::Middle);
    // Plays the press sound before `rows.chosen`, which isn't called while the screen is being
    // left.
    RowList* addList(RowList::Rows rows);

private:
    std::vector<Entry> _entries;
};
