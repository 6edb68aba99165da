#include "GameLibs/Core/WorkerThread.h"

#include "engine/Clock.h"
#include "tests/engine/Stage.h"

namespace {

// A worker that notes each call it gets.
class Scribe : public WorkerThreadBaseEx
{
public:
    Scribe(std::string& notes, int updates) : _notes(notes), _updates(updates) {}
    ~Scribe() override { _notes += "freed"; }

    void threadEnter() override { _notes += "enter "; }
    bool threadUpdate() override
    {
        _notes += "update ";
        return --_updates == 0;
    }

private:
    std::string& _notes;
    int _updates;
};

class WorkerThreadTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        engine::gameClock().replayFrom(0);
    }
    void TearDown() override
    {
        engine::gameClock().followRealTime();
        Stage::TearDown();
    }

    // Returns the calls that a worker gets within `stepCount` steps, when it needs `updates`
    // updates.
    static std::string work(int updates, int stepCount)
    {
        std::string notes;
        {
            Scribe scribe(notes, updates);
            const WorkerThreadEx thread(scribe);
            steps(stepCount);
        }
        return notes;
    }
};

}  // namespace

TEST_F(WorkerThreadTest, EntersAndUpdatesUntilTheWorkIsFinished)
{
    EXPECT_EQ(work(1, 1), "enter update freed");
    EXPECT_EQ(work(3, 10), "enter update update update freed");
}

TEST_F(WorkerThreadTest, BrokenOffItIsNotFreedTooEarly)
{
    EXPECT_EQ(work(3, 0), "freed");
    EXPECT_EQ(work(9, 3), "enter update update freed");
}
