#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Action.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Touch.h"

namespace engine {

class Canvas;
class Timeline;
struct Timed;

// The tag of a node or action that has none.
inline constexpr int kNoTag = -1'000'000;

// A node's transform to the window, and its colour and opacity including those of its parents.
struct Paint
{
    Transform place;
    Color color;
    std::uint8_t opacity = 255;
    Color tint;  // the colour of the parents alone
};

// An element of the scene tree. Children are placed from their parent's lower left
// corner. Place, scale, rotation and hiding reach the children; colour and opacity don't, unless
// setTintsChildren() is on.
class Node : public Object
{
public:
    Node();
    ~Node() override;
    // The number of living nodes, in the scene or not. Tests find leaks with it.
    static int count();

    // --- The tree. add() ignores null, so that a missing picture only leaves a gap.

    template <class T>
    T* add(const Ref<T>& child, int z = 0, int tag = kNoTag)
    {
        if (child) attach(Ref<Node>(child), z, tag);
        return child.get();
    }
    // `cleanUp` ends the actions and schedules of the whole subtree. Without it they freeze until
    // the node is added again.
    void remove(Node* child, bool cleanUp = true);
    void remove(int tag, bool cleanUp = true);
    void removeAll(bool cleanUp = true);
    void removeFromParent(bool cleanUp = true);

    Node* parent() const { return _parent; }
    // The first direct child with that tag, or null.
    Node* child(int tag) const;
    template <class T>
    T* child(int tag) const
    {
        return dynamic_cast<T*>(child(tag));
    }
    // In drawing order: the lowest z first.
    const std::vector<Ref<Node>>& children() const;

    int tag() const { return _tag; }
    int z() const { return _z; }
    void setZ(int z);

    // True while the node is part of the running scene.
    bool isRunning() const { return _running; }

    // --- Place and look. Actions change these through the virtual setters.

    Vec position() const { return _position; }
    virtual void setPosition(Vec position) { _position = position; }
    void setPosition(float x, float y) { setPosition(Vec{x, y}); }

    // The pivot of scale and rotation, as a fraction of the size; for most nodes also the point
    // that lies at the position.
    Vec anchor() const { return _anchor; }
    virtual void setAnchor(Vec anchor) { _anchor = anchor; }
    void setAnchor(float x, float y) { setAnchor(Vec{x, y}); }
    // False: position() places the lower left corner, not the anchor.
    void setAnchorPlaces(bool places) { _anchorPlaces = places; }

    Size size() const { return _size; }
    virtual void setSize(Size size) { _size = size; }
    void setSize(float width, float height) { setSize(Size{width, height}); }

    float scaleX() const { return _scaleX; }
    float scaleY() const { return _scaleY; }
    virtual void setScale(float x, float y) { _scaleX = x, _scaleY = y; }
    void setScale(float scale) { setScale(scale, scale); }

    float rotation() const { return _rotation; }
    virtual void setRotation(float degrees) { _rotation = degrees; }

    // Degrees about the node's own upright axis: 90 is edge-on, 180 mirrored.
    float turned() const { return _turn; }
    void setTurn(float degrees) { _turn = degrees; }

    std::uint8_t opacity() const { return _opacity; }
    virtual void setOpacity(std::uint8_t opacity) { _opacity = opacity; }
    Color color() const { return _color; }
    virtual void setColor(Color color) { _color = color; }
    // True: all descendants fade and are tinted together with this node.
    void setTintsChildren(bool tints) { _tintsChildren = tints; }

    bool isVisible() const { return _visible; }
    virtual void setVisible(bool visible) { _visible = visible; }
    // True when this node and all its ancestors are visible.
    bool isShown() const;

    // --- Points and boxes between this node's space and the window.

    Transform toParent() const;
    Transform toWindow() const;
    Vec toWindow(Vec point) const { return toWindow()(point); }
    Vec fromWindow(Vec point) const { return toWindow().inverse()(point); }
    // Whether a point of the window lies within this node, or within `margin` points of it.
    bool holds(Vec windowPoint, float margin = 0) const;

    // --- Actions. Nothing moves inside run(): an action begins with the next step.

