#pragma once

#include "GameLibs/GameData/Place.h"

// Every screen, mostly under the name of its class.
namespace place {

inline constexpr Place kTitle{area::kTitle, 0};
inline constexpr Place kOpening{area::kOpening, 0};
inline constexpr Place kHome{area::kHome, 0};

// --- Adventure, with its battles

inline constexpr Place kContinentSelect{area::kAdventure, 0};
inline constexpr Place kAreaSelect{area::kAdventure, 1};
inline constexpr Place kEventAreaSelect{area::kAdventure, 2};
inline constexpr Place kDungeonSelect{area::kAdventure, 3};
inline constexpr Place kGuestList{area::kAdventure, 4};
inline constexpr Place kGuestStatus{area::kAdventure, 5};
inline constexpr Place kStartCheck{area::kAdventure, 6};
inline constexpr Place kDungeonEntry{area::kAdventure, 7};
inline constexpr Place kBattle{area::kAdventure, 8};
inline constexpr Place kBattleResultMonster{area::kAdventure, 9};
inline constexpr Place kBattleResultTreasure{area::kAdventure, 10};
inline constexpr Place kBattleResultBonus{area::kAdventure, 11};
inline constexpr Place kAdventureDialog{area::kAdventure, 12};
inline constexpr Place kAdventureAgain{area::kAdventure, 13};  // rebuilds the current screen
inline constexpr Place kMonstersQuestSelect{area::kAdventure, 14};
inline constexpr Place kEventTrade{area::kAdventure, 15};
inline constexpr Place kEventGacha{area::kAdventure, 16};

// --- Story scenes, hosted by the adventure

inline constexpr Place kOpeningPage{area::kAdventure, 100};
inline constexpr Place kEpisode1{area::kAdventure, 101};
inline constexpr Place kEpisode2{area::kAdventure, 102};
inline constexpr Place kEpisode3{area::kAdventure, 103};
inline constexpr Place kEpisode4{area::kAdventure, 104};
inline constexpr Place kEpisode5{area::kAdventure, 105};
inline constexpr Place kEpilogue{area::kAdventure, 200};
inline constexpr Place kOpening2{area::kAdventure, 201};
inline constexpr Place kEpisode2of2{area::kAdventure, 202};
inline constexpr Place kEpisode2of3{area::kAdventure, 203};
inline constexpr Place kEpisode2of4{area::kAdventure, 204};
inline constexpr Place kEpisode2of5{area::kAdventure, 205};
inline constexpr Place kEpilogue2{area::kAdventure, 206};
inline constexpr Place kOpening3{area::kAdventure, 301};
inline constexpr Place kEpisode3of2{area::kAdventure, 302};
inline constexpr Place kEpisode3of3{area::kAdventure, 303};
inline constexpr Place kEpisode3of4{area::kAdventure, 304};
inline constexpr Place kEpisode3of5{area::kAdventure, 305};
inline constexpr Place kEpisode3of6{area::kAdventure, 306};
inline constexpr Place kEpilogue3{area::kAdventure, 307};
inline constexpr Place kOpening4{area::kAdventure, 401};
inline constexpr Place kEpisode4of2{area::kAdventure, 402};
inline constexpr Place kEpisode4of3{area::kAdventure, 403};
inline constexpr Place kEpisode4of4{area::kAdventure, 404};
inline constexpr Place kEpisode4of5{area::kAdventure, 405};
inline constexpr Place kEpilogue4{area::kAdventure, 406};

// --- Workshop

inline constexpr Place kMakeMain{area::kWorkshop, 0};
inline constexpr Place kSelectMakeSlot{area::kWorkshop, 1};
inline constexpr Place kSelectMakeType{area::kWorkshop, 2};
inline constexpr Place kSelectItem{area::kWorkshop, 3};
inline constexpr Place kIndividualItem{area::kWorkshop, 4};
inline constexpr Place kMakingItem{area::kWorkshop, 5};
inline constexpr Place kSelectRefineType{area::kWorkshop, 6};
inline constexpr Place kSelectRefineItem{area::kWorkshop, 7};
inline constexpr Place kIndividualRefineItem{area::kWorkshop, 8};
inline constexpr Place kSelectSellType{area::kWorkshop, 9};
inline constexpr Place kSelectSellItem{area::kWorkshop, 10};
inline constexpr Place kSelectMaterialWeapon{area::kWorkshop, 11};
inline constexpr Place kSelectMakeCategory{area::kWorkshop, 12};

// --- Land

inline constexpr Place kLandMenu{area::kLand, 0};
inline constexpr Place kMonsterMenu{area::kLand, 1};
inline constexpr Place kEditParty{area::kLand, 2};
inline constexpr Place kSelectParty{area::kLand, 3};
inline constexpr Place kMonsterDetail{area::kLand, 4};
inline constexpr Place kCompose{area::kLand, 5};  // fusion
inline constexpr Place kSelectBase{area::kLand, 6};
inline constexpr Place kSelectCompose{area::kLand, 7};
inline constexpr Place kSpecial{area::kLand, 8};  // change of the special skill
inline constexpr Place kSelectSpecial{area::kLand, 9};
inline constexpr Place kSellMonster{area::kLand, 10};
inline constexpr Place kMonsterList{area::kLand, 11};
inline constexpr Place kExtension{area::kLand, 12};
inline constexpr Place kEquip{area::kLand, 13};
inline constexpr Place kInputName{area::kLand, 14};
inline constexpr Place kSelectEquip{area::kLand, 15};
inline constexpr Place kTutorialEnd{area::kLand, 16};
inline constexpr Place kChangeName{area::kLand, 17};
inline constexpr Place kOrganizeDirection{area::kLand, 18};
inline constexpr Place kDressUp{area::kLand, 19};
inline constexpr Place kAvatarDetail{area::kLand, 20};
inline constexpr Place kStamp{area::kLand, 21};
inline constexpr Place kEvol{area::kLand, 22};
inline constexpr Place kSelectEvol{area::kLand, 23};
inline constexpr Place kEvolBranch{area::kLand, 24};
inline constexpr Place kSelectStyle{area::kLand, 25};
inline constexpr Place kStyleChange{area::kLand, 26};
inline constexpr Place kHaveItemType{area::kLand, 27};
inline constexpr Place kHaveItemList{area::kLand, 28};
inline constexpr Place kHaveItemDetail{area::kLand, 29};

// --- Market

inline constexpr Place kMarketMenu{area::kMarket, 0};
inline constexpr Place kSummonMonster{area::kMarket, 1};
inline constexpr Place kStoneBuy{area::kMarket, 2};
inline constexpr Place kGachaPointTrade{area::kMarket, 3};
inline constexpr Place kSpecialItemBuy{area::kMarket, 4};
inline constexpr Place kSummonMonsterLoading{area::kMarket, 5};
inline constexpr Place kSummonMonsterCatalog{area::kMarket, 6};
inline constexpr Place kSummonMonsterAnimation{area::kMarket, 7};
inline constexpr Place kSoulTrade{area::kMarket, 8};

// --- Status and community

inline constexpr Place kStatusMenu{area::kStatus, 0};
inline constexpr Place kInfoList{area::kStatus, 3};
inline constexpr Place kStatusView{area::kStatus, 4};
inline constexpr Place kTitleSelect{area::kStatus, 5};
inline constexpr Place kMailList{area::kStatus, 6};
inline constexpr Place kMailDetail{area::kStatus, 7};
inline constexpr Place kStatusItemType{area::kStatus, 8};  // the land's item screens, borrowed
inline constexpr Place kStatusItemList{area::kStatus, 9};
inline constexpr Place kStatusItemDetail{area::kStatus, 10};
inline constexpr Place kUnionMenu{area::kStatus, 11};
inline constexpr Place kUnionSearch{area::kStatus, 12};
inline constexpr Place kUnionSearchList{area::kStatus, 13};
inline constexpr Place kUnionSearchID{area::kStatus, 14};
inline constexpr Place kUnionSearchResult{area::kStatus, 15};
inline constexpr Place kMyUnionList{area::kStatus, 16};
inline constexpr Place kUnionRequestStatus{area::kStatus, 18};
inline constexpr Place kHelpList{area::kStatus, 19};
inline constexpr Place kHelpDetail{area::kStatus, 20};
inline constexpr Place kSendFeed{area::kStatus, 21};
inline constexpr Place kInfoDetail{area::kStatus, 22};
inline constexpr Place kOption{area::kStatus, 24};
inline constexpr Place kUnionYellIndex{area::kStatus, 26};
inline constexpr Place kUnionYellList{area::kStatus, 27};
inline constexpr Place kSlot{area::kStatus, 28};  // the log-in slot
inline constexpr Place kHelpList2{area::kStatus, 29};
inline constexpr Place kMaterialSlot{area::kStatus, 30};
inline constexpr Place kSerialCode{area::kStatus, 31};
inline constexpr Place kBugInfo{area::kStatus, 32};
inline constexpr Place kInviteIndex{area::kStatus, 33};
inline constexpr Place kInviteFacebook{area::kStatus, 34};
inline constexpr Place kInviteTwitter{area::kStatus, 35};
inline constexpr Place kInviteLine{area::kStatus, 36};
inline constexpr Place kStatusOthers{area::kStatus, 37};
inline constexpr Place kRewardList{area::kStatus, 38};
inline constexpr Place kRanking{area::kStatus, 39};
inline constexpr Place kRareFeedIndex{area::kStatus, 40};
inline constexpr Place kRareFeedFacebook{area::kStatus, 41};
inline constexpr Place kRareFeedTwitter{area::kStatus, 42};
inline constexpr Place kRareFeedLine{area::kStatus, 43};
inline constexpr Place kPaymentRecord{area::kStatus, 44};
inline constexpr Place kUsePolicy{area::kStatus, 45};
inline constexpr Place kPresentUnionNull{area::kStatus, 46};
inline constexpr Place kPresentSendMenu{area::kStatus, 47};
inline constexpr Place kPresentItemSelect{area::kStatus, 48};
inline constexpr Place kPresentReceive{area::kStatus, 49};
inline constexpr Place kPresentSendItemSelect{area::kStatus, 50};
inline constexpr Place kPanelMission{area::kStatus, 51};

// --- Picture book

inline constexpr Place kBookMainList{area::kPictureBook, 0};
inline constexpr Place kBookMonsterTypeList{area::kPictureBook, 2};
inline constexpr Place kBookMonsterType{area::kPictureBook, 3};
inline constexpr Place kBookItemList{area::kPictureBook, 4};
inline constexpr Place kBookItemDetail{area::kPictureBook, 5};
inline constexpr Place kBookDialogList{area::kPictureBook, 6};
inline constexpr Place kBookTutorialDialogList{area::kPictureBook, 7};
inline constexpr Place kBookDialogPlay{area::kPictureBook, 8};
inline constexpr Place kBookContinentSelect{area::kPictureBook, 9};
inline constexpr Place kBookAreaSelect{area::kPictureBook, 10};
inline constexpr Place kBookStoryDialogList{area::kPictureBook, 11};
inline constexpr Place kBookOtherDialogList{area::kPictureBook, 12};
inline constexpr Place kBookHeroDialogList{area::kPictureBook, 13};
inline constexpr Place kBookEventList{area::kPictureBook, 14};
inline constexpr Place kBookMonstersQuestList{area::kPictureBook, 20};
inline constexpr Place kBookMonstersQuest{area::kPictureBook, 21};
inline constexpr Place kBookEventDialogList{area::kPictureBook, 22};
inline constexpr Place kBookMovie{area::kPictureBook, 23};
inline constexpr Place kMonstersQuestEntryList{area::kPictureBook, 24};

constexpr bool isStory(Place place)
{
    return place == kOpening ||
           (place.scene == area::kAdventure && place.subScreen >= kOpeningPage.subScreen);
}

}  // namespace place
