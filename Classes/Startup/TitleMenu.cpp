#include "Classes/Startup/TitleMenu.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TouchControlLayer.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

// Places on the menu's stage, as parts of its size.
constexpr Vec kTransferPart{0.2f, 0.5f};
constexpr float kRepairXPart = 0.5f;
constexpr float kInquiryXPart = 0.8f;
constexpr float kIconYPart = 0.55f;
constexpr Vec kCautionPart{0.5f, 0.2f};

constexpr char kTransferPicture[] = "transferButtonBase.png";
constexpr char kTransferPressedPicture[] = "transferButtonSelect.png";

constexpr int kCurtainZ = 1;
constexpr int kDraperyZ = 2;
constexpr int kWaitingZ = 3;

constexpr float kUnfoldSeconds = 0.1f;
constexpr float kFoldDelaySeconds = 0.15f;

constexpr Color kShadeColor{125, 125, 125};  // under the finger, and while disabled
constexpr std::uint8_t kGroundOpacity = 200;
constexpr std::uint8_t kDarkness = 128;
constexpr int kWaitingPriority = -2;  // after the menus, before the banners

// `height` is the caption's, as a part of the picture's.
Ref<Sprite> createCaptioned(const std::string& image, const std::string& caption, float height)
{
    const Ref<Sprite> picture = createPicture(image);
    if (caption.empty()) return picture;
    picture->setTintsChildren(true);
    picture->add(ExLabel::create(caption, whiteText(12)))
        ->setPosition(picture->size().width / 2, picture->size().height * height);
    return picture;
}

Ref<MenuItem> createButton(const std::string& image, const std::string& pressedImage, Call<> press,
                           const std::string& caption = {}, float captionHeight = 0)
{
    const auto shaded = [&] {
        const Ref<Sprite> picture = createCaptioned(pressedImage, caption, captionHeight);
        picture->setColor(kShadeColor);
        return picture;
    };
    return make<MenuItem>(
        MenuItem::Look{createCaptioned(image, caption, captionHeight), shaded(), shaded()},
        std::move(press));
}

}  // namespace

TitleMenu::TitleMenu() : _stage(add(make<Node>()))
{
    const Ref<Sprite> drapery = createPicture(Curtain::kDraperyPicture);
    const Size size = drapery->size();
    const Vec middle = middleOf(*drapery);
    _stage->setSize(size);
    _stage->setAnchor(0.5f, 0.5f);
    _stage->setPosition(middleOf(*this));
    _stage->add(createSceneMask(size, kGroundOpacity));
    _buttons = _stage->add(make<Menu>());
    _curtain = _stage->add(make<Curtain>(), kCurtainZ);
    _curtain->setPosition(middle);
    addAt(*_stage, drapery, middle, kDraperyZ);

    _transfer = addOnStage(createButton(kTransferPicture, kTransferPressedPicture,
                                        {this, [this] { pushTransferButton(); }}),
                           kTransferPart);
    _transfer->setEnabled(UserData::getInstance().settings.transferLocked == 0);
    _repair = addIcon("iconOthersOption.png", "ResourceRepair", kRepairXPart,
                      &TitleMenu::pushResourceButton);
    addIcon("iconStatusInquiry.png", "Inquiry", kInquiryXPart, &TitleMenu::pushInquiryButton);

    const std::string red = "<style>#col:255,51,51:#verge-col:43,43,43<style>";
    _stage->add(ExLabel::createWithStyle("\n" + red + generalText("CautionPushStart"), {}))
        ->setPosition(LayoutUtility::placeOn(*_stage, kCautionPart));
    setVisible(false);
}

TitleMenu::~TitleMenu()
{
    Texture::forget(kTransferPicture);
    Texture::forget(kTransferPressedPicture);
}

MenuItem* TitleMenu::addOnStage(const Ref<MenuItem>& item, Vec place)
{
    item->setPosition(LayoutUtility::placeOn(*_stage, place));
    return _buttons->add(item);
}

