#pragma once

#include <string>
#include <vector>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Stage/Curtain.h"
#include "GameLibs/Stage/FaceUp.h"
#include "GameLibs/Stage/Panorama.h"

// The stage's background. Its pictures come with the application or are downloaded.
struct Background
{
    enum Kind {
        Land,
        Dungeon,
        Battle  // as high as the tall stage
    };

    unsigned id;
    Kind kind = Land;
    bool front = false;      // with a second picture, in front of the characters
    bool tallStage = false;  // as battles and stories have it, up to the window's edge
};
inline constexpr Background kLandBackground{100, Background::Land, true};

// The stage in the upper part of nearly every screen. It shows a background, characters and
// effects (CharacterStage.h), a headline, a speaker with a speech box, and the curtain. Positions
// count from the stage's middle.
//
// The root layer owns the stage, and creates it anew after a visit to the status area, which has
// none. A node that a screen adds stays until the screen removes it or the scene changes.
class ViewAnime : public CharacterStage
{
public:
    // Returns null in the status area.
    static ViewAnime* getInstance();
    // Starts reading the stage's large pictures in the background, before it is created.
    static void prepare();
    // The same for a background that comes soon.
    static void prepare(const Background& background);
    ViewAnime();  // with the land's background
    ~ViewAnime() override;

    // At a change of scene: removes all but background and curtain, and ends pause, scroll and
    // zoom.
    void clear();

    // Call once a frame.
    void proc();
    // Pauses every node now on the stage, a speaker too: pause first, then open a talk.
    void pauseViewAnime();
    void resumeViewAnime();
    bool isPaused() const { return _paused; }

    // --- The background

    void resetBg(const Background& background);
    // Scrolls the background to the left by `speed` points a frame; negative is to the right, 0
    // stops. With a `distance` the scroll stops after so many points. Characters with
    // moveWithScroll go along.
    void setBgScrollFlg(float speed, float distance = 0);
    // Zooms the back picture about the stage's middle, until resetBg() or clear().
    void setBgScale(float scale) { _back->setScale(scale); }
    void fadeBgBlack(float seconds);

    // --- The headline slides down below the header. Adding another only replaces its content.

    void addHeadline(const std::string& text);
    void addHeadline(const engine::Ref<engine::Node>& content);
    void removeHeadLine();

    // --- A speaker's portrait and speech box. While one is shown, adding only changes the text.

    FaceUp* addCharacterFaceUp(const FaceUp::Line& line, bool leaves = true, bool high = false);
    void removeCharacterFaceUp();

    // --- White light over the stage: a flash, or a light that stays until it is deleted

    void flash(float fadeSeconds, float staySeconds);
    void flashPermanence();
    void flashPermanenceDelete();

    // --- The curtain

    Curtain::State curtain() const { return _curtain->state(); }
    // Closes the curtain.
    void sceneChange() { _curtain->close(); }
    // Opens the curtain, starting from closed.
    void sceneChangeStartClose() { _curtain->open(); }
    // Shows the curtain closed at once.
    void setCurtainLow() { _curtain->hang(); }
    // Shows or hides the drapery along the top. resetBg() shows it unless the stage is tall.
    void setCurtainUp(bool hangs) { _drapery->setVisible(hangs); }

protected:
    // The piece of wall that hides nodes which stick out below the stage.
    engine::Node& cover() { return *_cover; }

private:
    void setStage(bool tall);
    void scroll();

    engine::ColorLayer* _ground;
    Panorama* _back;
    Panorama* _front;
    engine::Sprite* _cover;
    engine::Sprite* _edge;
    Curtain* _curtain;
    engine::Sprite* _drapery;
    const std::vector<engine::Ref<engine::Node>> _fittings;  // the nodes above, which clear() keeps

    engine::Weak<engine::Sprite> _headline;
    engine::Weak<FaceUp> _face;
    engine::Weak<engine::Node> _light;

    float _shift = 0;  // of the background, in points
    float _speed = 0;  // points a frame
    float _distanceLeft = 0;
    bool _paused = false;
};
