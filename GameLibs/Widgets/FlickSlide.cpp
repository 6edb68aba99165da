#include "GameLibs/Widgets/FlickSlide.h"

#include <cmath>
#include <utility>

#include "GameLibs/Widgets/PictureFamily.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kDragThreshold = 10;  // points that a finger may move before a drag begins
constexpr float kTurningPart = 0.3f;  // of a page's width: a longer drag turns the page
constexpr float kSettleSeconds = 0.1f;
constexpr float kRestSeconds = 0.08f;
constexpr std::uint8_t kSideOpacity = 80;
constexpr float kBlankHeight = 138;  // of a page whose picture is missing

}  // namespace

Ref<FlickSlide> FlickSlide::create(const std::string& folder,
                                   const std::vector<std::string>& pageNames, int page,
                                   bool showsSides)
{
    if (pageNames.empty()) return nullptr;
    return make<FlickSlide>(folder, pageNames, page, showsSides);
}

FlickSlide::FlickSlide(std::string folder, std::vector<std::string> pageNames, int page,
                       bool showsSides)
    : _folder(std::move(folder)),
      _pageNames(std::move(pageNames)),
      _showsSides(showsSides),
      _page(wrapped(page)),
      _strip(add(make<Node>())),
      _pageSize{display().windowSize().width, kBlankHeight}
{
    showPages();
    receiveTouches(priority::kScreen, true);
}

int FlickSlide::wrapped(int page) const
{
    const int count = static_cast<int>(_pageNames.size());
    return (page % count + count) % count;
}

// --- Pages

void FlickSlide::showPages()
{
    _strip->removeAll();
    _strip->setPosition(0, 0);
    addPage(_page, 0, 255);
    const std::uint8_t sides = _showsSides ? kSideOpacity : 255;
    addPage(wrapped(_page + 1), _pageSize.width, sides);
    addPage(wrapped(_page - 1), -_pageSize.width, sides);
}

void FlickSlide::addPage(int page, float x, std::uint8_t opacity)
{
    const std::string& name = _pageNames[static_cast<std::size_t>(page)];
    const auto picture = Sprite::create(findPicture(name, _folder + name));
    if (!picture) return;  // a blank page can still be flicked past
    if (x == 0) _pageSize = picture->size();
    picture->setPosition(x, 0);
    picture->setOpacity(opacity);
    _strip->add(picture);
}

// --- Dragging

bool FlickSlide::touchBegan(const Touch& touch)
{
    const Vec place = fromWindow(touch.position);
    const bool isInside =
        std::abs(place.x) <= _pageSize.width / 2 && std::abs(place.y) <= _pageSize.height / 2;
    if (_state != State::Resting || !isInside || !isShown()) return false;
    _state = State::Dragged;
    _moveBeginSent = false;
    return true;
}

void FlickSlide::touchMoved(const Touch& touch)
{
    const float distance = touch.position.x - touch.start.x;
    _strip->setPosition(distance, 0);
    if (_moveBeginSent || std::abs(distance) <= kDragThreshold) return;
    _moveBeginSent = true;
    _moveBegin(_page);
}

void FlickSlide::touchEnded(const Touch&)
{
    const float distance = _strip->position().x;
    const bool turns = std::abs(distance) > kTurningPart * _pageSize.width;
    if (distance == 0) {
        _state = State::Resting;
    } else {
        settle(!turns ? 0 : distance < 0 ? 1 : -1);
    }
}

// Slides to the next page (1) or the previous one (-1), or back to the shown one (0).
void FlickSlide::settle(int pages)
{
    _state = State::Settling;
    const Vec end{-_pageSize.width * static_cast<float>(pages), 0};
    _strip->run(sequence(moveTo(kSettleSeconds, end), wait(pages == 0 ? 0 : kRestSeconds),
                         call(this, [this, pages] {
                             if (pages != 0) {
                                 _page = wrapped(_page + pages);
                                 showPages();
                                 _changed(_page);
                             }
                             _state = State::Resting;
                             _moveEnded(_page);
                         })));
}
