#pragma once

#include <vector>

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/FrameTimeline.h"

// The stage's show of a fusion or an evolution: souls or items circle the base and are
// absorbed, the base lights up and perhaps takes another form, and everybody cheers.
class FusionShow : public engine::Node
{
public:
    static constexpr Cast kHero{.id = Cast::kHero, .slot = 1, .at = {-185, 7}, .z = 4};
    static constexpr int kStewardSlot = 3;

    // The base's figure on the magic square.
    static void addBase(ViewAnime& stage, unsigned monsterId);

    struct Plan
    {
        std::vector<unsigned> monsters = {};  // a fusion's materials, which turn into souls
        std::vector<unsigned> items = {};     // an evolution's materials
        unsigned newForm = 0;                 // a monster id; 0: the base stays as it is
    };

    // Starts at once. A plan without monsters is an evolution.
    FusionShow(ViewAnime& stage, Plan plan, engine::Call<> ended);

    // Leaves the stage as the end of the show does, without calling `ended`.
    void finish();

private:
    // Each adds one phase to the timeline from the frame `start` on, and returns the frame after
    // it.
    int floatCharacter(int start);
    int changeSoul(int start);
    int rotateSoul(int start);
    int gatherSoul(int start);
    int rotateItems(int start);
    int baseLight(int start);
    int shine(int start);
    int light(int start);

    void step() { _timeline.step(); }
    void turnRing(int steps, bool scalesByDepth);
    std::vector<engine::Vec> ringPlaces(int steps) const;
    void absorb();
    void removeMaterials();
    void swapBase();

    ViewAnime& _stage;
    const Plan _plan;
    const int _count;  // of souls or items
    FrameTimeline _timeline;
    bool _isSwapPending;

    engine::Vec _ringCentre{0, 19.5f};
    engine::Size _ringRadii{80, 15};
    float _soulScale = 0.8f;
    std::vector<int> _itemsTakenOut;
};