    void run(const Action& action, int tag = kNoTag);
    void stopActions();
    void stopActions(int tag);
    bool hasActions() const;
    // Pauses this node's current actions and schedules; those started later run.
    void pauseActions();
    void resumeActions();

    // --- Schedules: a method of this node is called every step, every `seconds`, or once.
    // Scheduling a method again restarts its timer; it is never scheduled twice.

    template <class T>
    void schedule(void (T::*method)())
    {
        scheduleStep(static_cast<Method>(method));
    }
    template <class T>
    void schedule(void (T::*method)(), float seconds)
    {
        scheduleTimer(static_cast<Method>(method), seconds, true);
    }
    template <class T>
    void scheduleOnce(void (T::*method)(), float seconds)
    {
        scheduleTimer(static_cast<Method>(method), seconds, false);
    }
    template <class T>
    void unschedule(void (T::*method)())
    {
        unscheduleMethod(static_cast<Method>(method));
    }
    void unscheduleAll();

    // --- Touches. A receiver is asked for each new finger, lower priorities first, among equals
    // the latest, and children before parents. A receiver whose touchBegan() returns true gets that
    // finger's later events; if it `swallows`, no further receiver is asked. Only nodes in the
    // running scene are asked, hidden ones too.

    void receiveTouches(int priority, bool swallows);
    void ignoreTouches();
    virtual bool touchBegan(const Touch&) { return false; }
    virtual void touchMoved(const Touch&) {}
    virtual void touchEnded(const Touch&) {}
    // A phone call, a popup or a change of scene has ended the touch: release the pressed button
    // without acting on it.
    virtual void touchCancelled(const Touch&) {}

    // After receiveBackKey(), the phone's back key calls backPressed().
    void receiveBackKey() { _receivesBackKey = true; }
    virtual void backPressed() {}

    // --- Drawing.

    // Draws this node and its descendants.
    void render(Canvas& canvas, const Paint& parent);
    // For tests and tree dumps: the node's own text or picture name, or "".
    virtual std::string caption() const { return {}; }

protected:
    // Calls a method at every step among the actions, at its own speed and for as long as the node
    // lives: for animation players.
    template <class T>
    void animateBy(void (T::*method)())
    {
        schedulePlayer(static_cast<Method>(method));
    }

    // Joining and leaving the running scene; parents join first and leave last.
    virtual void onEnter() {}
    virtual void onExit() {}

    // Draws this node without its children.
    virtual void draw(Canvas&, const Paint&) {}
    // Called before and after the subtree is drawn, for nodes that clip.
    virtual void beforeRender(Canvas&, const Paint&) {}
    virtual void afterRender(Canvas&) {}

private:
    friend class Director;
    friend class Timeline;
    using Method = void (Node::*)();

    void attach(Ref<Node> child, int z, int tag);
    void detach(std::size_t index, bool cleanUp);
    void enter();
    void exit();
    void cleanUp();
    void start(Timed timed);
    void sortChildren() const;
    void scheduleStep(Method method);
    void schedulePlayer(Method method);
    void scheduleTimer(Method method, float seconds, bool repeats);
    void unscheduleMethod(Method method);

    Node* _parent = nullptr;
    mutable std::vector<Ref<Node>> _children;
    std::vector<std::shared_ptr<Timed>> _timed;

    Vec _position;
    Vec _anchor;
    Size _size;
    float _scaleX = 1;
    float _scaleY = 1;
    float _rotation = 0;
    float _turn = 0;
    int _z = 0;
    int _tag = kNoTag;
    Color _color;
    std::uint8_t _opacity = 255;
    bool _tintsChildren = false;
    bool _visible = true;
    bool _anchorPlaces = true;
    bool _running = false;
    bool _receivesBackKey = false;
    mutable bool _unsorted = false;
};

// A plane as large as the window, placed by its lower left corner and scaled about its middle.
class Layer : public Node
{
public:
    Layer();
};

// A layer filled with one colour; transparent by default.
class ColorLayer : public Layer
{
public:
    ColorLayer();
    ColorLayer(Color color, std::uint8_t opacity);
    ColorLayer(Color color, std::uint8_t opacity, Size size);

protected:
    void draw(Canvas& canvas, const Paint& paint) override;
};

}  // namespace engine
