#include "engine/TextBox.h"

#include <algorithm>
#include <climits>

#include "engine/Utf8.h"

namespace engine {

namespace {

constexpr float kMargin = 8;
constexpr float kFontPart = 0.55f;  // of the box's height
constexpr Color kUnfinishedColor{90, 120, 200};
constexpr float kBlinkSeconds = 0.5f;
constexpr char kMask[] = "*";

Weak<TextBox> edited;

void removeLastCharacter(std::string& text)
{
    while (!text.empty() && !beginsCharacter(text.back()))
        text.pop_back();
    if (!text.empty()) text.pop_back();
}

}  // namespace

TextBox::TextBox(Size size, Ref<Node> background, std::string font, int priority)
    : _priority(priority)
{
    setSize(size);
    setAnchor(0.5f, 0.5f);
    setTintsChildren(true);
    receiveTouches(priority, true);

    if (Node* frame = add(background)) {
        frame->setSize(size);
        frame->setAnchor(0, 0);
        frame->setPosition(0, 0);
    }
    _line = add(make<Clip>());
    _line->setSize(size.width - 2 * kMargin, size.height);
    _line->setPosition(kMargin, 0);

    const float fontSize = size.height * kFontPart;
    _written = _line->add(make<Label>("", font, fontSize));
    _unfinishedLabel = _line->add(make<Label>("", font, fontSize));
    _cursor = _line->add(make<ColorLayer>(kBlack, 255, Size{2, fontSize}));
    _unfinishedLabel->setColor(kUnfinishedColor);
    _cursor->setVisible(false);
    _written->setAnchor(0, 0.5f);
    _unfinishedLabel->setAnchor(0, 0.5f);
    _written->setColor(kBlack);
    update();
}

void TextBox::setText(std::string text)
{
    _text = std::move(text);
    update();
}

void TextBox::setMasked(bool masked)
{
    _masked = masked;
    update();
}

// Shows the text, and while it is edited always its end.
void TextBox::update()
{
    const auto seen = [this](const std::string& text) {
        if (!_masked) return text;
        std::string masks;
        for (int i = countCharacters(text); i > 0; --i)
            masks += kMask;
        return masks;
    };
    _written->setText(seen(_text));
    _unfinishedLabel->setText(seen(_unfinished));

    const float written = _written->size().width;
    const float end = written + _unfinishedLabel->size().width;
    const float room = _line->size().width - _cursor->size().width;
    const float left = isEdited() ? std::min(0.0f, room - end) : 0;
    const float middle = size().height / 2;
    _written->setPosition(left, middle);
    _unfinishedLabel->setPosition(left + written, middle);
    _cursor->setPosition(left + end, middle - _cursor->size().height / 2);
}

// --- Editing

bool TextBox::isEdited() const
{
    return edited.get() == this;
}

// While edited, the box gets every touch first, to notice touches elsewhere.
void TextBox::begin()
{
    if (isEdited()) return;
    if (const Ref<TextBox> other = edited.lock()) other->end();
    edited = this;
    receiveTouches(INT_MIN, true);
    _cursor->run(repeatForever(sequence(show(), wait(kBlinkSeconds), hide(), wait(kBlinkSeconds))));
    update();
    _begun();
}

void TextBox::end()
{
    if (isEdited() && !_unfinished.empty()) typeText(std::string(_unfinished));
    if (!isEdited()) return;
    stop();
    _ended();
}

void TextBox::stop()
{
    if (!isEdited()) return;
    edited = nullptr;
    _unfinished.clear();
    receiveTouches(_priority, true);
    _cursor->stopActions();
    _cursor->setVisible(false);
    update();
}

bool TextBox::touchBegan(const Touch& touch)
{
    const bool inside = isShown() && holds(touch.position);
    if (!inside) end();
    return inside;
}

void TextBox::touchEnded(const Touch& touch)
{
    if (holds(touch.position)) begin();
}

void TextBox::change(std::string text)
{
    _unfinished.clear();
    const bool changes = text != _text;
    _text = std::move(text);
    update();
    if (changes) _changed(_text);
}

// --- The keyboard

Weak<TextBox> editedBox()
{
    return edited;
}

void typeText(const std::string& text)
{
    const Ref<TextBox> box = edited.lock();
    if (!box) return;
    std::string whole = box->text();
    int room = box->_maxLength > 0 ? box->_maxLength - countCharacters(whole) : INT_MAX;
    for (const char byte : text) {
        if (byte >= 0 && byte < ' ') continue;  // the box has one line
        if (beginsCharacter(byte) && room-- <= 0) break;
        whole += byte;
    }
    box->change(std::move(whole));
}

void typeUnfinished(const std::string& text)
{
    const Ref<TextBox> box = edited.lock();
    if (!box) return;
    box->_unfinished = text;
    box->update();
}

// Backspace and return belong to the input method while it composes a text.
void typeBackspace()
{
    const Ref<TextBox> box = edited.lock();
    if (!box || !box->_unfinished.empty()) return;
    std::string rest = box->text();
    removeLastCharacter(rest);
    box->change(std::move(rest));
}

void typeReturn()
{
    const Ref<TextBox> box = edited.lock();
    if (!box || !box->_unfinished.empty()) return;
    box->end();
}

void stopTyping()
{
    if (const Ref<TextBox> box = edited.lock()) box->end();
}

}  // namespace engine
