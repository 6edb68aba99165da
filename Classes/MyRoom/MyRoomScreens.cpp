#include "Classes/MyRoom/MyRoom.h"
#include "Classes/MyRoom/MyRoomMain.h"

ScreenTable MyRoom::screens()
{
    return {
        {place::kHome, createScreen<MyRoomMain>},
    };
}
