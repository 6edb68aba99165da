// The power of a party as its screens show it, with equipment, skills and a guest, against adding
// up the monsters' bare attack values.
#include <cstdio>
#include <filesystem>
#include <thread>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "bench/Bench.h"
#include "engine/Files.h"
#include "standin/server/Server.h"

namespace {

constexpr int kTimes = 1000;

template <class Condition>
void stepUntil(Condition condition)
{
    while (!condition()) {
        engine::director().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// Loads the stand-in server's veteran.
void load(UserData& user)
{
    DefineData::getInstance().httpConnect();
    stepUntil([] { return DefineData::getInstance().checkRequestData(); });
    user.registUserIDPass();
    stepUntil([&user] { return user.checkRegistUserIDPass(); });
    MasterData& master = user.master;
    master.masterSelectLoadStart(
        {&master.monsters, &master.items, &master.skills, &master.monstersQuests});
    stepUntil([&master] { return master.isEndMasterSelectLoad(); });
    user.selectDataLoad({&user.weapons, &user.monsters, &user.parties, &user.monstersQuest});
    stepUntil([&user] { return user.checkSelectDataLoad(); });
}

// Makes a copy of the first member the guest.
void inviteGuest(UserData& user)
{
    _GuestUserData& guest = user.adventure.adventureData.guestData;
    guest.leader = user.monsters.find(user.parties.data().row()[0]);
    guest.atkWeapon = user.weapons.find(guest.leader.weaponId);
    guest.defWeapon = user.weapons.find(guest.leader.guardId);
}

int bareAttack(const UserData& user)
{
    int attack = 0;
    for (const unsigned uniqueId : user.parties.data().row()) {
        const _UserMonsterData& owned = user.monsters.find(uniqueId);
        attack +=
            getMonsterAtk(user.master.monsters.find(owned.monsterId), owned.level, owned.plus);
    }
    return attack;
}

}  // namespace

int main()
{
    const std::string folder = std::filesystem::temp_directory_path() / "velnor-bench-power/";
    std::filesystem::create_directories(folder);
    engine::files::setWritableFolder(folder);
    const standin::Server server;
    setServerHost(server.address());
    startScene();

    MasterData master;
    UserData user(master);
    load(user);
    inviteGuest(user);
    const _PartyData::Row& row = user.parties.data().row();
    int total = 0;
    int bare = 0;
    const double party =
        milliseconds(kTimes, [&] { total = getTotalAtk(user, row, {.guest = true}); });
    const double monsters = milliseconds(kTimes, [&] { bare = bareAttack(user); });
    std::printf("power: %.1f times the bare monsters (%.1f us, %.1f us; attack %d, %d)\n",
                party / monsters, party * 1000, monsters * 1000, total, bare);
    std::filesystem::remove_all(folder);
}
