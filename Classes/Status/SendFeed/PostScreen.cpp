#include "Classes/Status/SendFeed/PostScreen.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr TextStyle kPostText{.size = 14, .color = kBlack, .vergeOffset = 0};

constexpr Vec kMenuPart{0.5f, 0.25f};  // as parts of the window

}  // namespace

std::string PostScreen::captionOf(Service service)
{
    constexpr const char* kKeys[] = {"FeedLine", "FeedTwitter", "FeedFacebook"};
    return generalText(kKeys[static_cast<std::size_t>(service)]);
}

bool PostScreen::pushSend(Service service, const std::string& text)
{
    playSound(sound::kPress);
    switch (service) {
        case Service::Line:
            if (!isLineInstalled()) {
                ObjCMyStd::makeAlertDioalg("確認", "LINEアプリがインストールされていません");
                return false;
            }
            sendLineText(text);
            break;
        case Service::Twitter:
            sendTwitterTextWeb(text + " #" + getTwitterHash());
            break;
        case Service::Facebook:
            facebookSendDialogWithDescription(text);
            break;
    }
    return true;
}

std::vector<StatusScreen::MenuButton> PostScreen::serviceButtons(Place line, Place twitter,
                                                                 Place facebook)
{
    return {{captionOf(Service::Line), [this, line] { chooseScreen(line); }},
            {captionOf(Service::Twitter), [this, twitter] { chooseScreen(twitter); }},
            {captionOf(Service::Facebook), [this, facebook] { chooseScreen(facebook); }}};
}

void PostScreen::addPost(Service service, const std::string& text, Node& panel, float margin,
                         Place back)
{
    const auto [width, height] = panel.size();
    addLabel(panel, text, kPostText, middleOf(panel))
        ->fitDimensions({width - 2 * margin, height - 2 * margin});

    const auto send = [=, this] {
        if (pushSend(service, text)) openScreen(back);
    };
    addButtonColumn(
        {{captionOf(service), send}, {generalText("Return"), [this, back] { returnScene(back); }}},
        LayoutUtility::placeOn(*this, kMenuPart), kButtonSpacing);
    addReturnButton(back);
}
