#include "GameLibs/Stage/ViewAnime.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using namespace engine;

namespace {

// From the ground up. Characters and effects stand between back and front.
enum Layers {
    kGroundZ = -1,
    kBackZ = 0,
    kPermanentLightZ = 9,
    kFrontZ = 21,
    kHeadlineZ = 22,
    kCoverZ = 80,
    kFaceUpZ = 85,
    kEdgeZ = 89,
    kCurtainZ = 90,
    kDraperyZ = 91,
    kLightZ = 1000
};

constexpr float kEdgeOverhang = 4;  // points by which the decoration hangs below the stage

constexpr float kHeadlineSeconds = 0.5f;
constexpr float kHeadlineDropPart = 0.85f;  // of the headline's height

constexpr float kLightSeconds = 0.5f;

ViewAnime*& instance()
{
    static ViewAnime* instance = nullptr;
    return instance;
}

// A layer's name among the application's pictures, and its path among the downloaded ones.
std::vector<std::string> namesOf(const Background& background, const std::string& layer)
{
    constexpr const char* kNames[] = {"landBg", "dungeonBg", ""};
    const std::string file = std::to_string(background.id) + layer;
    return {kNames[background.kind] + file, "image/animation/dungeon/" + file};
}

Ref<Texture> findBackground(const Background& background, const std::string& layer)
{
    const std::vector<std::string> names = namesOf(background, layer);
    return findPicture(names[0], names[1]);
}

void forAll(Node& node, void (Node::*act)())
{
    (node.*act)();
    for (const Ref<Node>& child : node.children()) {
        forAll(*child, act);
    }
}

}  // namespace

ViewAnime* ViewAnime::getInstance()
{
    return instance();
}

void ViewAnime::prepare()
{
    Texture::loadAhead({Curtain::kPicture, Curtain::kDraperyPicture, "protrusionCover.png",
                        "animationDecoration.png", "landBg100_1.png", "landBg100_2.png"});
}

void ViewAnime::prepare(const Background& background)
{
    Texture::loadAhead(namesOf(background, "_1.png"));
}

ViewAnime::ViewAnime()
    : _ground(add(make<ColorLayer>(kBlack, 255), kGroundZ)),
      _back(add(make<Panorama>(), kBackZ)),
      _front(add(make<Panorama>(), kFrontZ)),
      _cover(add(make<Sprite>(nullptr), kCoverZ)),
      _edge(add(createPicture("animationDecoration.png"), kEdgeZ)),
      _curtain(add(make<Curtain>(), kCurtainZ)),
      _drapery(add(createPicture(Curtain::kDraperyPicture), kDraperyZ)),
      _fittings(children())
{
    instance() = this;
    _cover->setAnchor(0.5f, 1);
    _edge->setAnchor(0.5f, 0);
    resetBg(kLandBackground);
}

ViewAnime::~ViewAnime()
{
    if (instance() == this) instance() = nullptr;
}

void ViewAnime::clear()
{
    const std::vector<Ref<Node>> all = children();
    for (const Ref<Node>& child : all) {
        if (std::find(_fittings.begin(), _fittings.end(), child) == _fittings.end()) {
            remove(child.get());
        }
    }
    setBgScrollFlg(0);
    setBgScale(1);
    forgetThrows();
    resumeViewAnime();
}

// --- Once a frame

void ViewAnime::proc()
{
    if (!_paused) {
        sortCharaZOrder();
        scroll();
        splashItems();
    }
    _curtain->proc();
}

void ViewAnime::pauseViewAnime()
{
    _paused = true;
    forAll(*this, &Node::pauseActions);
}

void ViewAnime::resumeViewAnime()
{
    _paused = false;
    forAll(*this, &Node::resumeActions);
}

// --- Background