MenuItem* TitleMenu::addIcon(const char* image, const char* caption, float x, Press press)
{
    return addOnStage(createButton(image, image, {this, [this, press] { (this->*press)(); }},
                                   generalText(caption)),
                      {x, kIconYPart});
}

void TitleMenu::manyTarminalSetting()
{
    _transfer->setEnabled(true);
    _repair->setEnabled(false);
}

// --- Opening: the stage unfolds, and its curtain opens. Closing is the reverse.

void TitleMenu::toggle()
{
    if (isVisible()) {
        Close();
    } else {
        Open();
    }
}

void TitleMenu::Open()
{
    if (_moving) return;
    _moving = true;
    _closing = false;
    setVisible(true);
    _curtain->hang();
    _stage->setScale(0, 1);
    _stage->run(sequence(scaleTo(kUnfoldSeconds, 1, 1), call(this, [this] {
                             _curtain->open();
                             schedule(&TitleMenu::moveCurtain);
                         })));
}

void TitleMenu::Close()
{
    if (_moving) return;
    _moving = true;
    _closing = true;
    _chosen = Next::Stay;
    if (_inquiry) {
        HttpConnection::getInstance().forgetFailed();
        endInquiry();
    }
    _curtain->close();
    schedule(&TitleMenu::moveCurtain);
    _stage->run(sequence(wait(kFoldDelaySeconds), scaleTo(kUnfoldSeconds, 0, 1)));
}

// The curtain moves twice as fast as on the game's stage.
void TitleMenu::moveCurtain()
{
    _curtain->proc();
    _curtain->proc();
    if (_curtain->state() == Curtain::Moving) return;
    unschedule(&TitleMenu::moveCurtain);
    _moving = false;
    if (!_closing) return;
    _stage->stopActions();
    setVisible(false);
}

// --- Choices

bool TitleMenu::isIdle() const
{
    return !_moving && !_inquiry;
}

Next TitleMenu::proc()
{
    if (_inquiry) httpResponseInquiry();
    return _chosen;
}

void TitleMenu::pushTransferButton()
{
    if (isIdle()) _chosen = Next::Transfer;
}

// Without the download lists the next load fetches every file again.
void TitleMenu::pushResourceButton()
{
    if (!isIdle()) return;
    DownloadResources::forgetSaved();
    _chosen = Next::Game;
}

void TitleMenu::pushInquiryButton()
{
    if (isIdle()) httpRequestInquiry();
}

void TitleMenu::httpRequestInquiry()
{
    _inquiry.emplace();
    _inquiry->begin("&cid_skip=1");

    const auto waiting = TouchControlLayer::create();
    waiting->enable(kWaitingPriority);
    waiting->add(createSceneMask(size(), kDarkness));
    addSpinningMascot(*waiting, middleOf(*this));
    _waiting = add(waiting, kWaitingZ);
}

void TitleMenu::httpResponseInquiry()
{
    if (_inquiry->check()) endInquiry();
}

void TitleMenu::endInquiry()
{
    _inquiry.reset();
    remove(_waiting);
    _waiting = nullptr;
}

// --- Beside the menu

Ref<Menu> createTitleMenuButton(Call<> press)
{
    const auto menu = make<Menu>();
    MenuItem* const button = menu->add(createButton("landSmallButton.png", "landSmallButton.png",
                                                    std::move(press), generalText("Menu"), 0.5f));
    button->setPosition(menu->size().width - button->size().width / 2,
                        menu->size().height - button->size().height / 2);
    return menu;
}

void viewUserID(Node& screen)
{
    constexpr float kBelowTop = 10;
    const std::string id = std::to_string(UserData::getInstance().me.ownId);
    addLabel(screen, "ID：" + id, yellowText(12), {0, screen.size().height - kBelowTop},
             pivot::kLeft);
}
