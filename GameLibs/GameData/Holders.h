#pragma once

#include <algorithm>
#include <vector>

#include "engine/Ref.h"

// The nodes that want the same thing now, such as a locked footer. A destroyed node wants nothing.
class Holders
{
public:
    void add(const engine::Object* holder)
    {
        remove(holder);
        _holders.emplace_back(holder);
    }
    void remove(const engine::Object* holder)
    {
        std::erase_if(_holders,
                      [holder](const auto& other) { return !other || other.get() == holder; });
    }
    bool any() const
    {
        return std::ranges::any_of(_holders, [](const auto& holder) { return bool(holder); });
    }

private:
    std::vector<engine::Weak<const engine::Object>> _holders;
};
