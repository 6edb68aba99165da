#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "GameLibs/SubScene.h"

class ExLabelNumber;
class ExpGauge;

// The first result screen: the run's experience pours into the gauges of player and members, and
// popups tell what new levels have brought. A touch skips ahead. It only shows: the figures run
// from those of the entry to those that the records hold already.
class BattleResultMonster : public SubScene
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    enum class State { BeforePouring, Pouring, AfterPouring, LevelUp, PopUps, End };

    struct Level
    {
        int level = 0;
        double exp = 0;  // within the level
    };
    // The player's or a member's icon, and the figures that it shows.
    struct Render
    {
        unsigned uniqueId = 0;  // 0: the player
        Level atEntry;
        Level now;  // in the record
        int maxLevel = 0;
        std::function<int(int)> expNeeded;  // at a level
        double step = 0;                    // experience for each frame of the pouring
        engine::Vec risesFrom;              // where its sign of a new level appears

        Level shown = atEntry;
        ExLabelNumber* levelLabel = nullptr;
        ExpGauge* gauge = nullptr;

        bool hasLevelled() const { return now.level > atEntry.level; }
        // Returns true for a new level; there is at most one for each frame.
        bool pour();
    };

    void addCounter(engine::Node& panel);
    void addPlayer(float y);
    void addParty(bool second, float y);
    void addRender(Render render, const engine::Ref<engine::Sprite>& icon, engine::Vec place);
    void showFigures();

    void enter(State state);
    void renderExpDecrease();
    void endPouring(State afterwards);
    void showNewLevel(const Render& render);
    void addLvUpImage(State afterwards);
    void removeLvUpImage();
    void viewPopUps();
    void pushPopUpButton();
    void viewNextMonsterPopUp();
    void resumeMusic();
    void renderEnd();

    const Render& player() const { return _renders.front(); }

    State _state = State::BeforePouring;
    int _frames = 0;  // in this state
    int _pouredFrames = 0;

    std::vector<Render> _renders;         // the player, and then the members
    std::deque<const Render*> _levelled;  // members whose popup is still to come
    ExLabelNumber* _counter = nullptr;

    engine::Node* _levelUpImage = nullptr;
    State _afterLevelUp = State::Pouring;
    bool _levelUpShown = false;
    int _jingleFrames = -1;  // since the music began to fade for the jingle; -1: the music plays
};
