/*
 * Leads a summon through its phases, from the curtain to the result page, on two surfaces: the
 * reveal's nodes hang on the stage, while shades, lists and buttons lie on this layer. proc()
 * steps the one timeline, and its cues or a touch call the method that begins the next phase. Each
 * change goes through beginPhase(), which empties timeline and layer, so a phase calls it before
 * it adds anything of its own. The host is called through the bridge before the intro, when the
 * result page is up, and after its end button.
 */
#include "GameLibs/Common/Summon/SummonAnimation.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Common/ShareButton.h"
#include "GameLibs/Common/Summon/SummonResultPage.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

using Currency = SummonReveal::Currency;

struct GachaKind
{
    // The name of a define. findKind() looks up its value at run time to compare it with the kind
    // of the draw.
    const char* define;
    Currency currency;
    bool isTenPull;
};
constexpr GachaKind kGachaKinds[] = {
    {"GACHA_TYPE_REAL_MONEY", Currency::Stones, false},
    {"GACHA_TYPE_REAL_COLLABO", Currency::Stones, false},
    {"GACHA_TYPE_REAL_MONEY_10", Currency::Stones, true},
    {"GACHA_TYPE_REAL_COLLABO_10", Currency::Stones, true},
    {"GACHA_TYPE_GAME_MONEY", Currency::Gold, false},
    {"GACHA_TYPE_GAME_MONEY_10", Currency::Gold, true},
    {"GACHA_TYPE_EVENT_POINT", Currency::EventPoints, false},
    {"GACHA_TYPE_EVENT_POINT_10", Currency::EventPoints, true},
};

constexpr float kEntranceSeconds = SummonReveal::kEntranceSeconds;
constexpr std::uint8_t kShadeOpacity = 200;

constexpr int kCurtainDelayFrames = 2;  // after the press of the start button
constexpr Vec kStartButtonPlace{0, -5};
constexpr float kBobHeight = 10;  // points
constexpr float kBobSeconds = 0.5f;

constexpr int kListFrames = 60;              // until a ten-pull's list gives way to the result page
constexpr float kTallScreenButtonLift = 25;  // points

// An unknown kind is shown like a single summon for stones.
const GachaKind& findKind(int gachaKind)
{
    for (const GachaKind& kind : kGachaKinds) {
        if (define(kind.define) == gachaKind) return kind;
    }
    return kGachaKinds[0];
}

Action afterEntrance(Action action)
{
    // Holds an action back until the black sheet of the intro is opaque, so that the change on the
    // screen isn't seen.
    return sequence(wait(kEntranceSeconds), std::move(action));
}

}  // namespace

Ref<SummonAnimation> SummonAnimation::create(SummonAnimationBridge& bridge, ViewAnime& stage)
{
    return make<SummonAnimation>(bridge, stage);
}

void SummonAnimation::prepare()
{
    using enum SummonLight::Hue;
    for (const SummonLight::Hue hue : {Blue, Yellow, Red, Rainbow}) {
        Texture::loadAhead({SummonLight::pillarPicture(hue)});
    }
}

SummonAnimation::SummonAnimation(SummonAnimationBridge& bridge, ViewAnime& stage)
    : _bridge(bridge), _stage(stage)
{
    receiveTouches(priority::kScreen - 1, true);  // before the host's list
}

SummonAnimation::State SummonAnimation::proc()
{
    _timeline.step();
    return _state;
}

bool SummonAnimation::touchBegan(const Touch&)
{
    // A tap on the ten-pull's list skips the rest of its wait. The change of phase clears the
    // pending cue, so the result page isn't built twice.
    if (_state == ManyList) viewAfterAnimation();
    return _state != Idle;
}

// --- The intro

bool SummonAnimation::viewPrevAnimasion(int gachaKind)
{
    // Ends a presentation that may still be running, so the animation is idle even if the new draw
    // turns out to be empty.
    removeAnimationObject();
    _results = _bridge.getGachaResults();
    // Cuts the copy to the number of results that the reveal can take; the bridge's own list stays
    // whole.
    _results.resize(std::min(_results.size(), SummonReveal::kMostResults));
    if (_results.empty()) return false;

    // Called only once the draw is known to have results. Otherwise the host would hide its
    // controls for a presentation that never comes.
    _bridge.PrevAnimationPrevProc();
    const GachaKind& kind = findKind(gachaKind);
    _isTenPull = kind.isTenPull;
    beginPhase(Intro);
    _stage.removeHeadLine();
    _reveal.emplace(_stage, _results, kind.currency);
    addCurtain();

    // The screen goes black, and the stage is set meanwhile.
    add(make<ColorLayer>(kBlack, 0))
        ->run(sequence(fadeIn(kEntranceSeconds),
                       call(this, [this] { _stage.removeCharacterFaceUp(); }),
                       wait(kEntranceSeconds), fadeOut(kEntranceSeconds)));
    // The shade appears under cover of the black sheet and stays when the sheet fades out, so the
    // part below the stage remains dark.
    Node* const shade = addShade(0);
    shade->setVisible(false);
    shade->run(afterEntrance(show()));
    Sound::getInstance().playBackgroundMusicFade(music::kSummon, true);
    return true;
}

