#include "Classes/Land/MonsterList.h"

#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"

MonsterList::MonsterList()
    : MonsterListScreen({.list = ListKind::Box,
                         .headline = "MonsterBox",
                         .back = place::kMonsterMenu,
                         .listedRows = ListedRows::AtFirst})
{
}

// returnScene() would forget the list's offset.
void MonsterList::pushReturnButton()
{
    playSound(sound::kCancel);
    openScreen(place::kMonsterMenu);
}

void MonsterList::viewSelectMonster(unsigned uniqueId)
{
    const bool isFavorite = _user.monsters.find(uniqueId).favorite;
    const auto toggle = [this, uniqueId, isFavorite] {
        _user.monsters.favoriteUserMonster(uniqueId, !isFavorite);
        grid().reload();
    };
    viewMonsterDetailPopup(uniqueId);
    awaitYesNo({.yes = {this, toggle},
                .yesButton = isFavorite ? PopUpButton::FavoriteRemove : PopUpButton::FavoriteAdd,
                .noButton = PopUpButton::Return,
                .yesSound = sound::kPress});
}
