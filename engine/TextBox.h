#pragma once

#include <string>

#include "engine/Call.h"
#include "engine/Clip.h"
#include "engine/Label.h"

namespace engine {

// The layout wanted of a phone's keyboard. SDL 2 has no way to ask for one, so nothing reads it.
enum class Keyboard { Text, Numbers, Url };

// A line of text that the player types. A tap on it begins, the return key or a touch elsewhere
// ends; that touch still reaches what it hits.
class TextBox : public Node
{
public:
    // The background, a picture or a nine-slice, is stretched to the box's size.
    TextBox(Size size, Ref<Node> background, std::string font, int priority = priority::kMenu);

    void setText(std::string text);
    const std::string& text() const { return _text; }

    // How many characters can be typed; without it any number.
    void setMaxLength(int characters) { _maxLength = characters; }
    // On: every character looks the same, as in a password.
    void setMasked(bool masked);
    void setKeyboard(Keyboard keyboard) { _keyboard = keyboard; }
    Keyboard keyboard() const { return _keyboard; }

    // Callbacks for the player's editing. None is called for a box that is taken off the screen.
    void onBegin(Call<> call) { _begun = std::move(call); }
    void onChange(Call<const std::string&> call) { _changed = std::move(call); }
    void onEnd(Call<> call) { _ended = std::move(call); }

    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

protected:
    void onExit() override { stop(); }

private:
    friend void typeText(const std::string& text);
    friend void typeUnfinished(const std::string& text);
    friend void typeBackspace();
    friend void typeReturn();
    friend void stopTyping();

    bool isEdited() const;
    void begin();
    void end();
    void stop();
    void change(std::string text);
    void update();

    std::string _text;
    std::string _unfinished;
    int _priority;
    int _maxLength = 0;
    bool _masked = false;
    Keyboard _keyboard = Keyboard::Text;

    Clip* _line;  // holds the other three
    Label* _written;
    Label* _unfinishedLabel;
    Node* _cursor;

    Call<> _begun;
    Call<const std::string&> _changed;
    Call<> _ended;
};

// --- Keyboard input for the box being edited; it is dropped when no box is edited.

Weak<TextBox> editedBox();
void typeText(const std::string& text);
// Shows the text that an input method is still composing. The next call replaces it.
void typeUnfinished(const std::string& text);
void typeBackspace();
void typeReturn();
// The keyboard has gone. Text that is still being composed counts as typed.
void stopTyping();

}  // namespace engine
