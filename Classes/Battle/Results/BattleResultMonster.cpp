#include "Classes/Battle/Results/BattleResultMonster.h"

#include <algorithm>
#include <cmath>

#include "Classes/Battle/Results/ResultLayout.h"
#include "Classes/Battle/Results/ResultPopups.h"
#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Gauge.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"
#include "engine/Texture.h"

using namespace engine;

namespace {

constexpr int kPauseFrames = 30;  // before and after the pouring
constexpr int kPouringFrames = 60;
constexpr int kLevelUpFrames = 90;

// --- The counter, from the panel's upper left corner

constexpr Vec kCounterNamePlace{110, -25};
constexpr Vec kCounterPlace{116, -25};
constexpr float kCounterTextSize = 16.5f;

// --- The icons. Heights count from the window's middle.

constexpr float kPlayerX = 48;
constexpr float kIconSpacing = 56;
constexpr float kMiddleRowY = -71;  // of the player, and of a single party
constexpr float kFirstRowY = -36;   // of two parties
constexpr float kRowSpacing = 70;
constexpr Vec kLevelNamePlace{26, 6};  // on the icon
constexpr Vec kLevelPlace{38, 6};
constexpr Vec kGaugeOffset{-24, -24};  // from the icon's middle

constexpr float kPlayerRisesFromY = -100;
constexpr float kMemberRisesFromY = -50;
constexpr Vec kRise{0, 30};

constexpr int kLevelUpZ = 10;
// Between a character's cheers, in tenths of a second.
constexpr int kShortestCheerPause = 10;
constexpr int kLongestCheerPause = 20;

}  // namespace

bool BattleResultMonster::_Render::pour()
{
    if (shown.level >= maxLevel) return false;
    const int needed = expNeeded(shown.level);
    shown.exp += step;
    // Rounding must not carry the shown level beyond the record's.
    if (shown.level >= now.level || shown.exp < needed) return false;
    shown = {shown.level + 1, shown.exp - needed};
    return true;
}

// --- Set-up

void BattleResultMonster::init()
{
    Sound::getInstance().playBackgroundMusic(music::kHome, true);
    receiveTouches(priority::kScreen, true);
    _game.hideFooter(this);
    _stage->addHeadline(generalText("Result"));
    _stage->setCurtainUp(true);
    addResultParty(*_stage, _user);
    _stage->setCharaIntervalRepeatMotionRand(kEverybody, Motion::Cheer, kShortestCheerPause,
                                             kLongestCheerPause);

    addCounter(*addPicture(*this, "adventureResultBg.png", resultPanelPlace()));
    const float middle = size().height / 2;
    addPlayer(middle + kMiddleRowY);
    if (_run.useSubParty) {
        addParty(false, middle + kFirstRowY);
        addParty(true, middle + kFirstRowY - kRowSpacing);
    } else {
        addParty(false, middle + kMiddleRowY);
    }
    showFigures();
    if (player().hasLevelled()) Texture::loadAhead({"levelUp.png", "levelUpFont.png"});
}

void BattleResultMonster::addCounter(Node& panel)
{
    const Vec top{0, panel.size().height};
    addLabel(panel, generalText("GetExp") + ":", whiteText(kCounterTextSize),
             top + kCounterNamePlace, pivot::kRight);
    _counter = addNumber(panel, 0, yellowText(kCounterTextSize), top + kCounterPlace, pivot::kLeft);
}

void BattleResultMonster::addPlayer(float y)
{
    const EntrySnapshot& entry = _run.entrySnapshot;
    const Level now{_user.me.level, 1.0 * _user.me.exp};
    addRender({.atEntry = entry.level > 0 ? Level{entry.level, 1.0 * entry.exp} : now,
               .now = now,
               .maxLevel = defineLimit("USER_CHARA_LV_MAX"),
               .expNeeded = [this](int level) { return _master.experience.at(level); },
               .step = 1.0 * _run.partyExp / kPouringFrames,
               .risesFrom = {kPlayerX, size().height / 2 + kPlayerRisesFromY}},
              createAvatarIcon(std::max(kUsualAvatar, _user.me.avatarId)), {kPlayerX, y});
}

