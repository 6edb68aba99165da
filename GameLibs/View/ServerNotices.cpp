#include "GameLibs/Core/Judgement.h"
#include "engine/Log.h"

Situation situation()
{
    return {};
}

void give(Notice notice, int code, const std::string& text)
{
    engine::log("Notice %d: %d %s", static_cast<int>(notice), code, text.c_str());
}

void retried(bool)
{
}
