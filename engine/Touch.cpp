#include "engine/Touch.h"

#include <algorithm>

#include "engine/Node.h"

namespace engine {

// The list stands in the order of asking: by priority, among equals the latest first, and at the
// end those who take what is left.
void TouchDispatcher::add(const Receiver& receiver)
{
    std::erase_if(_receivers, [&](const Receiver& r) { return r.node == receiver.node; });
    const auto comesLater = [&](const Receiver& other) {
        const bool unclaimed = receiver.kind == Kind::Unclaimed;
        if (unclaimed != (other.kind == Kind::Unclaimed)) return !unclaimed;
        return other.priority >= receiver.priority;
    };
    _receivers.insert(std::find_if(_receivers.begin(), _receivers.end(), comesLater), receiver);
}

void TouchDispatcher::remove(Node* node)
{
    std::erase_if(_receivers, [node](const Receiver& receiver) { return receiver.node == node; });
}

// A node that joins the running scene counts as registered now.
void TouchDispatcher::enter(Node* node)
{
    const auto place = std::find_if(_receivers.begin(), _receivers.end(),
                                    [node](const Receiver& r) { return r.node == node; });
    if (place != _receivers.end()) add(Receiver(*place));
}

bool TouchDispatcher::listens(const Node* node) const
{
    return node && node->isRunning() &&
           std::any_of(_receivers.begin(), _receivers.end(),
                       [node](const Receiver& receiver) { return receiver.node == node; });
}

void TouchDispatcher::began(int id, Vec position)
{
    if (!_enabled) return;
    if (_fingers.contains(id)) ended(id, position);  // the window lost its end
    const Touch touch{id, position, position, position};
    _fingers[id].touch = touch;

    // Who is registered while this touch is handed round isn't asked for it any more.
    struct Asked
    {
        Weak<Node> node;
        Kind kind;
    };
    std::vector<Asked> asked;
    for (const Receiver& receiver : _receivers) {
        if (receiver.node->isRunning()) asked.push_back({receiver.node, receiver.kind});
    }
    bool claimed = false;
    for (const Asked& next : asked) {
        const Ref<Node> node = next.node.lock();
        if (!listens(node.get())) continue;
        if (next.kind == Kind::Unclaimed && claimed) return;
        const bool claims = node->touchBegan(touch) || next.kind == Kind::Unclaimed;
        const auto finger = _fingers.find(id);
        if (finger == _fingers.end()) return;  // cancelled from within
        if (!claims) continue;
        finger->second.claimers.push_back(next.node);
        claimed = claimed || next.kind != Kind::Unclaimed;
        if (next.kind == Kind::Swallows) return;
    }
}

void TouchDispatcher::tell(Finger finger, void (Node::*event)(const Touch&))
{
    for (const Weak<Node>& claimer : finger.claimers) {
        const Ref<Node> node = claimer.lock();
        if (listens(node.get())) (node.get()->*event)(finger.touch);
    }
}

void TouchDispatcher::moved(int id, Vec position)
{
    const auto finger = _fingers.find(id);
    if (finger == _fingers.end()) return;
    Touch& touch = finger->second.touch;
    touch.previous = touch.position;
    touch.position = position;
    tell(finger->second, &Node::touchMoved);
}

void TouchDispatcher::ended(int id, Vec position)
{
    auto finger = _fingers.extract(id);
    if (finger.empty()) return;
    Touch& touch = finger.mapped().touch;
    touch.previous = touch.position;
    touch.position = position;
    tell(std::move(finger.mapped()), &Node::touchEnded);
}

void TouchDispatcher::cancelAll()
{
    for (auto& [id, finger] : std::exchange(_fingers, {})) {
        tell(std::move(finger), &Node::touchCancelled);
    }
}

void TouchDispatcher::setEnabled(bool enabled)
{
    _enabled = enabled;
    if (!enabled) cancelAll();
}

}  // namespace engine
