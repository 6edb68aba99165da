#include "GameLibs/Widgets/MySuperAnimNode.h"

#include <algorithm>

#include "engine/Display.h"
#include "engine/Files.h"

using namespace engine;

namespace {

constexpr char kDownloadFolder[] = "superAnim/";

std::string getFilePath(const std::string& file)
{
    if (const auto resource = files::find(file)) return *resource;
    const std::string stored = files::writableFolder() + kDownloadFolder + file;
    return !file.empty() && files::size(stored) ? stored : "";
}

}  // namespace

MySuperAnimNode::MySuperAnimNode(const std::string& file)
{
    const std::string path = getFilePath(file);
    if (!path.empty()) Init(path);
    setScale(1 / display().contentScale());  // animations count in pixels
}

void MySuperAnimNode::startAnimation(bool loop, const std::vector<std::string>& labels)
{
    _queue.clear();
    _loops = loop;
    for (const std::string& label : labels) {
        if (HasSection(label)) _queue.push_back(label);
    }
    playFirst();
}

void MySuperAnimNode::playFirst()
{
    if (!_queue.empty()) PlaySection(_queue.front(), _loops && _queue.size() == 1);
}

MySuperAnimNode::Then MySuperAnimNode::advanceAnimation()
{
    if (_loops && _queue.size() == 1) return Then::SameAgain;
    if (!_queue.empty()) {
        if (_loops) _queue.push_back(_queue.front());
        _queue.erase(_queue.begin());
    }
    if (_queue.empty()) {
        Pause();
        return Then::Nothing;
    }
    playFirst();
    return Then::NextSection;
}

void MySuperAnimNode::replaceAnimImage(const std::vector<std::string>& sprites,
                                       const std::vector<std::string>& pictures)
{
    for (std::size_t i = 0; i < std::min(sprites.size(), pictures.size()); ++i) {
        replaceSprite(sprites[i], pictures[i]);
    }
}

void MySuperAnimNode::OnAnimSectionEnd()
{
    if (_sectionEnd) {
        _sectionEnd();
    } else {
        advanceAnimation();
    }
}
