#pragma once

#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "engine/Call.h"
#include "engine/Menu.h"

class FaceUp;

// A talk that the player taps through, line by line. Whoever speaks is seen on the stage; below it
// lie the button for the next line and one that skips the rest, and nothing else can be touched.
//
//     _talk = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, 4),
//                                {this, [this] { explain(); }}));
//
// After the last line, or when the rest is skipped, it calls. Everything stays as it is until the
// screen removes the talk, or goes on with another one.
class Dialog : public engine::Layer
{
public:
    using Lines = std::vector<_DialogData>;
    struct Kind
    {
        bool battle = false;  // over the tall stage, which is darkened
        bool replay = false;  // the small button says that it ends the talk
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

    // Without any line, it waits for the button.
    void talk(Lines lines, engine::Call<> ended);

    // To make room for something that is shown in the talk.
    void removeSkipButton();
    engine::Size getButtonSize() const { return _button->size(); }
    void setButtonPosition(engine::Vec place) { _button->setPosition(place); }

    bool touchBegan(const engine::Touch&) override { return true; }

protected:
    void onEnter() override;
    void onExit() override;

private:
    void next();
    void end();
    void show(const _DialogData& line);

    const Kind _kind;
    Lines _lines;
    std::size_t _line = 0;
    engine::Call<> _ended;

    engine::MenuItem* _button;
    engine::MenuItem* _skip;
    engine::Weak<FaceUp> _speaker;
    _DialogData _shown;
    engine::Weak<engine::Node> _darkness;
};
