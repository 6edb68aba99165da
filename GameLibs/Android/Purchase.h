#pragma once

#include "GameLibs/Core/Phone.h"

// Runs the purchase that GameData::buy() asks for in the phone's store, credits the product, and
// tells the shared popup the result. Touches are switched off meanwhile.
class Purchase
{
public:
    // The calls into the phone's store; a test passes its own.
    struct Store
    {
        void (*buy)(int product) = sendBuyRequest;
        int (*state)() = getPaymentState;
        int (*result)() = getPaymentResult;
    };

    Purchase() = default;
    explicit Purchase(Store store) : _store(store) {}
    ~Purchase();

    // Call once a frame.
    void update();

private:
    void settle(int product) const;

    const Store _store;
    bool _running = false;
};
