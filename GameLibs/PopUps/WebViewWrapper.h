#pragma once

#include <string>
#include <vector>

#include "engine/Call.h"
#include "engine/Java.h"
#include "engine/Sprite.h"

// A web page over the game. Nothing behind the page can be touched. Each of its buttons closes
// and removes it.
//
//     add(WebViewWrapper::create(address, {this, [this] { comeBack(); }}));
class WebViewWrapper : public engine::ColorLayer
{
public:
    // Creates a page with a close button. `place` is in points from the window's upper left corner;
    // without it the page leaves room for header and footer.
    static engine::Ref<WebViewWrapper> create(const std::string& address, engine::Call<> closed);
    static engine::Ref<WebViewWrapper> create(const std::string& address, engine::Rect place,
                                              engine::Call<> closed);

    // A page without buttons.
    WebViewWrapper(std::string address, engine::Rect place);

    // Adds a button that closes the page and then calls `closed`.
    void createButton(const engine::Ref<engine::Sprite>& picture, engine::Call<> closed);

    bool touchBegan(const engine::Touch& touch) override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void createCloseButton(engine::Call<> closed);
    void pushCloseButton(engine::Call<> closed);
    void setRect();
    void hideBehindPopup();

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
