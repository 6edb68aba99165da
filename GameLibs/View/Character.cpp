#include "GameLibs/View/Character.h"

#include <cstdio>
#include <cstring>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/CharacterStage.h"
#include "GameLibs/View/Effects.h"
#include "GameLibs/View/Sound.h"
#include "engine/Display.h"
#include "engine/Files.h"

using namespace engine;

namespace {

constexpr unsigned kHero = 1;
constexpr unsigned kSmith = 4;
constexpr unsigned kGuises = 19;  // guise 2 is character 21
constexpr int kWithObject = 2;    // kind
constexpr float kTurnSeconds = 0.15f;
constexpr float kStepSeconds = 0.1f;

// --- What happens in the middle of a motion. Battles wait for the counts.

enum Mark { kThrows = 1, kSwishes = 2, kHits = 4, kCounts = 8, kSplashes = 16 };

struct Moment
{
    int motion;
    float part;
    int marks;
};
constexpr Moment kOrdinaryMoments[] = {
    {Motion::Throw, 0.45f, kThrows | kSwishes},
    {Motion::Lunge, 0.35f, kHits},
};
constexpr Moment kHeroMoments[] = {
    {Motion::HeroThrow, 0.30f, kSwishes}, {Motion::HeroThrow, 0.33f, kSplashes},
    {Motion::HeroThrow, 0.37f, kSwishes}, {Motion::HeroThrow, 0.40f, kSplashes},
    {Motion::HeroThrow, 0.46f, kSwishes}, {Motion::HeroThrow, 0.49f, kSplashes},
    {Motion::HeroThrow, 0.67f, kSwishes}, {Motion::HeroThrow, 0.78f, kHits},
};
constexpr Moment kSmithMoments[] = {{18, 0.78f, kCounts}, {20, 0.78f, kCounts}};

// Each tribe has an attack and, but for humans, a stronger one that takes the same time.
struct Attack
{
    const char* tribe;
    std::vector<int> motions;
    float hit;
    std::vector<float> counts;
};
const Attack kAttacks[] = {
    {"MONSTER_TYPE_UNDEAD", {22, 35}, 0.43f, {0.89f, 0.91f}},
    {"MONSTER_TYPE_DEVIL", {23, 36}, 0.37f, {0.85f, 0.92f}},
    {"MONSTER_TYPE_SPECTER", {24, 37}, 0.44f, {0.90f, 0.91f}},
    {"MONSTER_TYPE_BEELZEBUB", {25, 38}, 0.41f, {0.93f, 0.97f}},
    {"MONSTER_TYPE_MACHINE", {26, 39}, 0.58f, {0.18f, 0.40f, 0.90f}},
    {"MONSTER_TYPE_HUMAN", {33}, 0.69f, {0.91f, 0.96f}},
};

// --- What begins together with a motion

struct Start
{
    int kind;
    int motion;
    unsigned effect;  // 0: none
    float step = 0;   // to the right
    float back = 0;   // from the enemy
};
constexpr Start kStarts[] = {
    {0, 16, 5},
    {0, 22, 8},
    {0, 23, 9, -20},
    {0, 24, 10},
    {0, 25, 11, 0, 90},
    {0, 26, 12},
    {0, 33, 5},
    {0, 35, 47},
    {0, 36, 48, -20},
    {0, 37, 49},
    {0, 38, 50, 0, 90},
    {0, 39, 51},
    {0, Motion::Lunge, 0, 0, 90},
    {1, 3, 13},
    {3, 6, 13},
    {3, 7, 44},
    {3, 7, 45},
    {4, 8, 13},
    {5, 4, 13},
};
constexpr unsigned kThrowEffect = 1;
constexpr int kOfferMotion = 34;  // with the item in its hand

// Kind 2 uses all that belongs to kind 0.
int basicKind(int kind)
{
    return kind == kWithObject ? 0 : kind;
}

// After these a character stays as it is.
bool isLastMotion(int kind, int motion)
{
    switch (basicKind(kind)) {
        case 0:
            return motion == Motion::FallForward || motion == Motion::FallBack ||
                   motion == Motion::Despair;
        case 3:
            return motion == 9;
        case 5:
            return motion == 8;
        default:
            return motion == 7;
    }
}

// --- Pictures

unsigned shownId(const Cast& cast)
{
    if (cast.id != kHero) return cast.id;
    const unsigned avatar = cast.avatar != 0 ? cast.avatar : UserData::getInstance().me.avatarId;
    return avatar <= 1 ? kHero : avatar + kGuises;
}

// A format from a table is filled only if it asks for one number and nothing else.
std::string fill(const std::string& format, unsigned number)
{
    const std::size_t at = format.find('%');
    const std::size_t letter = format.find_first_not_of("0123456789", at + 1);
    const bool asks = at != format.npos && letter != format.npos &&
                      std::strchr("diu", format[letter]) && format.find('%', letter) == format.npos;
    if (!asks) return format;
    char text[100];
    std::snprintf(text, sizeof text, format.c_str(), number);
    return text;
}

}  // namespace

