#pragma once

#include <vector>

#include "engine/Clip.h"

namespace engine {

// A window onto something taller, which a finger pulls up and down. Content that fits stands still.
// The view takes touches together with the screen behind it, and is asked first.
//
// The offset is the height of the content's lower edge above the window's: 0 shows the bottom, the
// minimum shows the top.
class ScrollView : public Clip
{
public:
    // Opens at the content's top. Without a content it makes an empty one.
    explicit ScrollView(Size size, Ref<Node> content = nullptr);

    Node* content() const { return _content; }
    void setContentSize(Size size);

    float offset() const { return _offset; }
    // Sets the offset at once. A value beyond the ends holds until the step ends.
    void setOffset(float offset);
    // Where the content's top meets the window's; above 0 for a content that is less tall.
    float minOffset() const { return size().height - _content->size().height; }
    float maxOffset() const { return 0; }
    // How far the content is scrolled down from its top.
    float depth() const { return _offset - minOffset(); }
    // Scrolls to that depth, as far as the content reaches.
    void setDepth(float depth) { setOffset(nearest(minOffset() + depth)); }

    // On: past its ends the content still follows the finger, and comes back when let go.
    void setBounces(bool bounces) { _bounces = bounces; }
    void setTakesTouches(bool takes);

    // The number of fingers on the view.
    int fingers() const { return static_cast<int>(_fingers.size()); }
    // Whether the present touch, or else the last one, became a pull: then it is no tap.
    bool hasMoved() const { return _moved; }

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override { ScrollView::touchEnded(touch); }

protected:
    // Whether the view is tracking this finger.
    bool follows(const Touch& touch) const;
    // The nearest offset that isn't beyond the ends.
    float nearest(float offset) const;
    // Changes the offset, and lets a flicked content glide on from there.
    void moveTo(float offset);
    // After every change of the offset.
    virtual void scrolled() {}
    void onExit() override { _fingers.clear(); }

private:
    void pull(float distance);
    void measureSpeed();
    void glide();
    void rest();
    void stop();
    void settle();

    Node* _content;
    float _offset = 0;
    bool _bounces = true;
    bool _takesTouches = true;

    std::vector<int> _fingers;  // the first one pulls
    bool _moved = false;
    bool _gliding = false;  // or about to, once the finger lets go
    float _pulled = 0;      // points, in this step
    float _speed = 0;       // points in a step
};

}  // namespace engine
