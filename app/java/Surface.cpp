#include <cstdio>
#include <optional>

#include "Classes/Launch.h"
#include "GameLibs/Core/Server.h"
#include "app/GameGuide.h"
#include "app/GameServer.h"
#include "app/Run.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Java.h"

extern "C" JNIEXPORT jlong JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_Velnor_now(JNIEnv*,
                                                                                     jclass)
{
    return engine::gameClock().now();
}

// Opens the surface on which the Java part shows the game, and returns when the game has ended.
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
    std::optional<app::GameServer> server;
    const auto launch = [&](int width, int height) -> engine::Application& {
        if (options->server.empty())
            server.emplace(engine::files::writableFolder() + "server", options->player,
                           engine::gameClock().randomSeed());
        setServerHost(server ? server->address() : options->server);
        return surfaceCreated(width, height);
    };
    app::GameGuide guide;
    return app::run(*options, launch, &guide);
}
