#include "GameLibs/UserData/UserAdventure.h"

#include <string>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

// The first of them tells that there is a run, so that half a deletion leaves none.
constexpr int kRunFiles[] = {11, 12, 13, 14, 15, 16, 21, 22, 17, 18, 23, 24, 26, 27, 28, 32, 33};

}  // namespace

void UserAdventure::allDeleteAdventure()
{
    for (const int file : kRunFiles) {
        CPPMyStd::deleteFile(std::to_string(file) + ".dat");
    }
}

void UserAdventure::read(const Reply&)
{
}
