#pragma once

#include <vector>

#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "GameLibs/Common/Summon/SummonLight.h"
#include "GameLibs/Stage/CharacterStage.h"

// The stage's part of one draw: three companions, the thrown offering, the light, and the
// monsters that step out of it. Each reveal is a table of cues, which SummonAnimation plays; the
// cues must not outlive this object.
class SummonReveal
{
public:
    enum class Currency { Gold, Stones, EventPoints };

    static constexpr std::size_t kMostResults = 11;
    // The companions appear after this time, while the screen is dark.
    static constexpr float kEntranceSeconds = 1;

    // Takes all characters off the stage and puts the companions there. Needs at least one result.
    SummonReveal(CharacterStage& stage, std::vector<LotResult> results, Currency currency);

    // Each adds the hidden monsters to the stage and a reveal's cues to the timeline. `end` is the
    // last cue.
    void viewAnimation(FrameTimeline& timeline, const cue::Act& end);
    void viewSpecialAnimation(FrameTimeline& timeline, const cue::Act& end);
    void viewManyAnimation(FrameTimeline& timeline, const cue::Act& end);

    // After a reveal: only the circle and the characters remain, and the companions stand in their
    // places, a step further out around many monsters.
    void settle(bool aroundMany);
    // Takes the characters and all props off the stage.
    void remove();

    StageProps& props() { return _props; }

private:
    void addMonster();
    void addLight(FrameTimeline& timeline, int pillarFrame) const;
    void addSpecialThrows(FrameTimeline& timeline) const;
    void addStorm(FrameTimeline& timeline);
    void addSpecialLight(FrameTimeline& timeline);
    void addIntroduction(FrameTimeline& timeline, int start, const cue::Act& end);
    void addStewardsReturn(FrameTimeline& timeline) const;
    void addScatteredPieces(FrameTimeline& timeline);
    void addOwnLights(FrameTimeline& timeline);
    void addCrowd(FrameTimeline& timeline);

    // Acts and rows of cues. `once` and `loop` play a motion; `put` moves a character at once.
    cue::Act act(int slot, std::function<void(Character&)> change) const;
    cue::Act once(int slot, int motion) const;
    cue::Act loop(int slot, int motion) const;
    cue::Act rejoice(int slot) const;
    cue::Act put(int slot, engine::Vec place) const;
    cue::Act unveil(int slot) const;
    cue::Act throwItem(int slot, int item, float seconds) const;
    cue::Act ifHighRarity(cue::Act then, cue::Act otherwise = {}) const;
    FrameCues slide(int slot, int firstFrame, int lastFrame, float pointsPerFrame) const;
    FrameCues darkening() const;
    FrameCues lightening() const;
    FrameCues starBursts() const;

    int thrownItem() const;

    CharacterStage& _stage;
    const std::vector<LotResult> _results;
    const Currency _currency;
    const int _topRarity;
    StageProps _props;
    const engine::Ref<engine::ColorLayer> _darkness;
    SummonLight _light;
};
