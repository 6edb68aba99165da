#pragma once

#include <string>
#include <vector>

#include "Classes/Startup/SimpleViewAnime.h"
#include "GameLibs/Widgets/ExLabel.h"

// Introduces the game's characters: while the game loads, one character after the other comes onto
// a stage and is introduced. Each stays for some seconds, or until the player taps; on the stage a
// swipe leads back as well, and a long press calls many at once.
//
// "CharacterIntroductionList.txt" lists them by id and name, and "CharacterIntroduction_ID.txt"
// says something about each.
class CharacterIntroduction : public engine::Layer
{
public:
    CharacterIntroduction();

    // The curtain opens. Only the first call counts, and none if there is nobody to introduce.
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
    // A character; the last one is none, and speaks for all.
    struct CharacterIntroductionData
    {
        unsigned id;
        std::string name;
        std::string text;
    };

    void initCharacterIntroduction();
    int slideCount() const { return static_cast<int>(_list.size()) - 1; }
    const CharacterIntroductionData& slide(int i) const
    {
        return _list[static_cast<std::size_t>(i)];
    }
    void addDots();
    void showDots(bool visible);
    void callFuncViewAnimeStart();
    void step();

    bool canSwitch() const;
    void switchCharacterIntroduction(bool forward);
    void switchCharacterIntroductionSchedule() { switchCharacterIntroduction(true); }
    int after(int slide, bool forward) const;
    void say(const std::string& name, const std::string& text);

    void showAllCharacter();
    void showEndAllCharacter();
    std::vector<unsigned> drawMany() const;

    enum class Press { None, OnStage, Long };
    bool isOnStage(const engine::Touch& touch) const;

    std::vector<CharacterIntroductionData> _list;
    int _current = -1;

    SimpleViewAnime* _stage;
    engine::Node* _waiting;  // jumps until the curtain opens
    ExLabel* _text;
    ExLabel* _oldText;
    std::vector<engine::Sprite*> _dots;

    bool _changing = false;  // until the new one has arrived
    bool _showsAll = false;
    Press _press = Press::None;
    int _pressedSteps = 0;
};

// A figure that jumps on the spot, to show that the game is busy.
engine::Ref<engine::Sprite> createJumper(engine::Vec place);
