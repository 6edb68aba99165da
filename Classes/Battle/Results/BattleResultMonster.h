#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "GameLibs/SubScene.h"

class ExLabelNumber;
class ExpGauge;

// The first result screen: the run's experience pours into the gauges of player and members, and
// popups list the gains of new levels. A touch skips ahead. The screen credits nothing: its figures
// run from the entry's to the records'.
class BattleResultMonster : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    enum class State { BeforePouring, Pouring, AfterPouring, LevelUp, Popups, End };

    struct Level
    {
        int level = 0;
        double exp = 0;  // within the level
    };
    // The player's or a member's icon, and the figures that it shows.
    struct _Render
    {
        unsigned uniqueId = 0;  // 0: the player
        Level atEntry;
        Level now;  // as the record has it
        int maxLevel = 0;
        std::function<int(int)> expNeeded;  // to leave a level
        double step = 0;                    // experience for each frame of the pouring
        engine::Vec risesFrom;              // the place of the sign for a new level

        Level shown = atEntry;
        ExLabelNumber* levelLabel = nullptr;
        ExpGauge* gauge = nullptr;

        bool hasLevelled() const { return now.level > atEntry.level; }
        // Adds one frame's experience. Returns true for a new level; there is at most one for each
        // frame.
        bool pour();
    };

    void addCounter(engine::Node& panel);
    void addPlayer(float y);
    void addParty(bool second, float y);
    void addRender(_Render render, const engine::Ref<engine::Sprite>& icon, engine::Vec place);
    void showFigures();

    void enter(State state);
    void renderExpDecrease();
    void endPouring(State afterwards);
    void showNewLevel(const _Render& render);
    void addLvUpImage(State afterwards);
    void removeLvUpImage();
    void viewPopups();
    void viewNextMonsterPopup();
    void resumeMusic();
    void renderEnd();

    const _Render& player() const { return _renders.front(); }

    const UserAdventureData& _run = _user.adventure.adventureData;

    State _state = State::BeforePouring;
    int _frames = 0;  // since the state began
    int _pouredFrames = 0;

    std::vector<_Render> _renders;         // the player, and then the members
    std::deque<const _Render*> _levelled;  // members whose popup is still to come
    ExLabelNumber* _counter = nullptr;

    engine::Node* _levelUpImage = nullptr;
    State _afterLevelUp = State::Pouring;
    bool _levelUpShown = false;
    bool _needsMusic = false;  // a jingle has taken its place
};
