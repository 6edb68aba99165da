#include "Classes/Status/Presents/PresentSendMenu.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::fitWidth;

namespace {

constexpr std::size_t kMostAtOnce = 11;

// From the window's upper left corner.
constexpr Vec kMessagePlace{160, -115};
constexpr Vec kIconPlace{112, -180};
constexpr Vec kNamePlace{152, -180};
constexpr float kNameWidth = 160;
constexpr Vec kCheckBoxPlace{32, -220};
constexpr Vec kFilterTextPlace{48, -220};
constexpr Vec kSendAllPlace{240, -220};
constexpr Vec kMessageBasePlace{160, -195};

constexpr float kMessageWidth = 256;
constexpr float kMessageRowHeight = 32;
constexpr float kMessageListHeight = 118;
constexpr float kMessageListInset = 15;  // so that the scroll bar lies between rows and frame
constexpr float kMessageListBottom = 228;
constexpr float kMessageListLift = 3.5f;  // times the tall screen's offset

// The members; places count from the lower left corner of a row's picture.
constexpr float kRowHeight = 73;
constexpr float kRowsInSight = 2;
constexpr float kRowsInSightWhenTall = 3.4f;
constexpr Vec kLeaderPlace{52, 35};
constexpr Vec kMemberNamePlace{85, 55};
constexpr float kMemberNameWidth = 160;
constexpr Vec kFirstWishPlace{100, 30};
constexpr float kWishSpacing = 2.0f / 3;  // times an icon's width
constexpr float kWishScale = 0.65f;
constexpr Vec kSendPlace{282, kRowHeight / 2};

}  // namespace

void PresentSendItemSelect::init()
{
    addHeadline(generalText("PresentSelect"));
    addGrid({.presents = _game.settings.present.items,
             .showsCounts = true,
             .chosen = [this](const std::string& present) {
                 _visit.present = present;
                 openScreen(place::kPresentSendMenu);
             }});
    addReturnButton(place::kPresentReceive);
}

void PresentSendMenu::init()
{
    if (_present.kind == 0) return openScreen(place::kPresentSendItemSelect);

    addHeadline(generalText("PresentSend"));
    sendCreateIcon();
    addSendButtons();
    addSendList();
    Menu* const menu = addAt(*this, make<Menu>(), {0, size().height});
    _messageButton =
        addButton(*menu, {"presentMessage.png"}, kMessagePlace, {this, [this] { listPush(); }});
    showMessage(0);
    addReturnButton(place::kPresentSendItemSelect);
    completeMembers([this] { sendListInit(); });
}

void PresentSendMenu::sendCreateIcon()
{
    const Vec top{0, size().height};
    addAt(*this, createCountedIcon(_present), top + kIconPlace);
    const Ref<ExLabel> name = _present.isItem()
                                  ? createItemNameLabel(_master.items.find(_present.id))
                                  : ExLabel::create(nameOf(_present), whiteText(14));
    addAt(*this, name, top + kNamePlace)->setAnchor(pivot::kLeft);
    fitWidth(*name, kNameWidth);
}

void PresentSendMenu::addSendButtons()
{
    const Vec top{0, size().height};
    _sendButtons = addAt(*this, make<Menu>(), top);
    addButton(*_sendButtons, {"presentCheckBox.png"}, kCheckBoxPlace,
              {this, [this] { checkBoxPush(); }});
    addButton(*_sendButtons, {"presentSendAll.png"}, kSendAllPlace, {this, [this] { allSend(); }});
    _wishMark = addPicture(*this, "presentCheck.png", top + kCheckBoxPlace);
    _wishMark->setVisible(false);
    addLabel(*this, generalText("PreaseUnion"), whiteText(11), top + kFilterTextPlace,
             pivot::kLeft);
}

// --- The members

void PresentSendMenu::addSendList()
{
    const bool isTall = isTallScreen();
    const auto sendToOne = [this](std::size_t row) {
        playSound(sound::kPress);
        send(std::span(_members).subspan(row, 1));
    };
    _list = addButtonRows({.count = [this] { return _members.size(); },
                           .create = [this](std::size_t row) { return createRow(_members[row]); },
                           .button = "presentSendButtonCell.png",
                           .buttonPlace = kSendPlace,
                           .pressed = sendToOne,
                           .missed = [](std::size_t) { playSound(sound::kPress); },
                           .rowHeight = kRowHeight,
                           .space = {0, kFooterHeight + tallScreenOffset(), size().width,
                                     kRowHeight * (isTall ? kRowsInSightWhenTall : kRowsInSight)}});
}

