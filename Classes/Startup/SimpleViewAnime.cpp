#include "Classes/Startup/SimpleViewAnime.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr int kMainSlot = 11;
constexpr int kLeavingSlot = 12;
constexpr int kCompanionSlot = 13;
constexpr int kFirstCrowdSlot = 100;
constexpr int kCharacterZ = 1;

// The companion looks in at one change in so many, beside the new character's place.
constexpr int kCompanionChance = 10;
constexpr float kCompanionForwardX = 65;
constexpr float kCompanionBackwardX = -45;
constexpr float kCompanionStaySeconds = 0.5f;

constexpr float kCrowdSpacing = 40;
constexpr float kCrowdExitMargin = 50;
constexpr float kLastTurnPart = 0.85f;  // of a phase's time, when the crowd's last member acts

float width()
{
    return display().windowSize().width;
}

Action walkTo(float seconds, float x)
{
    return moveTo(seconds, {x, Character::CHARA_CORRECT_POSITIONY});
}

}  // namespace

SimpleViewAnime::SimpleViewAnime()
{
    setPosition(width() / 2, display().windowSize().height - kStageHeight / 2);
    cover().setVisible(false);  // the loading screen has a background of its own
    setCurtainLow();
    schedule(&SimpleViewAnime::proc);
}

Character* SimpleViewAnime::bring(unsigned id, int slot, Vec at, bool facesLeft)
{
    return addCharacter(
        {.id = id, .slot = slot, .at = at, .z = kCharacterZ, .facesLeft = facesLeft, .image = id});
}

void SimpleViewAnime::addFirst(unsigned id)
{
    Character* const first = bring(id, kMainSlot, {width() / 2 - width() / 4.5f, 0}, true);
    first->run(sequence(playLooped(Motion::Run), walkTo(kArriveSeconds, -width() / 4),
                        call(first, [first] { first->runRandAction(); })));
}

void SimpleViewAnime::switchCharacter(bool forward, unsigned id, unsigned companion)
{
    const float start = forward ? width() / 2 : -width();
    const float end = -width() / (forward ? 4.5f : 3.5f);
    if (getCharaData(kMainSlot)) {
        sendOff(forward, width(), kLeaveSeconds);
        if (CPPMyStd::randInt(1, kCompanionChance) == kCompanionChance)
            lookIn(companion, forward, start, end);
    }
    Character* const next = bring(id, kMainSlot, {start, 0}, forward);
    next->run(sequence(playLooped(Motion::Run), wait(kLeaveSeconds * 0.5f),
                       walkTo(kArriveSeconds, end), call(next, [next] { next->runRandAction(); })));
}

void SimpleViewAnime::sendOff(bool left, float distance, float seconds)
{
    Character* const character = getCharaData(kMainSlot);
    if (!character) return;
    moveCharacter(kMainSlot, kLeavingSlot);
    character->stopAction();
    character->setDirection(left);
    const float end = character->position().x + (left ? -distance : distance);
    character->run(sequence(playLooped(Motion::Run), walkTo(seconds, end), removeSelf()));
}

void SimpleViewAnime::lookIn(unsigned id, bool forward, float start, float end)
{
    const float beside = end + (forward ? kCompanionForwardX : kCompanionBackwardX);
    const float seconds = kArriveSeconds * 0.5f;
    bring(id, kCompanionSlot, {start, 0}, forward)
        ->run(sequence(playLooped(Motion::Run), wait(kLeaveSeconds * 0.3f), walkTo(seconds, beside),
                       playOnce(Motion::Fret), wait(kCompanionStaySeconds), playLooped(Motion::Run),
                       faceLeft(!forward), walkTo(seconds, start), removeSelf()));
}

void SimpleViewAnime::showMenyCharacter(const std::vector<unsigned>& ids)
{
    constexpr float kComeSeconds = kManySeconds * 0.2f;
    constexpr float kStaySeconds = kManySeconds * 0.5f;
    sendOff(false, width(), kManySeconds * 0.1f);
    const int count = static_cast<int>(ids.size());
    for (int i = 0; i < count; ++i) {
        const float turn = kLastTurnPart * static_cast<float>(i + 1) / static_cast<float>(count);
        const float place = -width() / 6.5f + static_cast<float>(i - count / 2) * kCrowdSpacing;
        const unsigned id = ids[static_cast<std::size_t>(i)];
        bring(id, kFirstCrowdSlot + i, {width() * 0.4f, 0}, true)
            ->run(sequence(playLooped(Motion::Run), wait(kManySeconds * 0.1f + kComeSeconds * turn),
                           walkTo(kComeSeconds * (1 - turn), place), playLooped(Motion::Stand),
                           wait(kStaySeconds * turn), turnAround(), playOnce(Motion::Stretch),
                           wait(kStaySeconds * (1 - turn)), faceLeft(false),
                           playLooped(Motion::Run),
                           walkTo(kComeSeconds, width() * 0.4f + kCrowdExitMargin), removeSelf()));
    }
}
