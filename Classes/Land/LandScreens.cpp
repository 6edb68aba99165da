#include "Classes/Land/Compose.h"
#include "Classes/Land/DressUp.h"
#include "Classes/Land/EditParty.h"
#include "Classes/Land/Equip.h"
#include "Classes/Land/Evol.h"
#include "Classes/Land/EvolBranch.h"
#include "Classes/Land/Extension.h"
#include "Classes/Land/HaveItem.h"
#include "Classes/Land/InputName.h"
#include "Classes/Land/Land.h"
#include "Classes/Land/LandMenu.h"
#include "Classes/Land/MonsterDetail.h"
#include "Classes/Land/MonsterList.h"
#include "Classes/Land/MonsterMenu.h"
#include "Classes/Land/NameScreen.h"
#include "Classes/Land/OrganizeDirection.h"
#include "Classes/Land/SelectEquip.h"
#include "Classes/Land/SelectParty.h"
#include "Classes/Land/SelectScreens.h"
#include "Classes/Land/SellMonster.h"
#include "Classes/Land/Special.h"
#include "Classes/Land/StampScene.h"
#include "Classes/Land/StyleChange.h"
#include "Classes/Land/TutorialEnd.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Land::screens()
{
    return {
        {place::kLandMenu, createScreen<LandMenu>},
        {place::kMonsterMenu, createScreen<MonsterMenu>},
        {place::kEditParty, createScreen<EditParty, Land>},
        {place::kSelectParty, createScreen<SelectParty>},
        {place::kMonsterDetail, createScreen<MonsterDetail>},
        {place::kSellMonster, createScreen<SellMonster>},
        {place::kMonsterList, createScreen<MonsterList>},
        {place::kEquip, createScreen<Equip>},
        {place::kSelectEquip, createScreen<SelectEquip>},
        {place::kOrganizeDirection, createScreen<OrganizeDirection, Land>},
        {place::kHaveItemType, createScreen<HaveItemType>},
        {place::kHaveItemList, createScreen<HaveItemList>},
        {place::kHaveItemDetail, createScreen<HaveItemDetail>},
        {place::kInputName, createScreen<InputName>},
        {place::kTutorialEnd, createScreen<TutorialEnd>},
        {place::kChangeName, createScreen<ChangeName>},
        {place::kStamp, createScreen<StampScene>},
        {place::kCompose, createScreen<Compose>},
        {place::kSelectBase, createScreen<SelectBase>},
        {place::kSelectCompose, createScreen<SelectCompose>},
        {place::kSpecial, createScreen<Special>},
        {place::kSelectSpecial, createScreen<SelectSpecial>},
        {place::kExtension, createScreen<Extension>},
        {place::kDressUp, createScreen<DressUp>},
        {place::kAvatarDetail, createScreen<AvatarDetail>},
        {place::kEvol, createScreen<Evol>},
        {place::kSelectEvol, createScreen<SelectEvol>},
        {place::kEvolBranch, createScreen<EvolBranch>},
        {place::kSelectStyle, createScreen<SelectStyle>},
        {place::kStyleChange, createScreen<StyleChange>},
    };
}