Ref<Node> PresentSendMenu::createRow(const _GuestUserData& member) const
{
    const Ref<Sprite> row = createPicture("presentSendBase.png");
    addAt(*row, createIcon(_master.monsters.find(member.leader.monsterId), member.leader.styleId),
          kLeaderPlace);
    fitWidth(*addLabel(*row, member.name, whiteText(11), kMemberNamePlace, pivot::kLeft),
             kMemberNameWidth);
    Vec place = kFirstWishPlace;
    for (const std::string& wish : member.presents) {
        addAt(*row, preaseItemIconCreate(wish), place)->setScale(kWishScale);
        place.x += kWishSpacing * iconWidth();
    }
    return row;
}

// The list keeps its distance from the top, so that the next member moves up under the finger.
void PresentSendMenu::sendListInit()
{
    _members = _user.unions.friends();
    std::erase_if(_members, [this](const _GuestUserData& member) {
        return _user.presents.sentTo(member.ownId) >= _game.settings.present.sendLimit ||
               (_wishMark->isVisible() && !_present.isAmong(member.presents));
    });
    _list->reload();
}

void PresentSendMenu::checkBoxPush()
{
    _wishMark->setVisible(!_wishMark->isVisible());
    _list->scrollToTop();
    sendListInit();
}

// --- The message

Ref<Sprite> PresentSendMenu::createMessage(std::size_t index) const
{
    const std::vector<std::string>& messages = _game.settings.presentMessage;
    const Ref<Sprite> row = createPicture("presentMessage.png");
    if (index < messages.size())
        fitWidth(*addLabel(*row, messages[index], purpleText(13), middleOf(*row)), kMessageWidth);
    return row;
}

void PresentSendMenu::showMessage(std::size_t index)
{
    _message = index;
    _messageButton->setLook({createMessage(index)});
}

// Opens the list of messages, or closes it. The buttons and the members lie beneath it.
void PresentSendMenu::listPush()
{
    const bool closes = _messageList != nullptr;
    _sendButtons->setEnabled(closes);
    _list->setTakesTouches(closes);
    if (closes) return remove(std::exchange(_messageList, nullptr));

    const float bottom = kMessageListBottom + kMessageListLift * tallScreenOffset();
    const auto choose = [this](std::size_t index) {
        playSound(sound::kPress);
        showMessage(index);
        listPush();
    };
    _messageList = add(make<Node>());
    addPicture(*_messageList, "presentMessageBase.png", Vec{0, size().height} + kMessageBasePlace);
    _messageList->add(
        RowList::create(this, {.count = [this] { return _game.settings.presentMessage.size(); },
                               .create = [this](std::size_t index) { return createMessage(index); },
                               .chosen = choose,
                               .rowHeight = kMessageRowHeight,
                               .space = {kMessageListInset, bottom,
                                         size().width - 2 * kMessageListInset, kMessageListHeight},
                               .align = RowList::Align::Top}));
}

// --- Sending

void PresentSendMenu::allSend()
{
    send(std::span(_members).first(std::min(_members.size(), kMostAtOnce)));
}

void PresentSendMenu::send(std::span<const _GuestUserData> members)
{
    const unsigned leader = _user.monsters.find(memberIn(_user.parties.data().row()[0])).monsterId;
    std::vector<_UserPresentBoxData> presents;
    for (const _GuestUserData& member : members) {
        presents.push_back({.ownerId = member.ownId,
                            .senderId = _user.me.ownId,
                            .messageNumber = static_cast<int>(_message),
                            .kind = _present.kind,
                            .contentId = static_cast<int>(_present.id),
                            .amount = _present.count + _game.settings.present.quantityBonus,
                            .senderMonster = leader,
                            .name = member.name,
                            .extra1 = _present.extra1,
                            .extra2 = _present.extra2});
    }
    _user.presents.send(presents, _game.getSystemTime());
    sendListInit();
}
