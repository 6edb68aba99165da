#include <cstdio>

#include "Classes/Launch.h"
#include "GameLibs/Core/Server.h"
#include "app/Run.h"
#include "engine/Java.h"

// Opens the surface on which the Java part shows the game, and answers when the game has ended.
extern "C" JNIEXPORT jint JNICALL
Java_jp_ne_tarnwick_googleplay_1velnor_Velnor_openSurface(JNIEnv* env, jclass, jobjectArray given)
{
    std::vector<std::string> arguments;
    for (jsize i = 0; i < env->GetArrayLength(given); ++i) {
        arguments.push_back(engine::java::fromJava(
            env, static_cast<jstring>(env->GetObjectArrayElement(given, i))));
    }
    std::string complaint;
    const auto options = app::readOptions(arguments, complaint);
    if (!options) {
        std::fputs(complaint.c_str(), stderr);
        return 2;
    }
    if (!options->server.empty()) setServerHost(options->server);
    return app::run(*options, surfaceCreated);
}
