#pragma once

#include <string>
#include <vector>

#include "engine/KeyFrames.h"
#include "engine/Node.h"
#include "engine/Texture.h"

namespace engine {

// Plays the sections of an animation file: a character, or one of the larger effects. Its sprites
// count from the node's lower left corner, in pixels of their pictures.
class KeyFrameNode : public Node
{
public:
    KeyFrameNode();

    // By full path. A broken file is logged, and the node draws nothing.
    void Init(const std::string& path);

    bool HasSection(const std::string& label) const { return _file->section(label) != nullptr; }
    // Plays a section from its start, also when paused. An unknown section changes nothing.
    void PlaySection(const std::string& label, bool loop);
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }
    bool IsPause() const { return _paused; }
    // Neither paused nor at the end of its section.
    bool IsPlaying() const { return _section && !_paused && (_loops || !_atEnd); }

    // Shows another picture in place of a sprite's own, in this node only: by resource name, or by
    // path in the writable folder. With no such picture the sprite shows its own.
    void replaceSprite(const std::string& name, const std::string& picture);
    void resumeSprite(const std::string& name) { replaceSprite(name, {}); }

    // Calls OnTimeEvent() whenever the section reaches that part (0 to 1) of its length.
    void registerTimeEvent(const std::string& label, float part, int eventId);

    void setSpeedFactor(float factor);
    // Mirrors the whole animation within the node's width.
    void setFlipX(bool flips) { _flipX = flips; }

    std::string caption() const override;

protected:
    // A section has ended, or a looping one has ended a pass. The animation stands on the last
    // frame; it may be given another section here, be paused, or be removed.
    virtual void OnAnimSectionEnd() {}
    virtual void OnTimeEvent(int /*eventId*/) {}

    void draw(Canvas& canvas, const Paint& paint) override;

private:
    struct TimeEvent
    {
        const KeyFrames::Section* section;
        double frame;
        int id;
        bool reported;  // in this pass
    };

    void advance();
    void rewind();
    TimeEvent* nextEvent();

    Ref<KeyFrames> _file = make<KeyFrames>();
    std::vector<Ref<Texture>> _pictures;  // of each sprite

    const KeyFrames::Section* _section = nullptr;
    double _frame = 0;
    bool _loops = false;
    bool _atEnd = false;
    bool _paused = false;
    float _speed = 1;
    bool _flipX = false;
    std::vector<TimeEvent> _events;
};

}  // namespace engine
