#include "GameLibs/Core/Sound.h"

#include "engine/Files.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class SoundTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        files::setResourceFolders({paths::kResources});
        scene->add(Ref<Sound>(&sound));
    }
    void TearDown() override
    {
        sound.setSwitches({});
        audio().end();
        Stage::TearDown();
    }

    Sound& sound = Sound::getInstance();
};

}  // namespace

TEST_F(SoundTest, PlaysWhatThePlayerHasOn)
{
    int effects = 0;
    sound.setSwitches({.effects = &effects});
    EXPECT_EQ(sound.playEffect("se01.wav"), 0u);
    effects = 1;
    EXPECT_NE(sound.playEffect("se01.wav"), 0u);
}

TEST_F(SoundTest, MusicFadesOutBeforeTheNext)
{
    sound.setBackgroundMusicVolume(0.8f);
    sound.playBackgroundMusicFade("a.m4a", true);
    steps(15);
    EXPECT_NEAR(sound.getBackgroundMusicVolume(), 0.4f, 0.03f);
    sound.playBackgroundMusicFade("bgm01_1.m4a", true);
    steps(16);
    EXPECT_FLOAT_EQ(sound.getBackgroundMusicVolume(), 0.8f);
}
