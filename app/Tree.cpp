#include "app/Tree.h"

#include <cxxabi.h>

#include <cmath>
#include <cstdlib>
#include <memory>
#include <sstream>
#include <typeinfo>

#include "engine/Display.h"

namespace app {

using engine::Node;
using engine::Vec;

namespace {

std::string className(const Node& node)
{
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string full = name ? name.get() : typeid(node).name();
    return full.substr(full.rfind(':') + 1);
}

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

}  // namespace

std::string describeTree(const Node& root)
{
    std::ostringstream out;
    describe(root, 0, out);
    return out.str();
}

std::string captionOf(const Node& node)
{
    std::string line;
    for (const char c : node.caption()) {
        if (c == '\n') {
            line += "\\n";
        } else {
            line += c;
        }
    }
    return line;
}

Vec middleOf(const Node& node)
{
    return node.toWindow(Vec{node.size().width / 2, node.size().height / 2});
}

Node* findShown(const Node& root, const std::string& caption)
{
    if (!root.isVisible()) return nullptr;
    const auto& children = root.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (Node* found = findShown(**child, caption)) return found;
        if (!(*child)->isVisible() || (*child)->opacity() == 0) continue;
        const engine::Size window = engine::display().windowSize();
        if (captionOf(**child) == caption &&
            engine::Rect{0, 0, window.width, window.height}.contains(middleOf(**child)))
            return child->get();
    }
    return nullptr;
}

}  // namespace app
