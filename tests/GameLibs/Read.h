#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"

// The texts of a node's labels, joined.
inline std::string read(const engine::Node& node)
{
    const auto* const label = dynamic_cast<const ExLabel*>(&node);
    std::string text = label ? label->text() : "";
    for (const engine::Ref<engine::Node>& child : node.children()) {
        text += read(*child);
    }
    return text;
}

// The first node that can be seen with that text or picture.
inline const engine::Node* find(const engine::Node& root, const std::string& caption)
{
    if (!root.isVisible()) return nullptr;
    if (root.caption() == caption) return &root;
    for (const engine::Ref<engine::Node>& child : root.children()) {
        if (const engine::Node* const found = find(*child, caption)) return found;
    }
    return nullptr;
}