void BattleResultMonster::addParty(bool second, float y)
{
    const EntryMonsters& entered = second ? _run.subEntryMonsters : _run.entryMonsters;
    const float risesFromY = size().height / 2 + kMemberRisesFromY - (second ? kRowSpacing : 0);
    Vec place{kPlayerX, y};
    for (const unsigned slot : _user.parties.data().row(second)) {
        place.x += kIconSpacing;
        const unsigned id = memberIn(slot);
        if (id == 0) {
            addAt(*this, viewIcon(slot), place);
            continue;
        }
        const _UserMonsterData& owned = _user.monsters.find(id);
        const _CharacterData& monster = _master.monsters.find(owned.monsterId);
        const Level now{owned.level, 1.0 * owned.exp};
        const auto entry = entered.find(id);
        addRender(
            {.uniqueId = id,
             .atEntry =
                 entry == entered.end() ? now : Level{entry->second.level, 1.0 * entry->second.exp},
             .now = now,
             .maxLevel = monster.maxLevel,
             .expNeeded = [this, kind = owned.monsterId](
                              int level) { return _master.monsterExpNeeded(kind, level); },
             .step = 1.0 * (second ? _run.subPartyExp : _run.partyExp) / kPouringFrames,
             .risesFrom = {place.x, risesFromY}},
            createIcon(monster, owned.styleId), place);
    }
}

void BattleResultMonster::addRender(_Render render, const Ref<Sprite>& icon, Vec place)
{
    addAt(*this, icon, place);
    addLabel(*icon, generalText("Lv") + ":", yellowText(11), kLevelNamePlace, pivot::kRight);
    render.levelLabel = addNumber(*icon, 0, yellowText(11), kLevelPlace);
    render.gauge = addAt(*icon, ExpGauge::create(0, 1), middleOf(*icon) + kGaugeOffset);
    _renders.push_back(std::move(render));
}

void BattleResultMonster::showFigures()
{
    _counter->setNumber(1LL * _run.partyExp * (kPouringFrames - _pouredFrames) / kPouringFrames);
    for (const _Render& render : _renders) {
        render.levelLabel->setNumber(render.shown.level);
        render.gauge->viewExpGauge(static_cast<int>(render.shown.exp),
                                   render.expNeeded(render.shown.level));
    }

    // The action points follow the shown level, from those that the entry has left.
    const Level& shown = player().shown;
    const EntrySnapshot& entry = _run.entrySnapshot;
    Header& header = Header::getInstance();
    header.initView();
    header.setViewLevel(shown.level);
    header.setViewExp(static_cast<int>(shown.exp), player().expNeeded(shown.level));
    if (entry.level > 0) header.setViewGold(entry.gold);  // the next screen counts the gold up
    if (shown.level >= player().now.level) return;

    int actionPointMax = entry.actionPointMax;
    int actionPoints = std::max(entry.actionPoints - entry.cost, 0);
    for (int level = entry.level + 1; level <= shown.level; ++level) {
        actionPointMax += _user.levels.find(static_cast<unsigned>(level)).actionPointMax;
        actionPoints = std::max(actionPoints, actionPointMax);
    }
    header.setViewActpt(actionPoints, actionPointMax);
}

void BattleResultMonster::leave()
{
    Header::getInstance().initView();
}

// --- The states

void BattleResultMonster::enter(State state)
{
    _state = state;
    _frames = 0;
    if (state == State::Popups) viewPopups();
    if (state == State::End) renderEnd();
}

void BattleResultMonster::proc()
{
    ++_frames;
    switch (_state) {
        case State::BeforePouring:
            if (_frames > kPauseFrames) enter(State::Pouring);
            break;
        case State::Pouring:
            renderExpDecrease();
            break;
        case State::AfterPouring:
            if (_frames >= kPauseFrames) enter(State::Popups);
            break;
        case State::LevelUp:
            if (_frames >= kLevelUpFrames) removeLvUpImage();
            break;
        case State::Popups:
            // Another popup has taken the place of a member's.
            if (CommonPopUp::getInstance().isClosed()) viewNextMonsterPopup();
            break;
        case State::End:
            break;
    }
    showFigures();
}

