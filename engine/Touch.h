#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

class Node;

// Touch priorities: the receiver with the lower number is asked first.
namespace priority {
inline constexpr int kPopup = -129;
inline constexpr int kMenu = -128;
inline constexpr int kScreen = 0;
}  // namespace priority

// One finger on the glass, in window points.
struct Touch
{
    int finger = 0;
    Vec position;
    Vec previous;
    Vec start;
};

// Hands every finger to the nodes that registered for it. The rules for receivers are described at
// Node::receiveTouches.
class TouchDispatcher
{
public:
    void began(int finger, Vec position);
    void moved(int finger, Vec position);
    void ended(int finger, Vec position);
    void cancelAll();

    // If the latest tap becomes a double tap, its second half is ignored.
    void ignoreSecondTap() { _last.isOnly = true; }
    // Whether a tap that begins now would be such a second half.
    bool ignoresTap(Vec position) const;

    // While disabled no receiver gets a touch; fingers that are down are cancelled.
    void setEnabled(bool enabled);

private:
    friend class Node;

    struct Receiver
    {
        Node* node;
        int priority;
        bool swallows;
        // Each registration gets a new ticket, so that a node that was removed and registered again
        // doesn't get the end of an earlier touch.
        int ticket = 0;
    };
    struct Finger
    {
        Touch touch;
        std::vector<int> claims;  // the tickets of the receivers that took the touch
    };
    struct Tap
    {
        Vec place;
        std::uint64_t step = 0;  // the director's when it began
        bool isOnly = false;     // a second tap is ignored
    };
    using Event = void (Node::*)(const Touch&);

    void add(Receiver receiver);
    void remove(const Node* node);
    void enter(const Node* node);
    const Receiver* listening(int ticket) const;
    void tell(int ticket, Event event, const Touch& touch) const;
    void tellAll(const Finger& finger, Event event) const;

    std::vector<Receiver> _receivers;  // in the order in which they are asked
    std::map<int, Finger> _fingers;
    Tap _last;
    int _tickets = 0;
    bool _enabled = true;
};

}  // namespace engine
