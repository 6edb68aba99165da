#pragma once

#include <functional>
#include <memory>

#include "engine/Ref.h"

namespace engine {

// A callback tied to a receiver: once the receiver is destroyed, calling it does nothing. The
// receiver is kept alive during the call, and the function may replace or drop this Call.
//
//     button->setPress({this, [this] { accept(); }});
template <class... Args>
class Call
{
public:
    Call() = default;
    template <class Function>
    Call(const Object* receiver, Function function)
        : _body(std::make_shared<const Body>(Body{receiver, std::move(function)}))
    {
    }

    void operator()(Args... args) const
    {
        const auto body = _body;
        if (!body) return;
        if (const auto receiver = body->receiver.lock()) body->function(args...);
    }

    explicit operator bool() const { return _body && _body->receiver; }

private:
    struct Body
    {
        Weak<const Object> receiver;
        std::function<void(Args...)> function;
    };
    std::shared_ptr<const Body> _body;
};

}  // namespace engine
