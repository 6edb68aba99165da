#pragma once

#include <optional>
#include <string>

#include "GameLibs/SubScene.h"
#include "engine/TextBox.h"

class ExLabel;

// The base of the screens that name the player: the form, the server's check of the name, the
// confirmation, and the update. The footer is off meanwhile.
class NameScreen : public SubScene
{
protected:
    NameScreen();

    // --- To override

    // Puts the caption and the boxes on the empty card.
    virtual void setInputBox(engine::Node& card) = 0;
    virtual bool ignoresEmptyName() const { return false; }
    // The server has stored the name, and the player's record has it.
    virtual void nameStored() = 0;

    // --- Tools for the derived screens

    void showForm();
    void removeForm();
    // `height` is in points above the card's middle.
    engine::TextBox* addNameBox(const std::string& text, float height);
    void addPasswordBox(const std::string& text, float height);

private:
    engine::TextBox* addBox(engine::Size size, const char* picture, int maxLength, float height);
    void heroSays(const char* key);
    // Empties the card, and gives it a main button with that general text.
    void beginPage(const char* caption, void (NameScreen::*press)());
    // Shows a popup text on the card, with a button back to the form.
    ExLabel* showMessage(std::string_view key);
    void showRefusal();

    void pushDecision();
    void responseNameCheck();
    void pushReturn();
    void updateName();

    engine::Weak<engine::Node> _page;  // holds the card and the buttons
    engine::Node* _card = nullptr;
    engine::Weak<engine::TextBox> _nameBox;
    engine::Weak<engine::TextBox> _passwordBox;
    std::string _name;  // as the server accepted it; "": refused
    std::optional<std::string> _password;
};

// Renames the player, and goes back to the status screen.
class ChangeName : public NameScreen
{
public:
    void init() override { showForm(); }

private:
    void setInputBox(engine::Node& card) override;
    bool ignoresEmptyName() const override { return true; }
    void nameStored() override;
};
