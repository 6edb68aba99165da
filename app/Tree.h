#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"

namespace app {

// The node's class, without its namespace.
std::string className(const engine::Node& node);

// The nodes that aren't hidden, a line each, indented: class, tag, place in the window, size,
// opacity, text or picture name.
std::string describeTree(const engine::Node& root);

// A text with "\n" for each line break: as describeTree() writes it and a taps script asks for it.
std::string inOneLine(const std::string& text);
// The node's text or picture name, in one line.
std::string captionOf(const engine::Node& node);

// The middle of a node, in the window.
engine::Vec middleOf(const engine::Node& node);

// The nodes below `root` that aren't hidden or transparent, and whose middle lies within the window
// and within the lists that hold them. The topmost comes last.
std::vector<engine::Node*> shownNodes(const engine::Node& root);
// The topmost of them with exactly this caption, or null.
engine::Node* findShown(const engine::Node& root, const std::string& caption);

}  // namespace app
