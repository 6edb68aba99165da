#pragma once

#include <string>

#include "engine/Node.h"

namespace app {

// The nodes that aren't hidden, a line each, indented: class, tag, place in the window, size,
// opacity, text or picture name.
std::string describeTree(const engine::Node& root);

// What a node shows, in one line: as describeTree() writes it and a taps script asks for it.
std::string captionOf(const engine::Node& node);

// The middle of a node, in the window.
engine::Vec middleOf(const engine::Node& node);

// The topmost node that a player sees with exactly this text or picture, or nothing.
engine::Node* findShown(const engine::Node& root, const std::string& caption);

}  // namespace app