Character::Character(CharacterStage& stage, const Cast& cast) : _stage(stage)
{
    const unsigned id = shownId(cast);
    const _CharacterData& monster = MasterData::getInstance().monsters.find(id);
    _kind = monster.presentation;
    _looks = &MasterData::getInstance().motions.find(_kind);
    setSize(_looks->size);
    setCharacterPosition(cast.at);

    _animation = add(make<MySuperAnimNode>(_looks->animation));
    const float pixels = display().contentScale();
    _animation->setSize(size().width * pixels, size().height * pixels);
    _animation->setAnchor(0.5f, 0);
    _animation->setPosition(size().width / 2, 0);
    _animation->onSectionEnd({this, [this] { advanceAnimationWrap(); }});
    _animation->onTimeEvent({this, [this](int marks) { timeEvent(marks); }});

    dress(monster.image, cast.weapon);
    registerMoments(id, monster.tribe());
    setDirection(cast.facesLeft);
    changeMotion(Motion::Stand, true);
}

void Character::setCharacterPosition(Vec place)
{
    setPosition(place + Vec{0, CHARA_CORRECT_POSITIONY});
}

void Character::dress(unsigned image, unsigned weapon)
{
    for (const auto& [key, part] : _looks->parts) {
        if (part.type != SacPartsInfo::Body) continue;
        const bool isFilled = part.isNumbered && (key != "Object" || _kind == kWithObject);
        const std::string name = isFilled ? fill(part.picture, image) : part.picture;
        const std::string folder = "image/character/character/" + std::to_string(image) + "/";
        showPart(key, files::find(name) ? name : folder + name);
    }
    if (const auto picture = findPicture(kWeaponInHand, weapon)) {
        showPart("Weapon", picture->name());
    }
}

// Without a picture the part shows its own again.
void Character::showPart(const std::string& key, const std::string& picture)
{
    const auto part = _looks->parts.find(key);
    if (part != _looks->parts.end()) _animation->replaceSprite(part->second.sprite, picture);
}

// --- Motions

void Character::changeMotion(int motion, bool loop, int next, bool nextLoops)
{
    if (motion != _motion) _repeats = 0;
    _motion = motion;
    _next = next;
    _nextLoops = nextLoops;
    _count = 0;
    _reportedCount = -1;
    hasHit = false;

    const std::string& label = valueAt(_looks->labels, motion);
    if (label.empty()) return;
    _animation->startAnimation(loop, {label});
    if (_repeats == 0) beginEffects();
}

void Character::advanceAnimationWrap()
{
    using Then = MySuperAnimNode::Then;
    const Then then = _animation->advanceAnimation();
    const bool steppedAside = _motion == 23 || _motion == 36;
    if (basicKind(_kind) == 0 && steppedAside) run(moveBy(kStepSeconds, {10, 0}));
    if (then == Then::SameAgain) ++_repeats;
    if (then != Then::Nothing) return;

    endEffects();
    if (isLastMotion(_kind, _motion)) return;
    const bool stands = _looks->motion(_motion).endsStanding();
    const int next = stands ? Motion::Stand : _next;
    if (_motion == next) ++_repeats;
    changeMotion(next, stands || _nextLoops);
}

