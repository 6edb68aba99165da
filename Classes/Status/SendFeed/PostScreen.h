#pragma once

#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"

// The base of the screens that post on a social service, or choose one.
class PostScreen : public StatusScreen
{
protected:
    enum class Service { Line, Twitter, Facebook };

    static constexpr float kButtonSpacing = 4;  // points

    static std::string captionOf(Service service);
    // Plays the press sound and hands the text to the Java part. Returns false, after an alert,
    // when the service's app is missing.
    static bool pushSend(Service service, const std::string& text);

    // A button for each service, which opens that service's screen.
    std::vector<MenuButton> serviceButtons(Place line, Place twitter, Place facebook);
    // Writes the text on the panel, `margin` points from its edges, and adds the buttons to post it
    // and to return. Both lead `back`.
    void addPost(Service service, const std::string& text, engine::Node& panel, float margin,
                 Place back);
};
