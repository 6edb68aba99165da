#include "engine/KeyFrames.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>

#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {

namespace {

float mix(float from, float to, float part)
{
    return from + (to - from) * part;
}

Vec mix(Vec from, Vec to, float part)
{
    return from + (to - from) * part;
}

Transform standing(const KeyFrames::Pose& pose)
{
    Transform place = Transform::turned(pose.turn, pose.scale);
    place.x = pose.at.x;
    place.y = pose.at.y;
    return place;
}

KeyFrames::Pose poseAt(const std::vector<KeyFrames::Key>& keys, double frame)
{
    const auto next =
        std::find_if(keys.begin() + 1, keys.end(),
                     [frame](const KeyFrames::Key& key) { return key.frame > frame; });
    const KeyFrames::Key& last = next[-1];
    KeyFrames::Pose pose = last.pose;
    if (next == keys.end() || last.holds) return pose;

    const auto part = static_cast<float>((frame - last.frame) / (next->frame - last.frame));
    pose.at = mix(pose.at, next->pose.at, part);
    pose.turn = mix(pose.turn, next->pose.turn, part);
    pose.scale = mix(pose.scale, next->pose.scale, part);
    pose.opacity = mix(pose.opacity, next->pose.opacity, part);
    return pose;
}

// The limit of a number in a file: far beyond anything drawn, and safe in every calculation.
constexpr float kLargestNumber = 1e6f;
constexpr float kLargestRate = 120;

}  // namespace

// Takes the file apart line by line and word by word, and gives up at the first that makes no
// sense.
class KeyFrames::Reader
{
public:
    explicit Reader(KeyFrames& file) : _file(file) {}

    void read(const std::string& text)
    {
        std::istringstream lines(text);
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            try {
                split(line);
                if (!atEnd()) readLine();
            } catch (const std::runtime_error& complaint) {
                warn("%s, line %d: %s", _file._name.c_str(), number, complaint.what());
                _file._sprites.clear();
                _file._sections.clear();
                return;
            }
        }
    }

