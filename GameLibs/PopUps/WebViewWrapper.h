#pragma once

#include <string>

#include "engine/Call.h"
#include "engine/Java.h"
#include "engine/Sprite.h"

// A web page over the game. Nothing behind it can be touched until the player closes it by one of
// its buttons; then it is gone.
//
//     add(WebViewWrapper::create(address, {this, [this] { comeBack(); }}));
class WebViewWrapper : public engine::ColorLayer
{
public:
    // With a cross in the corner that closes it. A place counts from the window's upper left
    // corner.
    static engine::Ref<WebViewWrapper> create(const std::string& address, engine::Call<> closed);
    static engine::Ref<WebViewWrapper> create(const std::string& address, engine::Rect place,
                                              engine::Call<> closed);

    // Without any button yet.
    WebViewWrapper(std::string address, engine::Rect place);

    // Adds a button that closes the page and then calls `closed`.
    void createButton(const engine::Ref<engine::Sprite>& picture, engine::Call<> closed);

    bool touchBegan(const engine::Touch& touch) override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void makeRoom();

    struct Button
    {
        engine::Sprite* picture;
        engine::Call<> closed;
    };

    const std::string _address;
    const engine::Rect _place;
    engine::java::Object _page;
    bool _pageShown = true;
    std::vector<Button> _buttons;
};
