#include "app/Tree.h"

#include <cxxabi.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <sstream>
#include <typeinfo>

#include "engine/Clip.h"
#include "engine/Display.h"

namespace app {

using engine::Node;
using engine::Vec;

namespace {

// To a tenth, and never "-0".
float rounded(float value)
{
    return std::round(value * 10) / 10 + 0.0f;
}

void describe(const Node& node, int depth, std::ostream& out)
{
    if (!node.isVisible()) return;
    const Vec place = node.parent() ? node.parent()->toWindow(node.position()) : node.position();
    out << std::string(depth * 2, ' ') << className(node) << " tag ";
    if (node.tag() == engine::kNoTag) {
        out << '-';
    } else {
        out << node.tag();
    }
    out << " at " << rounded(place.x) << ',' << rounded(place.y) << " size "
        << rounded(node.size().width) << 'x' << rounded(node.size().height) << " opacity "
        << int{node.opacity()};
    const std::string caption = captionOf(node);
    if (!caption.empty()) out << " \"" << caption << '"';
    out << '\n';
    for (const auto& child : node.children()) {
        describe(*child, depth + 1, out);
    }
}

bool isInSight(const Node& node)
{
    const Vec middle = middleOf(node);
    for (const Node* above = node.parent(); above; above = above->parent()) {
        if (dynamic_cast<const engine::Clip*>(above) && !above->holds(middle)) return false;
    }
    const engine::Size window = engine::display().windowSize();
    return engine::Rect{0, 0, window.width, window.height}.contains(middle);
}

// The nodes below `parent` that aren't hidden or transparent, parents before their children.
void collectVisible(const Node& parent, std::vector<Node*>& nodes)
{
    if (!parent.isVisible()) return;
    for (const auto& child : parent.children()) {
        if (child->isVisible() && child->opacity() > 0) nodes.push_back(child.get());
        collectVisible(*child, nodes);
    }
}

}  // namespace

std::string className(const Node& node)
{
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string full = name ? name.get() : typeid(node).name();
    return full.substr(full.rfind(':') + 1);
}

std::string describeTree(const Node& root)
{
    std::ostringstream out;
    describe(root, 0, out);
    return out.str();
}

std::string inOneLine(const std::string& text)
{
    std::string line;
    for (const char c : text) {
        if (c == '\n') {
            line += "\\n";
        } else {
            line += c;
        }
    }
    return line;
}

std::string captionOf(const Node& node)
{
    return inOneLine(node.caption());
}

Vec middleOf(const Node& node)
{
    return node.toWindow(Vec{node.size().width / 2, node.size().height / 2});
}

std::vector<Node*> shownNodes(const Node& root)
{
    std::vector<Node*> nodes;
    collectVisible(root, nodes);
    std::erase_if(nodes, [](const Node* node) { return !isInSight(*node); });
    return nodes;
}

Node* findShown(const Node& root, const std::string& caption)
{
    std::vector<Node*> nodes;
    collectVisible(root, nodes);
    const auto found = std::find_if(nodes.rbegin(), nodes.rend(), [&](const Node* node) {
        return captionOf(*node) == caption && isInSight(*node);
    });
    return found == nodes.rend() ? nullptr : *found;
}

}  // namespace app
