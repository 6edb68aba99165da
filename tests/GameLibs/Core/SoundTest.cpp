#include "GameLibs/Core/Sound.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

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
    std::string played;
    listenToLog([&played](const std::string& line) {
        if (line.starts_with("Playing")) played += line;
    });
    EXPECT_EQ(sound.playEffect("se01.wav"), 0u);
    effects = 1;
    sound.playEffect("se02.wav");
    listenToLog({});
    EXPECT_EQ(played, "Playing se02.wav");
}

TEST_F(SoundTest, PlaysDownloadedSoundsToo)
{
    const TempFolder folder;
    files::setWritableFolder(folder);
    EXPECT_EQ(sound.playEffect("new.wav", false, Sound::From::Downloads), Audio::kNoEffect);
    files::write(folder + "new.wav", *files::readResource("se01.wav"));
    EXPECT_NE(sound.playEffect("new.wav", false, Sound::From::Downloads), Audio::kNoEffect);
    EXPECT_EQ(sound.playEffect("new.wav"), Audio::kNoEffect) << "no resource";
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

TEST_F(SoundTest, MusicThatBeginsAtOnceEndsAFade)
{
    sound.setBackgroundMusicVolume(0.8f);
    sound.playBackgroundMusicFade("a.m4a", false);
    steps(15);
    sound.playBackgroundMusic("bgm01_1.m4a", true);
    steps(1);
    EXPECT_FLOAT_EQ(sound.getBackgroundMusicVolume(), 0.8f);
}

TEST_F(SoundTest, SilenceEndsAFade)
{
    sound.playBackgroundMusicFade("bgm01_1.m4a", true);
    steps(15);
    sound.stopBackgroundMusic();
    int played = 0;
    listenToLog([&played](const std::string& line) { played += line.starts_with("Playing"); });
    steps(30);
    listenToLog({});
    EXPECT_EQ(played, 0);
}
