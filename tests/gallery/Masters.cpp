#include "Masters.h"

#include <chrono>
#include <thread>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "standin/server/Server.h"

using namespace engine;

const MasterData& loadMasters()
{
    standin::Server server;
    setServerHost(server.address());
    DefineData& defines = DefineData::getInstance();
    MasterData& master = MasterData::getInstance();
    defines.httpConnect();
    while (!defines.checkRequestData()) {
        director().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    master.create();
    while (master.checkComplete(1) == 0) {
        director().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    const std::string picture = "image/character/icon/101.png";
    const std::string path = files::find("download/monsters.zip/" + picture).value_or(picture);
    files::setWritableFolder(path.substr(0, path.size() - picture.size()));
    return master;
}
