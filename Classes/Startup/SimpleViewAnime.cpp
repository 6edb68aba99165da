#include "Classes/Startup/SimpleViewAnime.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr int kMain = 11;  // slots
constexpr int kLeaving = 12;
constexpr int kCurious = 13;
constexpr int kFirstOfMany = 100;
constexpr int kCharacterZ = 1;

constexpr int kCuriousChance = 10;  // one in so many
constexpr float kBesideForward = 65;
constexpr float kBesideBackward = -45;

constexpr float kDistance = 40;       // between many
constexpr float kLastOfMany = 0.85f;  // when the last one has its turn, as a part of the time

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
    cover().setVisible(false);  // the wall is another one here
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
    Character* const first = bring(id, kMain, {width() / 2 - width() / 4.5f, 0}, true);
    first->run(sequence(playLooped(Motion::Run), walkTo(kArriveSeconds, -width() / 4),
                        call(first, [first] { first->runRandAction(); })));
}

void SimpleViewAnime::switchCharacter(bool forward, unsigned id, unsigned curious)
{
    const float start = forward ? width() / 2 : -width();
    const float end = -width() / (forward ? 4.5f : 3.5f);
    if (getCharaData(kMain)) {
        leave(forward, width(), kLeaveSeconds);
        if (CPPMyStd::randInt(1, kCuriousChance) == kCuriousChance)
            lookIn(curious, forward, start, end);
    }
    Character* const next = bring(id, kMain, {start, 0}, forward);
    next->run(sequence(playLooped(Motion::Run), wait(kLeaveSeconds * 0.5f),
                       walkTo(kArriveSeconds, end), call(next, [next] { next->runRandAction(); })));
}

void SimpleViewAnime::leave(bool left, float way, float seconds)
{
    Character* const character = getCharaData(kMain);
    if (!character) return;
    moveCharacter(kMain, kLeaving);
    character->stopAction();
    character->setDirection(left);
    const float end = character->position().x + (left ? -way : way);
    character->run(sequence(playLooped(Motion::Run), walkTo(seconds, end), removeSelf()));
}

void SimpleViewAnime::lookIn(unsigned id, bool forward, float start, float end)
{
    const float beside = end + (forward ? kBesideForward : kBesideBackward);
    const float seconds = kArriveSeconds * 0.5f;
    bring(id, kCurious, {start, 0}, forward)
        ->run(sequence(playLooped(Motion::Run), wait(kLeaveSeconds * 0.3f), walkTo(seconds, beside),
                       playOnce(Motion::Fret), wait(0.5f), playLooped(Motion::Run),
                       faceLeft(!forward), walkTo(seconds, start), removeSelf()));
}

void SimpleViewAnime::showMenyCharacter(const std::vector<unsigned>& ids)
{
    constexpr float kCome = kManySeconds * 0.2f;
    constexpr float kStay = kManySeconds * 0.5f;
    leave(false, width(), kManySeconds * 0.1f);
    const int count = static_cast<int>(ids.size());
    for (int i = 0; i < count; ++i) {
        const float turn = kLastOfMany * static_cast<float>(i + 1) / static_cast<float>(count);
        const float place = -width() / 6.5f + static_cast<float>(i - count / 2) * kDistance;
        const unsigned id = ids[static_cast<std::size_t>(i)];
        bring(id, kFirstOfMany + i, {width() * 0.4f, 0}, true)
            ->run(sequence(playLooped(Motion::Run), wait(kManySeconds * 0.1f + kCome * turn),
                           walkTo(kCome * (1 - turn), place), playLooped(Motion::Stand),
                           wait(kStay * turn), turnAround(), playOnce(Motion::Stretch),
                           wait(kStay * (1 - turn)), faceLeft(false), playLooped(Motion::Run),
                           walkTo(kCome, width() * 0.4f + 50), removeSelf()));
    }
}