private:
    [[noreturn]] static void fail(const std::string& complaint)
    {
        throw std::runtime_error(complaint);
    }

    void split(std::string line)
    {
        line.resize(std::min(line.find('#'), line.size()));
        for (std::size_t at = 0; (at = line.find(',', at)) != std::string::npos; at += 3) {
            line.replace(at, 1, " , ");
        }
        std::istringstream words(line);
        _words.assign(std::istream_iterator<std::string>(words), {});
        _next = 0;
    }

    void readLine()
    {
        if (take("rate")) {
            _file._rate = number(1, kLargestRate);
        } else if (take("size")) {
            _file._size.width = number(0);
            _file._size.height = number(0);
        } else if (take("sprite")) {
            readSprite();
        } else if (take("section")) {
            readSection();
        } else {
            readKeys();
        }
        if (!atEnd()) fail("\"" + word() + "\" is too much here");
    }

    // sprite NAME PICTURE [on SPRITE] [anchor X Y] [values]
    void readSprite()
    {
        if (!_file._sections.empty()) {
            fail("sprites stand before the first section");
        }
        Sprite sprite;
        sprite.name = word();
        if (find(sprite.name) >= 0) fail("\"" + sprite.name + "\" stands twice");
        if (!take("none")) sprite.picture = word();
        sprite.pose.picture = _file._sprites.size();
        while (!atEnd()) {
            if (take("on")) {
                sprite.base = known(word());
            } else if (take("anchor")) {
                sprite.anchor = point();
            } else {
                readValue(sprite.pose);
            }
        }
        _file._sprites.push_back(std::move(sprite));
    }

    // section LABEL FRAMES
    void readSection()
    {
        Section section;
        section.label = word();
        if (_file.section(section.label)) {
            fail("\"" + section.label + "\" stands twice");
        }
        section.frames = number(1, kLargestNumber);
        for (const Sprite& sprite : _file._sprites) {
            section.keys.push_back({Key{.frame = 0, .pose = sprite.pose}});
        }
        _file._sections.push_back(std::move(section));
    }

    // SPRITE FRAME [values] [hold], FRAME [values] [hold], ...
    void readKeys()
    {
        const int sprite = known(word());
        if (_file._sections.empty()) fail("keys stand in a section");
        const double frames = _file._sections.back().frames;
        std::vector<Key>& keys = _file._sections.back().keys[sprite];
        do {
            Key key = keys.back();
            key.holds = false;
            key.frame = number(0, static_cast<float>(frames));
            while (!atEnd() && _words[_next] != ",") {
                if (take("hold")) {
                    key.holds = true;
                } else {
                    readValue(key.pose);
                }
            }
            if (key.frame == 0 && keys.size() == 1) keys.clear();
            if (!keys.empty() && key.frame <= keys.back().frame) {
                fail("the frames of a sprite's keys must rise");
            }
            keys.push_back(key);
        } while (take(","));
    }

    void readValue(Pose& pose)
    {
        if (take("at")) {
            pose.at = point();
        } else if (take("turn")) {
            pose.turn = number();
        } else if (take("scale")) {
            pose.scale = point();
        } else if (take("opacity")) {
            pose.opacity = number(0, 255);
        } else if (take("order")) {
            pose.order = static_cast<int>(number());
        } else if (take("picture")) {
            pose.picture = known(word());
        } else {
            fail("\"" + word() + "\" is unknown here");
        }
    }

    bool atEnd() const { return _next == _words.size(); }

    bool take(const char* word)
    {
        if (atEnd() || _words[_next] != word) return false;
        ++_next;
        return true;
    }

    const std::string& word()
    {
        if (atEnd()) fail("something is missing at the end");
        return _words[_next++];
    }

    float number(float least = -kLargestNumber, float most = kLargestNumber)
    {
        const std::string& text = word();
        const char* const textEnd = text.data() + text.size();
        float number = 0;
        const auto [end, error] = std::from_chars(text.data(), textEnd, number);
        if (end != textEnd || error != std::errc()) fail("\"" + text + "\" should be a number");
        if (!(number >= least && number <= most)) {
            std::ostringstream complaint;
            complaint << text << " should lie between " << least << " and " << most;
            fail(complaint.str());
        }
        return number;
    }

    Vec point()
    {
        const float x = number();
        return {x, number()};
    }

    int find(const std::string& name) const
    {
        const auto& sprites = _file._sprites;
        const auto found =
            std::find_if(sprites.begin(), sprites.end(),
                         [&name](const Sprite& sprite) { return sprite.name == name; });
        return found == sprites.end() ? -1 : static_cast<int>(found - sprites.begin());
    }

    int known(const std::string& name) const
    {
        const int sprite = find(name);
        if (sprite < 0) fail("there is no sprite \"" + name + "\"");
        return sprite;
    }

    KeyFrames& _file;
    std::vector<std::string> _words;
    std::size_t _next = 0;
};

Ref<KeyFrames> KeyFrames::load(const std::string& path)
{
    static auto* const loaded = new std::map<std::string, Weak<KeyFrames>>;
    Weak<KeyFrames>& known = (*loaded)[path];
    if (known) return known.lock();

    const Ref<KeyFrames> file = make<KeyFrames>();
    file->_name = path.substr(path.rfind('/') + 1);
    known = file;
    if (const auto text = files::read(path)) {
        Reader(*file).read(*text);
    } else {
        warn("%s: there is no such animation", path.c_str());
    }
    return file;
}

const KeyFrames::Section* KeyFrames::section(const std::string& label) const
{
    const auto found =
        std::find_if(_sections.begin(), _sections.end(),
                     [&label](const Section& section) { return section.label == label; });
    return found == _sections.end() ? nullptr : &*found;
}

std::vector<KeyFrames::Shown> KeyFrames::show(const Section& section, double frame) const
{
    std::vector<Shown> all;
    all.reserve(_sprites.size());
    for (std::size_t i = 0; i < _sprites.size(); ++i) {
        const Pose pose = poseAt(section.keys[i], frame);
        Shown shown{standing(pose), _sprites[i].anchor, pose.opacity, pose.order, pose.picture};
        if (_sprites[i].base >= 0) {
            const Shown& base = all[_sprites[i].base];
            shown.place = base.place * shown.place;
            shown.opacity *= base.opacity / 255;
        }
        all.push_back(shown);
    }
    std::stable_sort(all.begin(), all.end(),
                     [](const Shown& a, const Shown& b) { return a.order < b.order; });
    return all;
}

}  // namespace engine
