#include "GameLibs/Stage/Character.h"

#include <cstdio>
#include <cstring>
#include <set>
#include <tuple>
#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Stage/MotionTable.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"

using namespace engine;

namespace {

constexpr unsigned kGuiseIdOffset = 19;  // guise 2 is character 21
constexpr float kTurnSeconds = 0.15f;
constexpr float kStrideSeconds = 0.1f;
constexpr float kDevilStepBack = 10;  // points to the right, after a devil's attack

// The effect that shows a thrown or offered item in the hand.
constexpr unsigned kItemEffect = 1;

bool isOrdinary(int kind)
{
    return MotionTable::useTypeAdjust(kind) == body::kOrdinary;
}

unsigned shownId(const Cast& cast)
{
    if (cast.id != Cast::kHero) return cast.id;
    const unsigned avatar = cast.avatar != 0 ? cast.avatar : UserData::getInstance().me.avatarId;
    return avatar <= 1 ? Cast::kHero : avatar + kGuiseIdOffset;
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

// A cast with an image needs no master table: the start-up load may still be writing them.
_CharacterData recordOf(const Cast& cast)
{
    if (cast.image == 0) return MasterData::getInstance().monsters.find(shownId(cast));
    _CharacterData unknown;
    unknown.image = cast.image;
    return unknown;
}

}  // namespace

Character::Character(CharacterStage& stage, const Cast& cast) : _stage(stage)
{
    const _CharacterData monster = recordOf(cast);
    _kind = monster.presentation;
    _tribe = monster.tribe();
    _body = &MasterData::getInstance().motions.find(_kind);
    setSize(_body->size);
    setCharacterPosition(cast.at);

    _animation = add(make<MySuperAnimNode>(_body->animation));
    _animation->setAnchor(0.5f, 0);
    _animation->setPosition(size().width / 2, 0);
    _animation->onSectionEnd({this, [this] { advanceAnimationWrap(); }});
    _animation->onTimeEvent({this, [this](int marks) { timeEvent(marks); }});

    dress(monster.image, cast.weapon);
    initTimeEvent(cast.id, monster.tribe());
    setDirection(cast.facesLeft);
    changeMotion(Motion::Stand, true);
}

void Character::setCharacterPosition(Vec place)
{
    setPosition(place + Vec{0, CHARA_CORRECT_POSITIONY});
}

void Character::dress(unsigned image, unsigned weapon)
{
    for (const auto& [key, part] : _body->parts) {
        if (part.type != SacPartsInfo::Body) continue;
        const bool isFilled = part.isNumbered && (key != "Object" || _kind == body::kWithObject);
        const std::string name = isFilled ? fill(part.picture, image) : part.picture;
        const std::string folder = "image/character/character/" + std::to_string(image) + "/";
        showPart(key, files::find(name) ? name : folder + name);
    }
    if (const auto picture = findPicture(kWeaponInHand, weapon)) {
        showPart("Weapon", picture->name());
    }
}

// An empty `picture` gives the part its own picture back.
void Character::showPart(const std::string& key, const std::string& picture)
{
    const auto part = _body->parts.find(key);
    if (part != _body->parts.end()) _animation->replaceSprite(part->second.sprite, picture);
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

    const std::string& label = valueAt(_body->labels, motion);
    if (label.empty()) return;
    _animation->startAnimation(loop, {label});
    if (_repeats == 0) startMotion();
}

int Character::attackMotion() const
{
    return _tribe == define("MONSTER_TYPE_HUMAN") ? Motion::Leap
                                                  : Motion::UndeadAttack - 1 + _tribe;
}

void Character::advanceAnimationWrap()
{
    using Then = MySuperAnimNode::Then;
    const Then then = _animation->advanceAnimation();
    const bool steppedAside = isOrdinary(_kind) && (_motion == Motion::DevilAttack ||
                                                    _motion == Motion::DevilStrongAttack);
    if (steppedAside) run(moveBy(kStrideSeconds, {kDevilStepBack, 0}));
    if (then == Then::SameAgain) ++_repeats;
    if (then != Then::Nothing) return;

    disableAnimEffect();
    if (!MotionTable::isLast(_kind, _motion)) changeNextMotion();
}

void Character::changeNextMotion()
{
    const bool stands = _body->motion(_motion).endsStanding();
    const int next = stands ? Motion::Stand : _next;
    if (_motion == next) ++_repeats;
    changeMotion(next, stands || _nextLoops);
}

// --- Effects, which are drawn in sprites of the animation

// Starts the effects, the step and the item in the hand that belong to the current motion.
void Character::startMotion()
{
    disableAnimEffect();
    for (const MotionTable::Start& start : MotionTable::starts(_kind, _motion)) {
        if (start.effect != 0) ableAnimEffect(start.effect);
        const float step = start.step + (_facesLeft ? start.back : -start.back);
        if (step != 0) run(moveBy(kStrideSeconds, {step, 0}));
    }
    const int item = currentThrow().item;
    const bool holdsItem = _motion == Motion::HeroThrow || _motion == Motion::Offer;
    if (!isOrdinary(_kind) || !holdsItem || item == Nothing) return;
    ableMotionThrowItem(item);
    if (_motion == Motion::Offer || item == Bomb) ableAnimEffect(kItemEffect);
}

void Character::ableAnimEffect(unsigned effect)
{
    _effects.push_back(effect);
    std::size_t frame = 0;
    for (const std::string& key : valueAt(_body->effects, effect)) {
        ++frame;
        const SacPartsInfo& part = valueAt(_body->parts, key);
        if (part.type == SacPartsInfo::EffectFrame)
            _animation->replaceSprite(part.sprite, EffectSac::framePath(effect, frame));
    }
}

void Character::disableAnimEffect()
{
    for (const unsigned effect : _effects) {
        for (const std::string& key : valueAt(_body->effects, effect)) {
            const SacPartsInfo& part = valueAt(_body->parts, key);
            if (part.type == SacPartsInfo::EffectFrame) _animation->resumeSprite(part.sprite);
        }
    }
    _effects.clear();
    disableMotionTrowItem();
}

void Character::ableMotionThrowItem(int item)
{
    showPart("ThrowItem", "throwItem" + std::to_string(item) + ".png");
}

void Character::disableMotionTrowItem()
{
    showPart("ThrowItem", "");
}

// --- Directions

void Character::setDirection(bool left)
{
    _facesLeft = left;
    _animation->stopActions();  // a turn may be under way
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
    _animation->setPosition(size().width / 2, 0);
    setDirection(_facesLeft);
}

// --- Time events

void Character::initTimeEvent(unsigned id, int tribe)
{
    std::set<std::tuple<std::string, float, int>> known;  // motions may share a section
    for (const auto& [motion, part, marks] : MotionTable::moments(id, _kind, tribe)) {
        const std::string& label = valueAt(_body->labels, motion);
        if (known.emplace(label, part, marks).second) {
            _animation->registerTimeEvent(label, part, marks);
        }
    }
}

void Character::timeEvent(int marks)
{
    using namespace MotionTable;
    if (marks & kThrows) throwItemCreate(_throw);
    if (marks & kSwishes && soundFlag) playSound(sound::kSwish);
    if (marks & kHits) hit();
    if (marks & kCounts) ++_count;
    if (marks & kSplashes) splash();
}

bool Character::getActionState(int& count)
{
    count = _count;
    return std::exchange(_reportedCount, _count) != _count;
}
