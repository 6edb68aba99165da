#include "Classes/Launch.h"

#include "GameLibs/Android/SceneTable.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Java.h"
#include "engine/Log.h"

using engine::director;
using engine::display;

namespace {

constexpr engine::Size kDesign{320, 480};
constexpr engine::Size kTallDesign{320, 568};
constexpr float kTallFrame = 1136;  // pixels; the only height with a design of its own
constexpr float kSmallFrame = 320;  // pixels; taller frames use the "hd" pictures
constexpr float kContentScale = 960.0f / 480;

}  // namespace

LaunchHooks& surfaceCreated(int width, int height)
{
    static LaunchHooks* game = nullptr;  // lives as long as the process
    if (game) return *game;
    display().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
    game = new LaunchHooks;
    game->launched();
    return *game;
}

void fitDisplay()
{
    const float height = display().frameSize().height;
    if (height > kSmallFrame) {
        engine::files::setSearchPaths({"hd"});
        display().setContentScale(kContentScale);
    }
    display().setDesignSize(height == kTallFrame ? kTallDesign : kDesign);
}

bool LaunchHooks::launched()
{
    fitDisplay();
    transitionTitle();

    // The battle's speed-up never outlives a launch.
    CPPMyStd::deleteFile(savedFile::kSpeedUp);
    return true;
}

void LaunchHooks::toBackground()
{
    director().pause();
    engine::audio().pauseMusic();
    engine::audio().pauseAllEffects();
    NoahMyStd::setBackGround();
}

void LaunchHooks::toForeground()
{
    director().resume();
    engine::audio().resumeMusic();
    engine::audio().resumeAllEffects();
    GameData::getInstance().comeBack();
    UserData::getInstance().mail.isOutdated = true;
    NoahMyStd::setResume();
}

// --- The native methods of the Java part, which calls them on threads of its own

extern "C" {

JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*)
{
    engine::java::setMachine(machine, "jp/ne/tarnwick/googleplay_velnor/Velnor");
    return JNI_VERSION_1_4;
}

JNIEXPORT jstring JNICALL
Java_jp_ne_tarnwick_googleplay_1velnor_Velnor_nativeGetServerDomain(JNIEnv* env, jobject)
{
    return engine::java::toJava(env, serverHost());
}

// The phone pauses the game, for example for a call.
JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_Velnor_setPauseFlag(JNIEnv*, jobject)
{
    director().onNextStep([] { GameData::getInstance().phonePaused = true; });
}

// The application is being closed.
JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_Velnor_setDelete(JNIEnv*, jobject)
{
    director().end();
}

JNIEXPORT void JNICALL Java_jp_ne_tarnwick_velnor_Velnor_nativeTest(JNIEnv* env, jobject,
                                                                    jstring text)
{
    engine::log("fromJava: %s", engine::java::fromJava(env, text).c_str());
}

// Tells the billing class where to send receipts: the platform, the user agent's file, the address
// of the scripts, and the three scripts.
JNIEXPORT jstring JNICALL Java_jp_ne_tarnwick_iab_IabManager_nativeGetParamsWithString(JNIEnv* env,
                                                                                       jclass)
{
    return engine::java::toJava(env, std::string("2|") + savedFile::kUserAgent + "|" +
                                         HttpConnection::createURL("/settlement/google_play/") +
                                         "|settlement.php|"
                                         "create_dev_payload.php|delete_dev_payload.php");
}

// The player's own id; 0 before there is one.
JNIEXPORT jlong JNICALL Java_jp_ne_tarnwick_iab_IabManager_nativeGetOwnId(JNIEnv*, jclass)
{
    std::uint32_t ownId = 0;
    CPPMyStd::readRecord(savedFile::kOwnId, ownId);
    return ownId;
}

}  // extern "C"
