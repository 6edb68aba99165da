#include "Classes/PictureBook/DialogLists.h"
#include "Classes/PictureBook/EventPages.h"
#include "Classes/PictureBook/ItemPages.h"
#include "Classes/PictureBook/MonsterPages.h"
#include "Classes/PictureBook/PictureBook.h"
#include "Classes/PictureBook/PictureBookDialogPlay.h"
#include "Classes/PictureBook/PictureBookMainList.h"
#include "Classes/PictureBook/PictureBookMovie.h"
#include "Classes/PictureBook/QuestPages.h"
#include "GameLibs/GameData/Places.h"

ScreenTable PictureBook::screens()
{
    return {
        {place::kBookMainList, createScreen<PictureBookMainList>},
        {place::kBookMonsterTypeList, createScreen<PictureBookMonsterTypeList>},
        {place::kBookMonsterType, createScreen<PictureBookMonsterType>},
        {place::kBookItemList, createScreen<PictureBookItemList>},
        {place::kBookItemDetail, createScreen<PictureBookItemDetail>},
        {place::kBookDialogList, createScreen<PictureBookDialogList>},
        {place::kBookTutorialDialogList, createScreen<PictureBookTutrialDialogList>},
        {place::kBookDialogPlay, createScreen<PictureBookDialogPlay>},
        {place::kBookContinentSelect, createScreen<PictureBookContinentSelect>},
        {place::kBookAreaSelect, createScreen<PictureBookAreaSelect>},
        {place::kBookStoryDialogList, createScreen<PictureBookStoryDialogList>},
        {place::kBookOtherDialogList, createScreen<PictureBookOtherDialogList>},
        {place::kBookHeroDialogList, createScreen<PictureBookHeroDialogList>},
        {place::kBookEventList, createScreen<PictureBookEventList>},
        {place::kBookMonstersQuestList, createScreen<PictureBookMonstersQuestList>},
        {place::kBookMonstersQuest, createScreen<PictureBookMonstersQuest>},
        {place::kBookEventDialogList, createScreen<PictureBookEventDialogList>},
        {place::kBookMovie, createScreen<PictureBookMovie>},
        {place::kMonstersQuestEntryList, createScreen<MonstersQuestEntryList>},
    };
}
