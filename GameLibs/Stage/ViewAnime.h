#pragma once

#include <string>
#include <vector>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Stage/Curtain.h"
#include "GameLibs/Stage/FaceUp.h"
#include "GameLibs/Stage/Panorama.h"

// What stands behind the characters. Its pictures came with the application, or were downloaded.
struct Background
{
    enum Kind {
        Land,
        Dungeon,
        Battle  // as high as the tall stage
    };

    unsigned id;
    Kind kind = Land;
    bool front = false;      // with a second picture, before the characters
    bool tallStage = false;  // as battles and stories have it, up to the window's edge
};
inline constexpr Background kLandBackground{100, Background::Land, true};

// The stage in the upper part of nearly every screen. Characters and effects (CharacterStage.h)
// stand before a background; above them may hang a headline; somebody may say something; and a
// curtain hides what changes. Its places count from the middle.
//
// The root layer makes it anew after each visit to the status area, which has none; others only
// watch it. What a screen puts there stays until the next scene, or until the screen takes it off.
class ViewAnime : public CharacterStage
{
public:
    // The stage there is; nothing in the status area.
    static ViewAnime* getInstance();
    // While there is none, but soon will be: its pictures are large.
    static void prepare();
    ViewAnime();  // with the land's background
    ~ViewAnime() override;

    // For another scene: what was put here goes, but for the background and the curtain.
    void clear();

    // Once a frame.
    void proc();
    // Holds everything that is on the stage now, but the curtain. A node added later moves: pause
    // first, then open a talk or a cut-in.
    void pauseViewAnime();
    void resumeViewAnime();
    bool isPaused() const { return _paused; }

    // --- The background

    void resetBg(const Background& background);
    // It rolls by, so many points a frame to the left; with a minus to the right, and 0 stops it.
    // It may stop by itself after some way. Characters with moveWithScroll go along.
    void setBgScrollFlg(float speed, float way = 0);
    void fadeBgBlack(float seconds);

    // --- The headline comes down below the header. A further one only changes what it says.

    void addHeadline(const std::string& text);
    void addHeadline(const engine::Ref<engine::Node>& content);
    void removeHeadLine();

    // --- Somebody who talks. While there is one, another line only changes the text.

    FaceUp* addCharacterFaceUp(const FaceUp::Line& line, bool leaves = true, bool high = false);
    void removeCharacterFaceUp();

    // --- White light, which comes, stays for some seconds and goes; or stays until it is deleted

    void flash(float fadeSeconds, float staySeconds);
    void flashPermanence();
    void flashPermanenceDelete();

    // --- The curtain

    Curtain::State curtain() const { return _curtain->state(); }
    void sceneChange() { _curtain->close(); }
    void sceneChangeStartClose() { _curtain->open(); }
    void setCurtainLow() { _curtain->hang(); }
    // The drapery above it hangs over the low stage.
    void setCurtainUp(bool hangs) { _drapery->setVisible(hangs); }

protected:
    // Hides what protrudes below the stage, and looks like the wall there.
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
    const std::vector<engine::Ref<engine::Node>> _fittings;  // all these

    engine::Weak<engine::Sprite> _headline;
    engine::Weak<FaceUp> _face;
    engine::Weak<engine::Node> _light;

    float _shift = 0;  // of the background
    float _speed = 0;
    float _wayLeft = 0;
    bool _paused = false;
};
