#pragma once

#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "engine/Call.h"
#include "engine/Menu.h"

class FaceUp;

// A talk that the player taps through, line by line. The speaker is shown on the stage. Below the
// stage are a Next and a skip button; nothing else can be touched.
//
//     _talk = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, 4),
//                                {this, [this] { explain(); }}));
//
// `ended` is called after the last line or on skip. The dialog stays until the screen removes it or
// starts another talk(). A tutorial's talk with pages and gift is a Lesson (Lesson.h).
class Dialog : public engine::Layer
{
public:
    using Lines = std::vector<_DialogData>;
    struct Kind
    {
        bool battle = false;   // over the tall stage, which is darkened
        bool endMark = false;  // the skip button reads "end", as in a replay
    };

    static engine::Ref<Dialog> create(Lines lines, engine::Call<> ended)
    {
        return create(std::move(lines), std::move(ended), Kind());
    }
    static engine::Ref<Dialog> create(Lines lines, engine::Call<> ended, Kind kind)
    {
        return engine::make<Dialog>(std::move(lines), std::move(ended), kind);
    }

    Dialog(Lines lines, engine::Call<> ended, Kind kind);

    // Starts another talk. Without lines, `ended` is called at the next press.
    void talk(Lines lines, engine::Call<> ended);

    // Replaces the card on the dialog and moves the button below it. `next` is called at its press.
    void showCard(const engine::Ref<engine::Node>& card, engine::Call<> next);

    void removeSkipButton();

    bool touchBegan(const engine::Touch&) override { return true; }

protected:
    void onEnter() override;
    void onExit() override;

private:
    engine::Size getButtonSize() const { return _button->size(); }
    void setButtonPosition(engine::Vec place) { _button->setPosition(place); }
    void next();
    void end();
    void reset(const _DialogData& line);

    const Kind _kind;
    Lines _lines;
    std::size_t _line = 0;  // an index into _lines
    engine::Call<> _ended;

    engine::MenuItem* _button;
    engine::MenuItem* _skip;
    engine::Weak<FaceUp> _speaker;
    _DialogData _shown;  // the line on the stage
    engine::Weak<engine::Node> _darkness;
    engine::Weak<engine::Node> _card;
};

// The middle of a card between the stage and the button below it. On a short window the card rests
// on the button, which would else cover its lower edge.
engine::Vec cardPlace(const engine::Node& card, float buttonTop);
