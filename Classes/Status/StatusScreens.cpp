#include "Classes/Land/HaveItem.h"
#include "Classes/Status/Help.h"
#include "Classes/Status/Mail.h"
#include "Classes/Status/Notices.h"
#include "Classes/Status/Option.h"
#include "Classes/Status/PanelMission.h"
#include "Classes/Status/Presents/PresentReceive.h"
#include "Classes/Status/Presents/PresentSendMenu.h"
#include "Classes/Status/Ranking.h"
#include "Classes/Status/SendFeed/RareFeedIndex.h"
#include "Classes/Status/SendFeed/SendFeed.h"
#include "Classes/Status/SerialCode.h"
#include "Classes/Status/Slot/LoginBonus.h"
#include "Classes/Status/Status.h"
#include "Classes/Status/StatusMenu.h"
#include "Classes/Status/StatusView.h"
#include "Classes/Status/Union/Invite.h"
#include "Classes/Status/Union/MyUnionList.h"
#include "Classes/Status/Union/UnionMenu.h"
#include "Classes/Status/Union/UnionRequestStatus.h"
#include "Classes/Status/Union/UnionSearch.h"
#include "Classes/Status/Union/UnionSearchID.h"
#include "Classes/Status/Union/UnionYell.h"
#include "Classes/csvData/HelpMaster.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Status::screens()
{
    ScreenTable screens = {
        {place::kStatusMenu, createScreen<StatusMenu>},
        {place::kInfoList, createScreen<InfoList, Status>},
        {place::kStatusView, createScreen<StatusView>},
        {place::kTitleSelect, createScreen<TitleSelect>},
        {place::kMailList, createScreen<MailList, Status>},
        {place::kMailDetail, createScreen<MailDetail, Status>},
        {place::kUnionMenu, createScreen<UnionMenu>},
        {place::kUnionSearch, createScreen<UnionSearch>},
        {place::kUnionSearchList, createScreen<UnionSearchList>},
        {place::kUnionSearchID, createScreen<UnionSearchID>},
        {place::kUnionSearchResult, createScreen<UnionSearchResult>},
        {place::kMyUnionList, createScreen<MyUnionList>},
        {place::kUnionRequestStatus, createScreen<UnionRequestStatus>},
        {place::kHelpList, createScreen<HelpList, Status>},
        {place::kHelpDetail, createScreen<HelpDetail, Status>},
        {place::kSendFeed, createScreen<SendFeed>},
        {place::kInfoDetail, createScreen<InfoDetail, Status>},
        {place::kOption, createScreen<Option>},
        {place::kUnionYellIndex, createScreen<UnionYellIndex>},
        {place::kUnionYellList, createScreen<UnionYellList>},
        {place::kSlot, createScreen<LoginBonus>},
        {place::kHelpList2, createScreen<HelpList2, Status>},
        {place::kMaterialSlot, createScreen<LoginBonus>},
        {place::kSerialCode, createScreen<SerialCode>},
        {place::kBugInfo, createScreen<BugInfo, Status>},
        {place::kInviteIndex, createScreen<InviteIndex>},
        {place::kInviteFacebook, createScreen<InviteFacebook>},
        {place::kInviteTwitter, createScreen<InviteTwitter>},
        {place::kInviteLine, createScreen<InviteLine>},
        {place::kStatusOthers, createScreen<StatusOthers>},
        {place::kRewardList, createScreen<RewardList>},
        {place::kRanking, createScreen<Ranking>},
        {place::kRareFeedIndex, createScreen<RareFeedIndex>},
        {place::kRareFeedFacebook, createScreen<RareFeedFacebook>},
        {place::kRareFeedTwitter, createScreen<RareFeedTwitter>},
        {place::kRareFeedLine, createScreen<RareFeedLine>},
        {place::kPaymentRecord, createScreen<PaymentRecord>},
        {place::kUsePolicy, createScreen<UsePolicy>},
        {place::kPresentUnionNull, createScreen<PresentUnionNull>},
        {place::kPresentSendMenu, createScreen<PresentSendMenu, Status>},
        {place::kPresentItemSelect, createScreen<PresentItemSelect, Status>},
        {place::kPresentReceive, createScreen<PresentReceive, Status>},
        {place::kPresentSendItemSelect, createScreen<PresentSendItemSelect, Status>},
        {place::kPanelMission, createScreen<PanelMission>},
    };
    const ScreenTable borrowed = haveItemScreens();
    screens.insert(screens.end(), borrowed.begin(), borrowed.end());
    return screens;
}

void Status::leave()
{
    Scene::leave();
    HelpMaster::releaseAll();
}
