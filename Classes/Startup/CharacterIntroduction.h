#pragma once

#include <string>
#include <vector>

#include "Classes/Startup/SimpleViewAnime.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/PageDots.h"

// Introduces the game's characters: while the game loads, one character after the other comes onto
// a stage and is introduced. Each stays for some seconds, or until the player taps; on the stage a
// swipe leads back as well, and a long press calls many at once.
//
// "CharacterIntroductionList.txt" lists them by id and name, and "CharacterIntroduction_ID.txt"
// says something about each.
class CharacterIntroduction : public engine::Layer
{
public:
    static constexpr float kMascotJumpHeight = 15;

    CharacterIntroduction();

    // Opens the curtain. Only the first call counts, and none does while the list has no character.
    void switchCharacterIntroductionStart();
    // Sends all characters off, and closes the curtain.
    void callFuncViewAnimeEnd();

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

protected:
    void onExit() override;

private:
    // One slide. The list's last entry has no character: it is the text for all at once.
    struct CharacterIntroductionData
    {
        unsigned id;
        std::string name;
        std::string text;
    };

    void initCharacterIntroduction();
    int slideCount() const { return static_cast<int>(_slides.size()) - 1; }
    const CharacterIntroductionData& slide(int i) const
    {
        return _slides[static_cast<std::size_t>(i)];
    }
    void callFuncViewAnimeStart();
    void viewAnimeStartCheck();
    void countPress();

    bool canSwitch() const;
    void switchCharacterIntroduction(bool forward);
    void switchCharacterIntroductionProc(bool forward);
    void switchCharacterIntroductionSchedule() { switchCharacterIntroduction(true); }
    int neighbourOf(int slide, bool forward) const;
    void showTexts(const std::string& name, const std::string& text);

    void showAllCharacter();
    void showEndAllCharacter();
    std::vector<unsigned> drawCrowd() const;

    enum class Press { None, OnStage, Long };
    bool isOnStage(const engine::Touch& touch) const;

    std::vector<CharacterIntroductionData> _slides;
    int _current = -1;  // an index into _slides; -1 before the start

    SimpleViewAnime* _stage;
    engine::Node* _mascot;  // jumps until the curtain opens
    ExLabel* _text;
    ExLabel* _oldText;  // fades out
    PageDots* _dots;

    bool _changing = false;  // until the previous character has left
    bool _showsAll = false;
    Press _press = Press::None;
    int _pressedSteps = 0;
};
