#include "engine/Node.h"

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Display.h"

namespace engine {

namespace {

int nodes = 0;

}  // namespace

Node::Node()
{
    ++nodes;
}

Node::~Node()
{
    --nodes;
    for (const auto& timed : _timed) {
        timed->end();
        timed->node = nullptr;
    }
    ignoreTouches();
    for (const Ref<Node>& child : _children) {
        child->_parent = nullptr;
    }
}

int Node::count()
{
    return nodes;
}

// --- The tree

void Node::attach(Ref<Node> child, int z, int tag)
{
    child->removeFromParent(false);
    child->_parent = this;
    child->_z = z;
    if (tag != kNoTag) child->_tag = tag;
    _unsorted = _unsorted || (!_children.empty() && _children.back()->_z > z);
    _children.push_back(child);
    if (_running) child->enter();
}

void Node::detach(std::size_t index, bool cleanUp)
{
    const Ref<Node> child = _children[index];
    if (child->_running) child->exit();
    if (cleanUp) child->cleanUp();
    // The child's exit may have changed the list.
    const auto place = std::find(_children.begin(), _children.end(), child);
    if (place == _children.end()) return;
    child->_parent = nullptr;
    _children.erase(place);
}

void Node::remove(Node* child, bool cleanUp)
{
    const auto place = std::find(_children.begin(), _children.end(), child);
    if (place != _children.end()) detach(place - _children.begin(), cleanUp);
}

void Node::remove(int tag, bool cleanUp)
{
    remove(child(tag), cleanUp);
}

void Node::removeAll(bool cleanUp)
{
    while (!_children.empty()) {
        detach(_children.size() - 1, cleanUp);
    }
}

void Node::removeFromParent(bool cleanUp)
{
    if (_parent) _parent->remove(this, cleanUp);
}

Node* Node::child(int tag) const
{
    if (tag == kNoTag) return nullptr;
    sortChildren();
    const auto place = std::find_if(_children.begin(), _children.end(),
                                    [tag](const Ref<Node>& child) { return child->_tag == tag; });
    return place == _children.end() ? nullptr : place->get();
}

const std::vector<Ref<Node>>& Node::children() const
{
    sortChildren();
    return _children;
}

void Node::setZ(int z)
{
    if (z == _z) return;
    _z = z;
    if (!_parent) return;
    // Among siblings of the new z, the node counts as added last.
    auto& siblings = _parent->_children;
    const auto place = std::find(siblings.begin(), siblings.end(), this);
    std::rotate(place, place + 1, siblings.end());
    _parent->_unsorted = true;
}

void Node::sortChildren() const
{
    if (!_unsorted) return;
    std::stable_sort(_children.begin(), _children.end(),
                     [](const Ref<Node>& a, const Ref<Node>& b) { return a->_z < b->_z; });
    _unsorted = false;
}

// The hooks may change the tree, so both ways go through a copy and look again before each child.
void Node::enter()
{
    const Ref<Node> self(this);
    _running = true;
    director()._touches.enter(this);
    onEnter();
    for (const Ref<Node>& child : std::vector(children())) {
        if (_running && child->_parent == this && !child->_running) child->enter();
    }
}

void Node::exit()
{
    const Ref<Node> self(this);
    for (const Ref<Node>& child : std::vector(children())) {
        if (child->_parent == this && child->_running) child->exit();
    }
    onExit();
    _running = false;
}

void Node::cleanUp()
{
    stopActions();
    unscheduleAll();
    for (const Ref<Node>& child : _children) {
        child->cleanUp();
    }
}

bool Node::isShown() const
{
    for (const Node* node = this; node; node = node->_parent) {
        if (!node->_visible) return false;
    }
    return true;
}

// --- Points and boxes

Transform Node::toParent() const
{
    const Vec pivot{_anchor.x * _size.width, _anchor.y * _size.height};
    const Vec place = _anchorPlaces ? _position : _position + pivot;

    const float width = _turn == 0 ? 1 : std::cos(radians(_turn));
    Transform own = Transform::turned(_rotation, {_scaleX * width, _scaleY});
    const Vec corner = place - own(pivot);
    own.x = corner.x;
    own.y = corner.y;
    return own;
}

Transform Node::toWindow() const
{
    Transform way = toParent();
    for (const Node* node = _parent; node; node = node->_parent) {
        way = node->toParent() * way;
    }
    return way;
}

bool Node::holds(Vec windowPoint, float margin) const
{
    const Transform way = toWindow();
    if (way.isFlat()) return false;  // shrunk to nothing, or seen from its edge
    const Vec point = way.inverse()(windowPoint);
    const Rect box{-margin, -margin, _size.width + 2 * margin, _size.height + 2 * margin};
    return box.contains(point);
}

// --- Actions and schedules

void Node::start(Timed timed)
{
    timed.node = this;
    _timed.push_back(std::make_shared<Timed>(std::move(timed)));
    director()._timeline.add(_timed.back());
}

void Node::run(const Action& action, int tag)
{
    start({.kind = Timed::Kind::Action, .run = action.start(), .tag = tag});
}

void Node::stopActions()
{
    for (const auto& timed : _timed) {
        if (timed->kind == Timed::Kind::Action) timed->end();
    }
}

void Node::stopActions(int tag)
{
    for (const auto& timed : _timed) {
        if (timed->kind == Timed::Kind::Action && timed->tag == tag) timed->end();
    }
}

bool Node::hasActions() const
{
    return std::any_of(_timed.begin(), _timed.end(), [](const auto& timed) {
        return timed->kind == Timed::Kind::Action && !timed->ended;
    });
}

void Node::pauseActions()
{
    for (const auto& timed : _timed) {
        timed->paused = true;
    }
}

void Node::resumeActions()
{
    for (const auto& timed : _timed) {
        timed->paused = false;
    }
}

void Node::scheduleStep(Method method)
{
    unscheduleMethod(method);
    start({.kind = Timed::Kind::Step, .method = method});
}

void Node::schedulePlayer(Method method)
{
    unscheduleMethod(method);
    start({.kind = Timed::Kind::Player, .method = method});
}

void Node::scheduleTimer(Method method, float seconds, bool repeats)
{
    unscheduleMethod(method);
    const Action once =
        sequence(wait(seconds), engine::call(this, [this, method] { (this->*method)(); }));
    start({.kind = Timed::Kind::Timer,
           .run = (repeats ? repeatForever(once) : once).start(),
           .method = method});
}

void Node::unscheduleMethod(Method method)
{
    for (const auto& timed : _timed) {
        if (timed->method == method) timed->end();
    }
}

void Node::unscheduleAll()
{
    for (const auto& timed : _timed) {
        if (timed->kind == Timed::Kind::Timer || timed->kind == Timed::Kind::Step) timed->end();
    }
}

// --- Touches

void Node::receiveTouches(int priority, bool swallows)
{
    director()._touches.add({this, priority, swallows});
}

void Node::ignoreTouches()
{
    director()._touches.remove(this);
}

// --- Drawing

void Node::render(Canvas& canvas, const Paint& parent)
{
    if (!_visible) return;
    const Paint paint{parent.place * toParent(), parent.color * _color,
                      product(parent.opacity, _opacity), parent.color};
    const Paint below = _tintsChildren ? paint : Paint{paint.place, parent.color, parent.opacity};

    beforeRender(canvas, paint);
    bool drawn = false;
    for (const Ref<Node>& child : children()) {
        if (!drawn && child->_z >= 0) {
            draw(canvas, paint);
            drawn = true;
        }
        child->render(canvas, below);
    }
    if (!drawn) draw(canvas, paint);
    afterRender(canvas);
}

// --- Layers

Layer::Layer()
{
    setSize(display().windowSize());
    setAnchor(0.5f, 0.5f);
    setAnchorPlaces(false);
}

ColorLayer::ColorLayer() : ColorLayer(kBlack, 0)
{
}

ColorLayer::ColorLayer(Color color, std::uint8_t opacity)
    : ColorLayer(color, opacity, display().windowSize())
{
}

ColorLayer::ColorLayer(Color color, std::uint8_t opacity, Size size)
{
    setSize(size);
    setColor(color);
    setOpacity(opacity);
}

void ColorLayer::draw(Canvas& canvas, const Paint& paint)
{
    if (paint.opacity > 0) canvas.fill({0, 0, size().width, size().height}, paint);
}

}  // namespace engine
