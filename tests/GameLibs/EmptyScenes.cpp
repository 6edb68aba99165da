// Empty stand-ins for the scenes that the server's notices lead to, for tests without areas.

#include "GameLibs/PopUps/ServerNotices.h"

using namespace engine;

Ref<Node> createMainteScene(const std::string&)
{
    return make<Layer>();
}

Ref<Node> createPrisonScene()
{
    return make<Layer>();
}
