#include "GameLibs/Common/MerchantStage.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Stage/WalkIn.h"

void showMarket(ViewAnime& stage, const std::string& headline)
{
    walkIn(stage, {.attendant = attendant::kMerchant});
    stage.addHeadline(headline);
    stage.resetBg(kMarketBackground);
}

void greet(ViewAnime& stage, const char* serifKey)
{
    stage.addCharacterFaceUp({attendant::kMerchant, serifText(serifKey)});
}
