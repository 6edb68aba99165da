#include "engine/Touch.h"

#include <algorithm>
#include <utility>

#include "engine/Director.h"
#include "engine/Node.h"

namespace engine {

namespace {

constexpr std::uint64_t kDoubleTapSteps = 9;  // from the first tap's beginning to the second's
constexpr float kDoubleTapReach = 20;         // points between them

bool isBelow(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor)
        node = node->parent();
    return node != nullptr;
}

}  // namespace

// The list stands in the order of asking: by priority, and among equals the latest first. A screen
// that claims every touch may register after its lists: these are asked before it all the same.
void TouchDispatcher::add(Receiver receiver)
{
    const auto old = std::find_if(_receivers.begin(), _receivers.end(),
                                  [&](const Receiver& r) { return r.node == receiver.node; });
    if (old == _receivers.end()) {
        receiver.ticket = ++_tickets;
    } else {
        receiver.ticket = old->ticket;
        _receivers.erase(old);
    }
    auto place = std::find_if(_receivers.begin(), _receivers.end(),
                              [&](const Receiver& r) { return r.priority >= receiver.priority; });
    for (auto equal = place; equal != _receivers.end() && equal->priority == receiver.priority;
         ++equal) {
        if (isBelow(equal->node, receiver.node)) place = equal + 1;
    }
    _receivers.insert(place, receiver);
}

void TouchDispatcher::remove(const Node* node)
{
    std::erase_if(_receivers, [node](const Receiver& receiver) { return receiver.node == node; });
}

// A node that joins the running scene counts as registered now.
void TouchDispatcher::enter(const Node* node)
{
    const auto place = std::find_if(_receivers.begin(), _receivers.end(),
                                    [node](const Receiver& r) { return r.node == node; });
    if (place == _receivers.end()) return;
    const Receiver receiver = *place;
    _receivers.erase(place);
    add(receiver);
}

const TouchDispatcher::Receiver* TouchDispatcher::listening(int ticket) const
{
    const auto place = std::find_if(_receivers.begin(), _receivers.end(),
                                    [ticket](const Receiver& r) { return r.ticket == ticket; });
    return place != _receivers.end() && place->node->isRunning() ? &*place : nullptr;
}

void TouchDispatcher::tell(int ticket, Event event, const Touch& touch) const
{
    const Receiver* receiver = listening(ticket);
    if (!receiver) return;
    const Ref<Node> node(receiver->node);
    (node.get()->*event)(touch);
}

void TouchDispatcher::tellAll(const Finger& finger, Event event) const
{
    for (const int ticket : finger.claims) {
        tell(ticket, event, finger.touch);
    }
}

void TouchDispatcher::began(int id, Vec position)
{
    const auto lost = _fingers.extract(id);  // when its end never arrived
    if (lost) tellAll(lost.mapped(), &Node::touchCancelled);
    if (!_enabled) return;
    if (ignoresTap(position)) return;
    _last = {position, director().steps()};
    const Touch touch{id, position, position, position};
    _fingers[id].touch = touch;

    // A receiver that registers while this touch is dispatched doesn't get the touch.
    std::vector<int> asked;
    for (const Receiver& receiver : _receivers) {
        asked.push_back(receiver.ticket);
    }
    for (const int ticket : asked) {
        const Receiver* receiver = listening(ticket);
        if (!receiver) continue;
        const bool swallows = receiver->swallows;
        const Ref<Node> node(receiver->node);
        if (!node->touchBegan(touch)) continue;

        const auto finger = _fingers.find(id);
        if (finger == _fingers.end()) {  // cancelled from within, before this claim was known
            tell(ticket, &Node::touchCancelled, touch);
            return;
        }
        finger->second.claims.push_back(ticket);
        if (swallows) return;
    }
}

void TouchDispatcher::moved(int id, Vec position)
{
    const auto finger = _fingers.find(id);
    if (finger == _fingers.end()) return;
    Touch& touch = finger->second.touch;
    touch.previous = std::exchange(touch.position, position);
    const Finger now = finger->second;
    for (const int ticket : now.claims) {
        if (!_fingers.contains(id)) return;  // cancelled from within
        tell(ticket, &Node::touchMoved, now.touch);
    }
}

void TouchDispatcher::ended(int id, Vec position)
{
    const auto finger = _fingers.extract(id);
    if (!finger) return;
    Touch& touch = finger.mapped().touch;
    touch.previous = std::exchange(touch.position, position);
    tellAll(finger.mapped(), &Node::touchEnded);
}

void TouchDispatcher::cancelAll()
{
    for (const auto& [id, finger] : std::exchange(_fingers, {})) {
        tellAll(finger, &Node::touchCancelled);
    }
}

bool TouchDispatcher::ignoresTap(Vec position) const
{
    return _last.isOnly && director().steps() - _last.step < kDoubleTapSteps &&
           (position - _last.place).length() < kDoubleTapReach;
}

void TouchDispatcher::setEnabled(bool enabled)
{
    _enabled = enabled;
    _last = {};  // a new game's steps begin at 0 again
    if (!enabled) cancelAll();
}

}  // namespace engine
