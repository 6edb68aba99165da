#include "Classes/MyRoom/MyRoom.h"

#include "Classes/MyRoom/MyRoomMain.h"

using engine::make;

engine::Ref<SubScene> MyRoom::createSubScene(int number)
{
    switch (number) {
        case 0:
            return make<MyRoomMain>();
    }
    return nullptr;
}