// --- Effects, which are drawn in sprites of the animation

void Character::beginEffects()
{
    endEffects();
    for (const Start& start : kStarts) {
        if (start.kind != basicKind(_kind) || start.motion != _motion) continue;
        if (start.effect != 0) _effects.push_back(start.effect);
        const float step = start.step + (_facesLeft ? start.back : -start.back);
        if (step != 0) run(moveBy(kStepSeconds, {step, 0}));
    }
    if (basicKind(_kind) == 0 && (_motion == Motion::HeroThrow || _motion == kOfferMotion)) {
        const int item = currentThrow().item;
        showPart("ThrowItem", "throwItem" + std::to_string(item) + ".png");
        if (_motion == kOfferMotion || item == Bomb) _effects.push_back(kThrowEffect);
    }
    for (const unsigned effect : _effects) {
        const std::string folder = "image/effect/sac_effect/" + std::to_string(effect) + "/";
        int frame = 0;
        for (const std::string& key : valueAt(_looks->effects, effect)) {
            ++frame;
            const SacPartsInfo& part = valueAt(_looks->parts, key);
            if (part.type != SacPartsInfo::EffectFrame) continue;
            _animation->replaceSprite(part.sprite, folder + std::to_string(frame) + ".png");
        }
    }
}

void Character::endEffects()
{
    for (const unsigned effect : _effects) {
        for (const std::string& key : valueAt(_looks->effects, effect)) {
            const SacPartsInfo& part = valueAt(_looks->parts, key);
            if (part.type == SacPartsInfo::EffectFrame) _animation->resumeSprite(part.sprite);
        }
    }
    _effects.clear();
    showPart("ThrowItem", "");
}

// --- Directions and pauses

void Character::setDirection(bool left)
{
    _facesLeft = left;
    _animation->setTurn(left ? 180 : 0);
}

void Character::turn(bool animated)
{
    setDirection(!_facesLeft);
    if (!animated) return;
    const float from = _facesLeft ? 0 : 180;
    _animation->run(engine::turn(kTurnSeconds, from, from + 180));
}

void Character::stopAction()
{
    stopActions();
    _animation->stopActions();
    _animation->setPosition(size().width / 2, 0);
    setDirection(_facesLeft);
}

void Character::pause()
{
    pauseActions();
    _animation->pauseActions();
}

void Character::resume()
{
    resumeActions();
    _animation->resumeActions();
}

// --- Moments

void Character::registerMoments(unsigned id, int tribe)
{
    const auto add = [this](int motion, float part, int marks) {
        _animation->registerTimeEvent(valueAt(_looks->labels, motion), part, marks);
    };
    const auto addAll = [&add](const auto& moments) {
        for (const Moment& moment : moments) {
            add(moment.motion, moment.part, moment.marks);
        }
    };
    if (id == kHero) addAll(kHeroMoments);
    if (id == kSmith) addAll(kSmithMoments);
    if (basicKind(_kind) != 0) return;
    addAll(kOrdinaryMoments);
    for (const Attack& attack : kAttacks) {
        if (tribe != define(attack.tribe)) continue;
        for (const int motion : attack.motions) {
            add(motion, attack.hit, kHits | kCounts);
            for (const float count : attack.counts) {
                add(motion, count, kCounts);
            }
        }
    }
}

void Character::timeEvent(int marks)
{
    if (marks & kThrows) throwItemCreate(_throw);
    if (marks & kSwishes && soundFlag) Sound::getInstance().playEffect("se09.wav");
    if (marks & kHits) hit();
    if (marks & kCounts) ++_count;
    if (marks & kSplashes) splash();
}

bool Character::getActionState(int& count)
{
    count = _count;
    return std::exchange(_reportedCount, _count) != _count;
}
