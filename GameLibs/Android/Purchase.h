#pragma once

#include "GameLibs/Core/Phone.h"

// Buys what GameData::buy() asks for in the phone's store, gives it to the player, and tells the
// shared popup how it ended. Meanwhile nothing on the screen can be touched.
class Purchase
{
public:
    // The store, as the phone offers it.
    struct Store
    {
        void (*buy)(int product) = sendBuyRequest;
        int (*state)() = getPaymentState;
        int (*result)() = getPaymentResult;
    };

    Purchase() = default;
    explicit Purchase(Store store) : _store(store) {}
    ~Purchase();

    // Once a frame.
    void update();

private:
    void settle(int product) const;

    const Store _store;
    bool _running = false;
};
