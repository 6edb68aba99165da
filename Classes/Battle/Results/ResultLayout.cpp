#include "Classes/Battle/Results/ResultLayout.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kFirstMemberX = -120;
constexpr float kMemberSpacing = 50;

}  // namespace

Vec resultPanelPlace()
{
    return {display().windowSize().width / 2, (stageBottom() + kFooterHeight) / 2};
}

MenuItem* addNextButton(Node& screen, Call<> press)
{
    MenuItem* const next = addButton(*screen.add(make<Menu>()),
                                     {picture::kRow, generalText("Next")}, {}, std::move(press));
    next->setPosition(display().windowSize().width / 2,
                      next->size().height / 2 + tallScreenOffset());
    return next;
}

void addResultParty(ViewAnime& stage, const UserData& user)
{
    stage.addCharacter(kHeroOfParty);
    const _PartyData::Row& party = user.parties.data().row();
    for (int place = 0; place < _PartyData::kPlaces; ++place) {
        const _UserMonsterData& monster = user.monsters.find(memberIn(party[place]));
        if (monster.monsterId == 0) continue;
        stage.addCharacter({.id = shownMonster(monster),
                            .slot = place + 1,
                            .at = {kFirstMemberX + kMemberSpacing * static_cast<float>(place), 0},
                            .z = getCharaZOrder(_PartyData::kPlaces + 1, place)});
    }
}