bool BattleResultMonster::touchBegan(const Touch&)
{
    if (_state == State::BeforePouring) {
        enter(State::Pouring);
    } else if (_state == State::Pouring) {
        const bool hasPopups = std::ranges::any_of(_renders, &_Render::hasLevelled);
        endPouring(hasPopups ? State::Popups : State::AfterPouring);
    } else if (_state == State::AfterPouring) {
        enter(State::End);
    } else if (_state == State::LevelUp) {
        removeLvUpImage();
    }
    return true;
}

// --- Pouring

void BattleResultMonster::renderExpDecrease()
{
    for (_Render& render : _renders) {
        if (!render.pour()) continue;
        showNewLevel(render);
        if (render.uniqueId != 0) playSound(sound::kMonsterLevelUp);
    }
    if (++_pouredFrames == kPouringFrames || _run.partyExp <= 0)
        return endPouring(State::AfterPouring);
    if (player().shown.level > player().atEntry.level && !_levelUpShown)
        addLvUpImage(State::Pouring);
}

// All figures jump to those of the records.
void BattleResultMonster::endPouring(State afterwards)
{
    _pouredFrames = kPouringFrames;
    for (_Render& render : _renders) {
        if (render.shown.level < render.now.level) showNewLevel(render);
        render.shown = render.now;
        if (render.uniqueId != 0 && render.hasLevelled()) _levelled.push_back(&render);
    }
    player().hasLevelled() && !_levelUpShown ? addLvUpImage(afterwards) : enter(afterwards);
}

void BattleResultMonster::showNewLevel(const _Render& render)
{
    if (render.uniqueId == 0) log("レベルアップ!");
    addPicture(*this, "resultLevelUp.png", render.risesFrom)
        ->run(sequence(moveBy(1, kRise), removeSelf()));
}

// --- The player's new level fills the window

void BattleResultMonster::addLvUpImage(State afterwards)
{
    enter(State::LevelUp);
    _afterLevelUp = afterwards;
    _levelUpShown = true;
    Sound::getInstance().playBackgroundMusicFade(music::kLevelUp, false);
    _needsMusic = true;

    const auto [width, height] = size();
    Node* const image = _levelUpImage = add(make<Node>(), kLevelUpZ);
    _game.hideHeader(image);
    addPicture(*image, "levelUp.png", middleOf(*this));
    Sprite* const word =
        addPicture(*image, "levelUpFont.png", {width / 2, 2 * height}, pivot::kBottom);
    const Rect top{0, height - kStageHeight, width, kStageHeight};
    word->run(sequence(dropAndSquash({width / 2, height - word->size().height}),
                       call(image, [image, top] { image->add(createShine(top)); })));
}

void BattleResultMonster::removeLvUpImage()
{
    remove(std::exchange(_levelUpImage, nullptr));
    enter(_afterLevelUp);
}

void BattleResultMonster::resumeMusic()
{
    if (std::exchange(_needsMusic, false))
        Sound::getInstance().playBackgroundMusic(music::kHome, true);
}

// --- Popups, and the way on

void BattleResultMonster::viewPopups()
{
    if (!player().hasLevelled()) return viewNextMonsterPopup();
    resumeMusic();
    viewUserLvUpPopUp(_user, !_levelled.empty(), {this, [this] { viewNextMonsterPopup(); }});
}

void BattleResultMonster::viewNextMonsterPopup()
{
    if (_levelled.empty()) return enter(State::End);
    const _Render& member = *_levelled.front();
    _levelled.pop_front();
    viewMonsterLvUp(_user, member.uniqueId, member.atEntry.level, !_levelled.empty(),
                    {this, [this] { viewNextMonsterPopup(); }});
}

void BattleResultMonster::renderEnd()
{
    resumeMusic();
    addNextButton(*this, {this, [this] { openScreen(place::kBattleResultTreasure); }});
}
