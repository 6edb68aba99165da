#pragma once

#include <cmath>

#include "Classes/Battle/BattleScene.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/GameData/Places.h"
#include "engine/Director.h"
#include "tests/Classes/WholeGame.h"

// The whole game, with short ways into a dungeon and through its fights.
class PlayedRun : public WholeGame
{
public:
    using State = battle::State;
    static constexpr unsigned kHourglass = 200102;
    static constexpr unsigned kFeather = 200103;
    static constexpr unsigned kTrainingDungeon = 10121;

    using WholeGame::WholeGame;

    struct Choice
    {
        bool twoParties = false;
        bool hourglass = false;
        bool rareFirstStage = false;  // whatever the server has drawn
        bool heroAsBoss = false;      // likewise
    };
    // Makes the choices of the screens before the entry, with the steward as the guest.
    static void choose(unsigned dungeonId, bool twoParties)
    {
        UserData& user = UserData::getInstance();
        UserAdventureData& run = user.adventure.adventureData;
        run.selectDungeonId = dungeonId;
        run.selectAreaId = user.master.dungeons.find(dungeonId).area;
        run.selectContinentId = 1;
        run.eventDungeonFlag = GameData::getInstance().events.records().contains(run.selectAreaId);
        run.useSubParty = twoParties;
        run.guestData = {.leader = {.monsterId = 3, .level = 1}};
    }
    // From anywhere in the game, through the entry, to the battle's first frame.
    void enter(unsigned dungeonId) { enter(dungeonId, Choice()); }
    void enter(unsigned dungeonId, Choice choice)
    {
        choose(dungeonId, choice.twoParties);
        GameData::getInstance().requestScene(place::kDungeonEntry);
        waitUntil([] { return GameData::getInstance().requestsOpen(); });
        if (choice.hourglass) BattleItem::getInstance().battleItemEffectConfirmed({kHourglass});
        waitUntil([&] {
            auto& stages = UserData::getInstance().adventure.adventureData.stageResults;
            if (choice.rareFirstStage && !stages.empty()) stages[0].rare = true;
            if (choice.heroAsBoss)
                UserData::getInstance().adventure.adventureData.bossIsHero = true;
            return scene() != nullptr;
        });
    }

    // The dungeons whose bosses have specials, or that take two parties, and that can be entered
    // now.
    static std::vector<unsigned> hardDungeons()
    {
        const UserData& user = UserData::getInstance();
        constexpr unsigned kFirstEventArea = 1001;
        const GameData& game = GameData::getInstance();
        return user.master.dungeons.idsWhere([&](const DungeonData& dungeon) {
            const bool isOn =
                dungeon.area < kFirstEventArea ||
                game.events.getEventData(dungeon.area).window.holds(game.getSystemTime());
            return (!dungeon.bossSpecials.empty() || dungeon.twoParties) && isOn &&
                   user.adventure.dungeonState(dungeon.id) != 0;
        });
    }

    // Null outside of a battle.
    static BattleScene* scene() { return findScene(*engine::director().scene()); }
    static battle::Fight& fight() { return scene()->fight(); }
    static const battle::Field& field() { return fight().field(); }
    static bool isIn(State state) { return scene() && scene()->state() == state; }
    static engine::Vec buttonPlace(int member)
    {
        const float top = engine::display().windowSize().height > 480 ? 258 : 188;
        return {member % 2 == 0 ? 80.0f : 240.0f, top - 60.0f * static_cast<float>(member / 2)};
    }

    // Measures the time scale, in three frames.
    long speedOfActions()
    {
        engine::Node* const probe = engine::director().scene()->add(engine::make<engine::Node>());
        probe->run(engine::moveBy(1, {engine::kStepsPerSecond, 0}));
        step(2);
        const float before = probe->position().x;
        step();
        const long speed = std::lround(probe->position().x - before);
        probe->removeFromParent();
        return speed;
    }

    // Skips the talks on the way. Returns the frames that it took.
    int stepUntil(State state)
    {
        int frames = 0;
        waitUntil([&] {
            ++frames;
            if (!isIn(state)) skipTalk();
            return isIn(state);
        });
        return frames;
    }
    void skipTalk()
    {
        if (isIn(State::BossBattleDialog) || isIn(State::EventEntryDialog)) tap("skipButton.png");
    }
    // Wins each stage at once, until that one is being fought.
    void skipTo(int stageNo)
    {
        for (stepUntil(State::BattleMain); scene()->stageNo() < stageNo;
             stepUntil(State::BattleMain)) {
            winStage();
        }
    }
    void winStage()
    {
        stepUntil(State::BattleMain);
        fight().debugEnemyKill();
        stepUntil(State::BattleWin);
    }
    void winRun()
    {
        skipTo(static_cast<int>(field().lineup.stages.size()));
        winStage();
    }
    void fall()
    {
        stepUntil(State::BattleMain);
        fight().debugPlayerKill();
        stepUntil(State::GameOver);
    }
    void retire()
    {
        tap("retireButton.png");
        confirmRetire();
    }
    void confirmRetire()
    {
        tap("あきらめる");
        waitFor("キャンセル");
        tap("あきらめる");
        waitUntil([] { return !scene(); });
    }

private:
    static BattleScene* findScene(engine::Node& node)
    {
        if (auto* const screen = dynamic_cast<SubScene*>(&node)) {
            return dynamic_cast<BattleScene*>(screen);
        }
        for (const auto& child : node.children()) {
            if (BattleScene* const found = findScene(*child)) return found;
        }
        return nullptr;
    }
};
