#include "tests/gallery/World.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "standin/server/Server.h"

namespace {

void stepUntil(bool (*isDone)())
{
    while (!isDone()) {
        engine::director().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// Copies what the game would download into the writable folder.
void download()
{
    namespace fs = std::filesystem;
    const fs::path known = "download/monsters.zip/image/character/icon/101.png";
    fs::path folder = engine::files::find(known).value_or("");
    for (const fs::path& part : known) {
        if (part != *known.begin()) folder = folder.parent_path();
    }
    constexpr auto kAll = fs::copy_options::recursive | fs::copy_options::overwrite_existing;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        if (entry.path().extension() == ".zip")
            fs::copy(entry, engine::files::writableFolder(), kAll);
    }
    fs::copy(folder.parent_path() / "update", engine::files::writableFolder(), kAll);
}

}  // namespace

const MasterData& loadWorld()
{
    standin::Server server;
    setServerHost(server.address());
    DefineData::getInstance().httpConnect();
    stepUntil([] { return DefineData::getInstance().checkRequestData(); });
    MasterData::getInstance().loadFiles();
    MasterData::getInstance().create();
    stepUntil([] { return MasterData::getInstance().checkComplete(1) != 0; });
    MasterData::getInstance().masterSelectLoadBroadcast({&MasterData::getInstance().actions});
    stepUntil([] { return MasterData::getInstance().checkMasterSelectLoadBroadcast(); });
    download();
    return MasterData::getInstance();
}
