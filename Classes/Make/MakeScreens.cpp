#include "Classes/Make/IndividualItem.h"
#include "Classes/Make/IndividualRefineItem.h"
#include "Classes/Make/Make.h"
#include "Classes/Make/MakeMain.h"
#include "Classes/Make/MakingItem.h"
#include "Classes/Make/SelectItem.h"
#include "Classes/Make/SelectMakeCategory.h"
#include "Classes/Make/SelectMakeSlot.h"
#include "Classes/Make/SelectMakeType.h"
#include "Classes/Make/SelectMaterialWeapon.h"
#include "Classes/Make/SelectRefineItem.h"
#include "Classes/Make/SelectRefineType.h"
#include "Classes/Make/SelectSellItem.h"
#include "Classes/Make/SelectSellType.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Make::screens()
{
    return {
        {place::kMakeMain, createScreen<MakeMain>},
        {place::kSelectMakeSlot, createScreen<SelectMakeSlot>},
        {place::kSelectMakeType, createScreen<SelectMakeType>},
        {place::kSelectItem, createScreen<SelectItem>},
        {place::kIndividualItem, createScreen<IndividualItem>},
        {place::kMakingItem, createScreen<MakingItem>},
        {place::kSelectRefineType, createScreen<SelectRefineType>},
        {place::kSelectRefineItem, createScreen<SelectRefineItem>},
        {place::kIndividualRefineItem, createScreen<IndividualRefineItem>},
        {place::kSelectSellType, createScreen<SelectSellType>},
        {place::kSelectSellItem, createScreen<SelectSellItem>},
        {place::kSelectMaterialWeapon, createScreen<SelectMaterialWeapon>},
        {place::kSelectMakeCategory, createScreen<SelectMakeCategory>},
    };
}
