#include "Classes/Startup/TitleMenu.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/TouchControlLayer.h"
#include "engine/Display.h"
#include "engine/Sprite.h"

using namespace engine;
using Next = StartupPage::Next;

namespace {

// Places on the menu's stage, as parts of its size.
constexpr Vec kTransfer{0.2f, 0.5f};
constexpr float kRepair = 0.5f;
constexpr float kInquiry = 0.8f;
constexpr float kIcons = 0.55f;
constexpr Vec kCaution{0.5f, 0.2f};

constexpr int kCurtainZ = 1;
constexpr int kDraperyZ = 2;
constexpr int kWaitingZ = 3;

constexpr float kUnfold = 0.1f;  // seconds
constexpr float kBeforeFold = 0.15f;

constexpr Color kShade{125, 125, 125};  // under the finger, and while disabled
constexpr std::uint8_t kGround = 200;
constexpr std::uint8_t kDarkness = 128;
constexpr int kBehindMenus = -2;  // touch priority, before banners

// A picture with a caption on it.
Ref<Sprite> createCaptioned(const std::string& image, const std::string& caption, float height)
{
    const Ref<Sprite> picture = Sprite::create(image);
    if (!picture || caption.empty()) return picture;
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
        if (picture) picture->setColor(kShade);
        return picture;
    };
    return make<MenuItem>(
        MenuItem::Look{createCaptioned(image, caption, captionHeight), shaded(), shaded()},
        std::move(press));
}

}  // namespace

TitleMenu::TitleMenu() : _stage(add(make<Node>()))
{
    const Ref<Sprite> drapery = Sprite::create(Curtain::kDraperyPicture);
    const Size size = drapery ? drapery->size() : Size{this->size().width, this->size().width / 2};
    const Vec middle{size.width / 2, size.height / 2};
    _stage->setSize(size);
    _stage->setAnchor(0.5f, 0.5f);
    _stage->setPosition(this->size().width / 2, this->size().height / 2);
    _stage->add(make<ColorLayer>(kBlack, kGround, size));
    _buttons = _stage->add(make<Menu>());
    _curtain = _stage->add(make<Curtain>(), kCurtainZ);
    _curtain->setPosition(middle);
    if (drapery) _stage->add(drapery, kDraperyZ)->setPosition(middle);

    _transfer = addOnStage(createButton("transferButtonBase.png", "transferButtonSelect.png",
                                        {this, [this] { pushTransferButton(); }}),
                           kTransfer);
    _transfer->setEnabled(UserData::getInstance().settings.transferLocked == 0);
    _repair =
        addIcon("iconOthersOption.png", "ResourceRepair", kRepair, &TitleMenu::pushResourceButton);
    addIcon("iconStatusInquiry.png", "Inquiry", kInquiry, &TitleMenu::pushInquiryButton);

    const std::string red = "<style>#col:255,51,51:#verge-col:43,43,43<style>";
    _stage->add(ExLabel::createWithStyle("\n" + red + generalText("CautionPushStart"), {}))
        ->setPosition(LayoutUtility::placeOn(*_stage, kCaution));
    setVisible(false);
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
                      {x, kIcons});
}

void TitleMenu::manyTarminalSetting()
{
    _transfer->setEnabled(true);
    _repair->setEnabled(false);
}

// --- Opening and closing: the stage unfolds, and its curtain opens; or the other way round.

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
    _stage->run(sequence(scaleTo(kUnfold, 1, 1), call(this, [this] {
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
    _stage->run(sequence(wait(kBeforeFold), scaleTo(kUnfold, 0, 1)));
}

// Twice as fast as on the game's stage.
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
    if (_inquiry && _inquiry->check()) endInquiry();
    return _chosen;
}

void TitleMenu::pushTransferButton()
{
    if (isIdle()) _chosen = Next::Transfer;
}

// Without its lists the next load fetches every file again.
void TitleMenu::pushResourceButton()
{
    if (!isIdle()) return;
    CPPMyStd::deleteFile("download.txt");
    CPPMyStd::deleteFile("update.txt");
    _chosen = Next::Game;
}

void TitleMenu::pushInquiryButton()
{
    if (!isIdle()) return;
    _inquiry.emplace();
    _inquiry->begin("&cid_skip=1");

    const auto waiting = TouchControlLayer::create();
    waiting->enable(kBehindMenus);
    waiting->add(make<ColorLayer>(kBlack, kDarkness));
    if (Sprite* const figure = waiting->add(Sprite::create("connectFernandes.png"))) {
        figure->setPosition(size().width / 2, size().height / 2);
        figure->run(repeatForever(rotateBy(1, 360)));
    }
    _waiting = add(waiting, kWaitingZ);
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

Ref<ExLabel> createOwnIdLabel()
{
    constexpr float kBelowEdge = 10;
    const std::string id = std::to_string(UserData::getInstance().me.ownId);
    const auto label = ExLabel::create("ID：" + id, yellowText(12));
    label->setAnchor(0, 0.5f);
    label->setPosition(0, display().windowSize().height - kBelowEdge);
    return label;
}
