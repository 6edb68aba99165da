#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Call.h"
#include "engine/Sprite.h"

// A ring of pictures, of which one is seen at a time. The player drags a picture aside to get to
// the next. The node's position is the middle of the picture that is shown.
class FlickSlide : public engine::Node
{
public:
    // Pictures are resources, or lie in a folder of downloaded ones. With `showsSides` the
    // neighbours shine through at both sides. Returns null when there is no picture.
    static engine::Ref<FlickSlide> create(const std::string& folder,
                                          const std::vector<std::string>& pageNames, int page = 0,
                                          bool showsSides = false);

    FlickSlide(std::string folder, std::vector<std::string> pageNames, int page, bool showsSides);

    int page() const { return _page; }
    bool isMoving() const { return _state != State::Resting; }

    // Each callback gets the page shown at that moment.
    void onFlickMoveBegin(engine::Call<int> call) { _moveBegin = std::move(call); }
    void onFlickMoveEnded(engine::Call<int> call) { _moveEnded = std::move(call); }
    void onFlickChanged(engine::Call<int> call) { _changed = std::move(call); }

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    enum class State { Resting, Dragged, Settling };

    int wrapped(int page) const;
    void showPages();
    void addPage(int page, float x, std::uint8_t opacity);
    void settle(int pages);

    const std::string _folder;
    const std::vector<std::string> _pageNames;
    const bool _showsSides;
    int _page;

    engine::Node* _strip;  // moves with the finger
    engine::Size _pageSize;
    State _state = State::Resting;
    bool _moveBeginSent = false;

    engine::Call<int> _moveBegin;
    engine::Call<int> _moveEnded;
    engine::Call<int> _changed;
};
