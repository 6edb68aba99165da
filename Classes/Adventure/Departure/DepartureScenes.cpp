#include "Classes/Adventure/Departure/DepartureScenes.h"

#include "GameLibs/Common/RunParty.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Display.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

// The party lines up before the hero. Places are positions of the characters' nodes.
constexpr float kHeroX = 70;
constexpr float kFirstMemberX = 20;
constexpr float kMemberDistance = 50;
constexpr float kLineUpSeconds = 0.3f;
constexpr Vec kWayOut{400, 0};
constexpr float kWayOutSeconds = 0.5f;

constexpr struct
{
    Cast cast;
    Vec way;
    float seconds;
} kAttendants[] = {
    {{.id = attendant::kMerchant, .slot = 6, .at = {-260, 40}, .z = 11}, {110, -10}, 1},
    {{.id = attendant::kSmith, .slot = 7, .at = {-280, -10}, .z = 1}, {110, 0}, 0.3f},
};

void comeAndStay(Character& character, int motion, Vec way, float seconds)
{
    character.changeMotion(motion, true);
    character.run(sequence(moveBy(seconds, way),
                           call(&character, [&character] { character.runRandAction(); })));
}

void lineUp(Character& character, Vec place, const Action& inLine, int leavingMotion)
{
    character.setDirection(false);
    character.changeMotion(Motion::Run, true);
    character.run(sequence(moveTo(kLineUpSeconds, place), inLine, playLooped(leavingMotion),
                           moveBy(kWayOutSeconds, kWayOut)));
}

// A member listens, cheers or marches on the spot, and waits for its turn to follow.
Action awaitTurn(int rank)
{
    constexpr int kAnswers[] = {Motion::Stand, Motion::Cheer, Motion::March};
    const int answer = kAnswers[randInt(0, 2)];
    const float delay = answer == Motion::Stand ? 0.5f : static_cast<float>(randInt(1, 5)) / 10;
    return sequence(wait(delay), playOnce(answer), wait(1 - delay),
                    wait(0.4f + 0.1f * static_cast<float>(rank)));
}

}  // namespace

void welcomeGuest(CharacterStage& stage, const UserData& user)
{
    Cast guest = castOfGuest(user);
    if (guest.id == 0) return;
    const int members = user.parties.getPartyMonsterNum();
    const Vec way{-display().windowSize().width, 0};
    guest.at = getCharaBasePosition(members + 1, members) - way;
    guest.z = getCharaZOrder(members + 1, members);
    guest.facesLeft = true;
    comeAndStay(*stage.addCharacter(guest), Motion::Run, way, 1);
}

void walkOff(CharacterStage& stage)
{
    stage.charaStopAction(kEverybody);
    Character* const hero = stage.getCharaData(kHeroSlot);
    if (!hero) return;
    const float y = hero->position().y;
    lineUp(*hero, {kHeroX, y},
           sequence(turnAround(), wait(0.1f), playOnce(Motion::Cheer), wait(0.5f),
                    playOnce(Motion::Stretch), wait(0.2f), turnAround(), wait(0.5f)),
           Motion::Run);

    int rank = 0;
    for (int slot = 1; slot <= kGuestSlot; ++slot) {
        Character* const member = stage.getCharaData(slot);
        if (!member) continue;
        const Action inLine = awaitTurn(rank);
        const bool leavesCheering = slot == kGuestSlot && randInt(1, 10) == 3;
        lineUp(*member, {kFirstMemberX - kMemberDistance * static_cast<float>(rank++), y}, inLine,
               leavesCheering ? Motion::Cheer : Motion::Run);
    }
    for (const auto& [cast, way, seconds] : kAttendants) {
        comeAndStay(*stage.addCharacter(cast), Motion::Walk, way, seconds);
    }
}