void ViewAnime::resetBg(const Background& background)
{
    setStage(background.tallStage);
    const Ref<Texture> back = findBackground(background, "_1.png");
    _back->setPicture(back, 0, 0.5f);
    _edge->setVisible(back != nullptr);
    const float low = background.kind == Background::Battle ? kTallStageHeight : kStageHeight;
    const bool hasFront = back && background.front;
    _front->setPicture(hasFront ? findBackground(background, "_2.png") : nullptr, -low / 2, 0);
    setBgScale(1);
    _shift = 0;
    _speed = 0;
}

void ViewAnime::setStage(bool tall)
{
    const Size window = display().windowSize();
    const float height = tall ? kTallStageHeight : kStageHeight;
    const float top = tall ? 0 : kHeaderHeight;
    setPosition(window.width / 2, window.height - top - height / 2);
    _ground->setSize(window.width, height);
    _ground->setPosition(-window.width / 2, -height / 2);
    _edge->setPosition(0, -height / 2 - kEdgeOverhang);
    _drapery->setVisible(!tall);

    const bool tallScreen = isTallScreen();
    _cover->setTexture(Texture::load(tallScreen ? "protrusionCover2.png" : "protrusionCover.png"));
    const float cut = tall ? kTallStageHeight - kStageHeight - kHeaderHeight : 0;
    const Rect cover = _cover->part();
    _cover->setPart({0, cut, cover.width, std::max(0.0f, cover.height - cut)});
    _cover->setPosition(0, -height / 2);
}

void ViewAnime::setBgScrollFlg(float speed, float distance)
{
    _speed = speed;
    _distanceLeft = distance > 0 ? distance : std::numeric_limits<float>::infinity();
}

void ViewAnime::scroll()
{
    if (_speed == 0) return;
    const float distance = std::min(std::abs(_speed), _distanceLeft);
    const float step = _speed > 0 ? -distance : distance;
    _distanceLeft -= distance;
    if (_distanceLeft == 0) _speed = 0;
    _shift += step;
    _back->setShift(_shift);
    _front->setShift(_shift);
    for (Character* const character : characters()) {
        if (character->moveWithScroll) character->setPosition(character->position() + Vec{step, 0});
    }
}

void ViewAnime::fadeBgBlack(float seconds)
{
    _back->run(fadeOut(seconds));
    _front->run(fadeOut(seconds));
}

// --- Headline

void ViewAnime::addHeadline(const std::string& text)
{
    addHeadline(ExLabel::create(text, yellowText(11)));
}

void ViewAnime::addHeadline(const Ref<Node>& content)
{
    if (_headline) return Headline::setContent(*_headline.get(), content);
    _headline = add(Headline::create(content), kHeadlineZ);
    const float height = _headline->size().height;
    _headline->setAnchor(0.5f, 1);
    _headline->setPosition(0, kStageHeight / 2 + height);
    _headline->run(moveBy(kHeadlineSeconds, {0, -kHeadlineDropPart * height}));
}

void ViewAnime::removeHeadLine()
{
    remove(_headline.get());
}

// --- The speaker

FaceUp* ViewAnime::addCharacterFaceUp(const FaceUp::Line& line, bool leaves, bool high)
{
    if (_face) {
        _face->say(line.text);
    } else {
        _face = add(make<FaceUp>(line, leaves, high), kFaceUpZ);
    }
    return _face.get();
}

void ViewAnime::removeCharacterFaceUp()
{
    remove(_face.get());
}

// --- Light

void ViewAnime::flash(float fadeSeconds, float staySeconds)
{
    add(createStageSheet(kWhite, 0), kLightZ)
        ->run(sequence(fadeIn(fadeSeconds), wait(staySeconds), fadeOut(fadeSeconds), removeSelf()));
}

void ViewAnime::flashPermanence()
{
    flashPermanenceDelete();
    _light = add(createStageSheet(kWhite, 0), kPermanentLightZ);
    _light->run(fadeIn(kLightSeconds));
}

void ViewAnime::flashPermanenceDelete()
{
    remove(_light.get());
}
