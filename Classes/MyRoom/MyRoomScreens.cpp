#include "Classes/MyRoom/MyRoom.h"
#include "Classes/MyRoom/MyRoomMain.h"
#include "GameLibs/GameData/Places.h"

ScreenTable MyRoom::screens()
{
    return {
        {place::kHome, createScreen<MyRoomMain>},
    };
}
