#pragma once

#include "Classes/Land/FusionShow.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

// Adds the magic square, the hero, and the monster that stands on the square; 0: none. Returns the
// square, for untilLeft().
engine::Node* addMagicSquare(ViewAnime& stage, unsigned monsterId);

// The base of fusion and evolution, with the magic square on the stage. It plays the presentation:
// darkness, the FusionShow with its skip button, the result panel, and the curtain.
class MagicSquareScreen : public SubScene
{
protected:
    // The monster that UserLand names as the base; an empty record when there is none.
    const _UserMonsterData& base() const { return _user.monsters.find(_user.land.fusionBase); }

    // --- The presentation

    // Call when the server has agreed. The footer is off until animationDelete().
    void startPresentation(Place afterSharing);
    bool isPresenting() const { return _presentation != nullptr; }

    // Returns the plan of the show, in which the materials still appear.
    virtual FusionShow::Plan composeAnimation() = 0;
    // Mirrors the server's change in the player's monsters.
    virtual void bookResult() = 0;
    // Called behind the closed curtain, after the result panel was closed.
    virtual void animationDelete() = 0;

private:
    void startShow();
    void showEnded();
    void pushSkipButton();
    void composeEnd();
    void showShareButton(bool isShown);
    void addResult(engine::Node& panel) const;
    void restoreMusic() const;
    void pushDetail();
    void popupDelete();

    bool _evolves = false;
    int _plusBefore = 0;

    engine::Node* _presentation = nullptr;  // null while there is none
    // On `_presentation`
    FusionShow* _show = nullptr;
    engine::Menu* _skip = nullptr;
    engine::Menu* _share = nullptr;
    engine::Menu* _resultMenu = nullptr;
};