void SummonAnimation::addCurtain()
{
    StageProps& props = _reveal->props();
    _curtain = props.addPicture(Curtain::kPicture, SummonLight::kFrontZ);
    _curtain->setPart(Curtain::cell(Curtain::kClosedFrame));
    _curtain->run(afterEntrance(show()));

    _startButton = props.add(make<Menu>(), SummonLight::kFrontZ);
    addButton(*_startButton, {"titleBg.png", generalText("SummonStart")}, kStartButtonPlace,
              {this, [this] { frameCounterFlgOn(); }});
    // Both actions run side by side: the button already swings while it is still hidden.
    _startButton->run(afterEntrance(show()));
    _startButton->run(swingForever(kBobSeconds, {0, kBobHeight}));
}

// The start button: the curtain opens, and the reveal begins.
void SummonAnimation::frameCounterFlgOn()
{
    // The steps that are left after the closed frame. With 10 frames and the closed one at 3 there
    // would be 6, showing frames 4 to 9, and the reveal would begin at 2 + 6 = 8.
    constexpr int kMoves = Curtain::kFrames - Curtain::kClosedFrame - 1;
    // Hidden at once, so that a second press can't start the opening again.
    _startButton->setVisible(false);
    _timeline.clear();
    _timeline.add(
        cue::during(0, kMoves - 1,
                    [this](int move) {
                        _curtain->setPart(Curtain::cell(Curtain::kClosedFrame + 1 + move));
                    }),
        kCurtainDelayFrames);
    _timeline.add({{kCurtainDelayFrames + kMoves, [this] { beginReveal(); }}});
}

// --- The reveal and the pages after it

void SummonAnimation::beginReveal()
{
    playSound(sound::kPress);
    // The curtain belongs to the reveal's props on the stage, so beginPhase() doesn't take it
    // away.
    _curtain->setVisible(false);
    const cue::Act showPage = [this] { viewAfterAnimation(); };
    // The phase begins before the reveal fills the timeline, as beginPhase() would wipe the cues.
    // A ten-pull goes on to its list; the two others go straight to the result page.
    if (_isTenPull) {
        beginPhase(ManyReveal);
        _reveal->viewManyAnimation(_timeline, [this] { viewManyAfterAnimation(); });
    } else if (_results.front().specialFlag) {
        beginPhase(SpecialReveal);
        _reveal->viewSpecialAnimation(_timeline, showPage);
    } else {
        beginPhase(SingleReveal);
        _reveal->viewAnimation(_timeline, showPage);
    }
    // The intro's shade went with the change of phase, so each phase adds its own.
    addShade(0);
}

void SummonAnimation::viewManyAfterAnimation()
{
    beginPhase(ManyList);
    addShade(0);
    _reveal->settle(true);
    add(SummonResultPage::createList(_results, _starIndex));
    // Frames count from 0, so the cue at 59 ends the list with its 60th frame.
    _timeline.add({{kListFrames - 1, [this] { viewAfterAnimation(); }}});
}

void SummonAnimation::viewAfterAnimation()
{
    Sound::getInstance().playBackgroundMusicFade(music::kHome, true);
    beginPhase(ResultPage);
    // Starts above the footer, which the earlier phases cover.
    addShade(kFooterHeight);
    _reveal->settle(_isTenPull);
    add(_isTenPull ? SummonResultPage::createGrid(_results)
                   : SummonResultPage::createSingle(_results.front(), _bridge.isInAdventure()));
    // Comes last, so that the buttons which the host adds here aren't swept away by beginPhase().
    _bridge.AfterAnimationAfterProc();
}

void SummonAnimation::addEndButton(const std::string& caption, bool enabled)
{
    MenuItem* const button = addButton(*add(make<Menu>()), {picture::kRow, caption}, {},
                                       {this, [this] { viewAnimationEnd(); }});
    const float raise = isTallScreen() ? kTallScreenButtonLift : 0;
    // Placed after its creation because its height is needed: half of it lifts the centre, so that
    // the lower edge rests on the footer's top. A tall screen adds 25 points.
    button->setPosition(size().width / 2, kFooterHeight + button->size().height / 2 + raise);
    button->setEnabled(enabled);
}

void SummonAnimation::offerSharing(Place back)
{
    const unsigned monsterId = _results.front().monsterId;
    const int rarity = MasterData::getInstance().monsters.find(monsterId).rarity;
    // The first result stands for the whole page, so a ten-pull is ruled out.
    if (_isTenPull || rarity < define("MONSTER_RARITY_TYPE_SUPER_RARE")) return;
    addShareButton(*this, back, [monsterId] { return monsterId; })->setVisible(true);
}

// --- The end

void SummonAnimation::viewAnimationEnd()
{
    // A call in any other phase does nothing, and the host isn't told of an end.
    if (_state != ResultPage) return;
    playSound(sound::kPress);
    // Done before the bridge is told, so the host finds the animation idle and can start the next
    // draw from its hook.
    removeAnimationObject();
    _bridge.AnimationEndAfterProc();
}

void SummonAnimation::removeAnimationObject()
{
    // Empties the timeline before the reveal goes, as the reveal has put cues of its own there.
    beginPhase(Idle);
    if (_reveal) _reveal->remove();
    _reveal.reset();
}

// Each phase starts from an empty layer and an empty timeline.
void SummonAnimation::beginPhase(State state)
{
    _state = state;
    _timeline.clear();
    removeAll();
}

// Darkens the screen from the height `bottom`, in points, up to the stage.
Node* SummonAnimation::addShade(float bottom)
{
    // The height is what lies between the two edges: with the stage's bottom at 300 and a start at
    // 50, the shade is 250 points high.
    const Size shaded{size().width, stageBottom() - bottom};
    Node* const shade = add(make<ColorLayer>(kBlack, kShadeOpacity, shaded));
    shade->setPosition(0, bottom);
    return shade;
}
