#pragma once

#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

// The content of an animation file: sprites with names, and sections in which they move from key to
// key. Read once and shared by all nodes that play it; docs/keyframes.md describes the format.
class KeyFrames : public Object
{
public:
    // How a sprite stands, in pixels from the animation's origin or from the sprite it is fixed on.
    struct Pose
    {
        Vec at;
        float turn = 0;
        Vec scale{1, 1};
        float opacity = 255;
        int order = 0;
        std::size_t picture = 0;  // the sprite whose picture it shows
    };
    struct Sprite
    {
        std::string name;
        std::string picture;  // its own one; empty when only the game gives it one
        Vec anchor{0.5f, 0.5f};
        int base = -1;  // the earlier sprite that carries it along
        Pose pose;
    };
    struct Key
    {
        double frame = 0;
        Pose pose;
        bool holds = false;  // until the next key, instead of moving towards it
    };
    struct Section
    {
        std::string label;
        double frames = 0;
        std::vector<std::vector<Key>> keys;  // of each sprite, the first one at frame 0
    };
    // A sprite as it is drawn at one moment.
    struct Shown
    {
        Transform place;
        Vec anchor;
        float opacity;
        int order;
        std::size_t picture;
    };

    // By full path. A missing or broken file is logged, and has neither sprites nor sections.
    static Ref<KeyFrames> load(const std::string& path);

    const std::string& name() const { return _name; }
    float rate() const { return _rate; }  // frames a second
    Size size() const { return _size; }   // of the box in which it is mirrored, in pixels
    const std::vector<Sprite>& sprites() const { return _sprites; }
    // Null when there is no such section.
    const Section* section(const std::string& label) const;

    // All sprites at a moment of a section, the farthest first.
    std::vector<Shown> show(const Section& section, double frame) const;

private:
    class Reader;

    std::string _name;
    float _rate = 30;
    Size _size;
    std::vector<Sprite> _sprites;
    std::vector<Section> _sections;
};

}  // namespace engine
