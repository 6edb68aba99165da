#include "Classes/PictureBook/PictureBookDialogPlay.h"

#include "GameLibs/GameData/Places.h"
#include "engine/Log.h"

namespace {

constexpr int kDialogZ = 100;

Background backgroundOf(const _DialogSubData& talk)
{
    return {static_cast<unsigned>(talk.background),
            talk.backgroundFlag != 0 ? Background::Land : Background::Battle};
}

}  // namespace

void PictureBookDialogPlay::init()
{
    if (_book.talkLines.empty()) return openScreen(cameFrom());

    _stage->removeHeadLine();
    _stage->removeCharacter(kEverybody);
    _stage->resetBg(_book.talk.title.empty() ? kCountryBackground : backgroundOf(_book.talk));
    add(Dialog::create(_book.talkLines, {this, [this] { returnDungeonSelect(); }},
                       {.endMark = true}),
        kDialogZ);
}

void PictureBookDialogPlay::returnDungeonSelect()
{
    inDarkness([this] { sceneBefore(); });
}

void PictureBookDialogPlay::sceneBefore()
{
    engine::log("setSceneChangeFlg");
    openScreen(cameFrom());
}
