#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"

// All that can be read on a node.
inline std::string read(const engine::Node& node)
{
    const auto* const label = dynamic_cast<const ExLabel*>(&node);
    std::string text = label ? label->text() : "";
    for (const engine::Ref<engine::Node>& child : node.children()) {
        text += read(*child);
    }
    return text;
}
