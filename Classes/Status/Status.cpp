#include "Classes/Status/Status.h"

#include "Classes/Status/Mailbox.h"

engine::Ref<SubScene> Status::createSubScene(int number)
{
    switch (number) {
        case 6:
            return engine::make<Mailbox>();
    }
    return Placeholder::createSubScene(number);
}
