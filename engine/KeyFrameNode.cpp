#include "engine/KeyFrameNode.h"

#include <algorithm>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"

namespace engine {

namespace {

constexpr float kFastest = 100;
// An event at the very start comes this much later, or a call-back that starts the section again
// would go round for ever.
constexpr double kSoonest = 0.001;

// Sums of broken frames miss the whole ones by a hair, at which pictures change and sections end.
double snapped(double frame)
{
    const double whole = std::round(frame);
    return std::abs(frame - whole) < 1e-4 ? whole : frame;
}

// A resource, or else a file of the writable folder.
Ref<Texture> findPicture(const std::string& path)
{
    if (path.empty()) return nullptr;
    if (!files::find(path)) {
        if (const Ref<Texture> stored = Texture::loadStored(path)) return stored;
    }
    return Texture::load(path);
}

}  // namespace

KeyFrameNode::KeyFrameNode()
{
    animateBy(&KeyFrameNode::advance);
}

void KeyFrameNode::Init(const std::string& path)
{
    _section = nullptr;
    _events.clear();
    _file = KeyFrames::load(path);
    setSize(_file->size());

    _pictures.clear();
    for (const KeyFrames::Sprite& sprite : _file->sprites()) {
        _pictures.push_back(findPicture(sprite.picture));
    }
}

void KeyFrameNode::PlaySection(const std::string& label, bool loop)
{
    const KeyFrames::Section* const section = _file->section(label);
    if (!section) return;
    _section = section;
    _loops = loop;
    _paused = false;
    rewind();
}

void KeyFrameNode::rewind()
{
    _frame = 0;
    _atEnd = false;
    for (TimeEvent& event : _events) {
        event.reported = false;
    }
}

void KeyFrameNode::replaceSprite(const std::string& name, const std::string& picture)
{
    const auto& sprites = _file->sprites();
    for (std::size_t i = 0; i < sprites.size(); ++i) {
        if (sprites[i].name != name) continue;
        const Ref<Texture> found = findPicture(picture);
        _pictures[i] = found ? found : findPicture(sprites[i].picture);
    }
}

void KeyFrameNode::registerTimeEvent(const std::string& label, float part, int eventId)
{
    const KeyFrames::Section* const section = _file->section(label);
    if (!section) return;
    const double frame = std::clamp(snapped(part * section->frames), kSoonest, section->frames);
    const bool missed = section == _section && frame < _frame;
    _events.push_back({section, frame, eventId, missed});
}

void KeyFrameNode::setSpeedFactor(float factor)
{
    _speed = factor > 0 ? std::min(factor, kFastest) : 0;
}

// The earliest event that is still to come in this pass; among equals the one registered first.
KeyFrameNode::TimeEvent* KeyFrameNode::nextEvent()
{
    TimeEvent* next = nullptr;
    for (TimeEvent& event : _events) {
        if (event.section != _section || event.reported) continue;
        if (!next || event.frame < next->frame) next = &event;
    }
    return next;
}

// Goes from stop to stop, events and the section's end, until the step is used up. A call-back
// may change everything here, so each round looks afresh.
void KeyFrameNode::advance()
{
    double left = _file->rate() * _speed * director().stepSeconds();
    while (IsPlaying() && isRunning()) {
        if (_atEnd) rewind();
        TimeEvent* const event = nextEvent();
        const double stop = event ? event->frame : _section->frames;
        const double reached = snapped(_frame + left);
        if (reached < stop) {
            _frame = reached;
            return;
        }
        left = reached - stop;
        _frame = stop;

        if (event) {
            event->reported = true;
            OnTimeEvent(event->id);
        } else {
            _atEnd = true;
            OnAnimSectionEnd();
        }
    }
}

std::string KeyFrameNode::caption() const
{
    return _section ? _file->name() + " " + _section->label : _file->name();
}

void KeyFrameNode::draw(Canvas& canvas, const Paint& paint)
{
    if (!_section) return;
    const Transform mirror{-1, 0, 0, 1, size().width, 0};
    const Transform place = _flipX ? paint.place * mirror : paint.place;
    const float pixels = display().contentScale();

    for (const KeyFrames::Shown& sprite : _file->show(*_section, _frame)) {
        const Texture* const picture = _pictures[sprite.picture].get();
        if (!picture || sprite.opacity <= 0) continue;
        const Size points = picture->size();
        const Size area{points.width * pixels, points.height * pixels};
        const float opacity = sprite.opacity * static_cast<float>(paint.opacity) / 255;
        canvas.picture(*picture, {0, 0, points.width, points.height},
                       {-sprite.anchor.x * area.width, -sprite.anchor.y * area.height, area.width,
                        area.height},
                       {place * sprite.place, paint.color, static_cast<std::uint8_t>(opacity)});
    }
}

}  // namespace engine
