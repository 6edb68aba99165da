#include "Classes/Land/HaveItemScreens.h"
#include "Classes/Status/Presents/PresentReceive.h"
#include "Classes/Status/Presents/PresentSendMenu.h"
#include "Classes/Status/SendFeed/RareFeedIndex.h"
#include "Classes/Status/SendFeed/SendFeed.h"
#include "Classes/Status/Status.h"
#include "Classes/Status/Union/Invite.h"
#include "Classes/Status/Union/MyUnionList.h"
#include "Classes/Status/Union/UnionMenu.h"
#include "Classes/Status/Union/UnionRequestStatus.h"
#include "Classes/Status/Union/UnionSearch.h"
#include "Classes/Status/Union/UnionSearchID.h"
#include "Classes/Status/Union/UnionYell.h"

ScreenTable Status::screens()
{
    ScreenTable screens = {
        // One row for each screen.
        {place::kUnionMenu, createScreen<UnionMenu>},
        {place::kUnionSearch, createScreen<UnionSearch>},
        {place::kUnionSearchList, createScreen<UnionSearchList>},
        {place::kUnionSearchID, createScreen<UnionSearchID>},
        {place::kUnionSearchResult, createScreen<UnionSearchResult>},
        {place::kMyUnionList, createScreen<MyUnionList>},
        {place::kUnionRequestStatus, createScreen<UnionRequestStatus>},
        {place::kUnionYellIndex, createScreen<UnionYellIndex>},
        {place::kUnionYellList, createScreen<UnionYellList>},
        {place::kInviteIndex, createScreen<InviteIndex>},
        {place::kInviteFacebook, createScreen<InviteFacebook>},
        {place::kInviteTwitter, createScreen<InviteTwitter>},
        {place::kInviteLine, createScreen<InviteLine>},
        {place::kSendFeed, createScreen<SendFeed>},
        {place::kRareFeedIndex, createScreen<RareFeedIndex>},
        {place::kRareFeedFacebook, createScreen<RareFeedFacebook>},
        {place::kRareFeedTwitter, createScreen<RareFeedTwitter>},
        {place::kRareFeedLine, createScreen<RareFeedLine>},
        {place::kPresentUnionNull, createScreen<PresentUnionNull>},
        {place::kPresentSendMenu, createScreen<PresentSendMenu, Status>},
        {place::kPresentItemSelect, createScreen<PresentItemSelect, Status>},
        {place::kPresentReceive, createScreen<PresentReceive, Status>},
        {place::kPresentSendItemSelect, createScreen<PresentSendItemSelect, Status>},
    };
    const ScreenTable borrowed = haveItemScreens();
    screens.insert(screens.end(), borrowed.begin(), borrowed.end());
    return screens;
}
