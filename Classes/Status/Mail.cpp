#include "Classes/Status/Mail.h"

#include "Classes/Status/StatusRules.h"
#include "Classes/Status/TextPanel.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// The list; a row's places lie within its picture.
constexpr float kListBand = 40;
constexpr Vec kAllButtonOffset{130, 6};  // from the headline
constexpr Vec kIconPlace{32, 29};
constexpr Vec kSenderPlace{62, 39};
constexpr Vec kDatePlace{290, 39};
constexpr Vec kSubjectPlace{62, 17};
constexpr float kSubjectWidth = 228;

// The letter
constexpr float kLetterAboveMiddle = 15;
constexpr Rect kBodySpace{12, 80, 216, 120};
constexpr float kBodyMargin = 8;  // holds the scroll bar
constexpr float kBodyLineHeight = 20;
constexpr std::size_t kLeastBodyLines = 6;
constexpr Vec kRewardPart{0.5f, 0.15f};
constexpr float kReceiveButtonY = 86;

// The popup, from its middle
constexpr Vec kMessagePlace{0, 58};
constexpr Vec kRewardTitlePlace{0, 30};
constexpr Vec kRewardIconPlace{0, -10};
constexpr Vec kRewardTextPlace{0, -52};

// The key of the text for a received reward; with "Title" appended, that of its heading.
std::string rewardTextKey(const UserMailData& mail)
{
    if (isRewardKind(mail.kind, "TITLE")) return "GetTitle";
    if (isRewardKind(mail.kind, "AVATAR")) return "GetAvatar";
    return isRewardKind(mail.kind, "MONSTER") ? "GetMonster" : "GetItem";
}

// Null for an unknown kind of reward.
Ref<Sprite> createMaileIcon(const UserMailData& mail)
{
    return createGiftIcon(MasterData::getInstance(), mail.kind, mail.contentId);
}

Ref<Node> createRow(const UserMailData& mail)
{
    const Ref<Sprite> row = createPicture("cellBg3.png");
    if (const Ref<Sprite> icon = createMaileIcon(mail)) addAt(*row, icon, kIconPlace);
    addLabel(*row, generalText("MailFromManagement"), whiteText(11), kSenderPlace, pivot::kLeft);
    const std::string day = mail.date.substr(0, mail.date.find(' '));
    addLabel(*row, CPPMyStd::strReplace(day, "-", "/"), whiteText(11), kDatePlace, pivot::kRight);
    LayoutUtility::fitWidth(
        *addLabel(*row, mail.title, purpleText(14), kSubjectPlace, pivot::kLeft), kSubjectWidth);
    return row;
}

}  // namespace

// --- The list

void MailList::init()
{
    _list = addList({.count = [this] { return _mails.size(); },
                     .create = [this](std::size_t index) { return createRow(_mails[index]); },
                     .chosen =
                         [this](std::size_t index) {
                             _visit.mail = index;
                             chooseScreen(place::kMailDetail);
                         }},
                    kListBand);
    addHeadline(generalText("AdminMail"));
    addReturnButtonToArea(place::kHome);
    _allButton = addButton(*add(make<Menu>()),
                           {.image = "mailAllButton.png", .pressedImage = "mailAllButtonPop.png"},
                           headlinePlace() + kAllButtonOffset, {this, [this] { pushAllMail(); }});
    _allButton->setVisible(false);

    const auto show = [this] {
        initTableView();
        scrollTakeOver(_list);
    };
    if (_user.mail.isOutdated) {
        _user.mail.select();
    } else {
        wantGifts();
        if (_newMonsters.check()) return show();
    }
    connecting(this)
        .until([this] { return _user.mail.checkSelect(); })
        .then([this] { wantGifts(); })
        .until([this] { return _newMonsters.check(); })
        .then(show);
}

void MailList::wantGifts()
{
    for (const UserMailData& mail : _user.mail.records()) {
        if (isRewardKind(mail.kind, "MONSTER")) _newMonsters.want(mail.contentId);
    }
}

void MailList::initTableView()
{
    _mails = _user.mail.records();
    _user.mail.newMailFlag = false;
    _list->reloadFromTop();
    _allButton->setVisible(!_mails.empty());
}

// The server opens its own first ten mails, which may be others than those of the list: a new one
// has arrived, or the reply to a first request was lost. So nothing is credited here, but reloaded.
void MailList::pushAllMail()
{
    playSound(sound::kConfirm);
    _user.mail.deleteMailDataPlural();
    receiveGifts([this] { return _user.mail.checkDeleteMailDataPluralResponse(); })
        .reload(_user.dataColumns)
        .reload(_user.titles)
        .reload(_user.avatars)
        .reload(_user.mail)
        .then([this] { wantGifts(); })
        .until([this] { return _newMonsters.check(); })
        .then([this] { createPluralPopup(); });
}

void MailList::createPluralPopup()
{
    initTableView();
    const auto leaveEmptyList = [this] {
        if (_mails.empty()) returnToArea(place::kHome);
    };
    const auto closed = [this, leaveEmptyList] {
        MonstersQuestPopup::viewNewReleasePopup(*this, {this, leaveEmptyList});
    };
    if (!_user.mail.wasOpened()) return closed();
    showNotice(popupText("MailPluralGet"), {this, closed}, PopUpButton::Close, sound::kPress);
}

// --- One mail

void MailDetail::init()
{
    addHeadline(generalText("AdminMail"));
    addReturnButton(place::kMailList);
    if (_visit.mail >= _user.mail.records().size()) return openScreen(place::kMailList);
    _mail = _user.mail.records()[_visit.mail];
    initViewTable();
    addButtonColumn({{generalText("Receive"), [this] { pushReturnButton(); }}},
                    {size().width / 2, kReceiveButtonY}, 0);
}

void MailDetail::initViewTable()
{
    Sprite& letter =
        *addPicture(*this, "statusMailCellBg.png", middleOf(*this) + Vec{0, kLetterAboveMiddle});
    addTextLines(letter, splitLines(_mail.text, "#n", kLeastBodyLines),
                 {.space = kBodySpace,
                  .lineHeight = kBodyLineHeight,
                  .style = inkText(12),
                  .margin = kBodyMargin});
    if (const Ref<Sprite> icon = createMaileIcon(_mail))
        addAt(letter, icon, LayoutUtility::placeOn(letter, kRewardPart));
}

void MailDetail::pushReturnButton()
{
    playSound(sound::kCancel);
    if (!_user.mail.hasRoom(_mail)) return showRewardPopup(popupText("MailItemOver"));

    _user.mail.deleteMailData(_mail.id);
    ServerTable* const table = findRewardTable(_user, _mail.kind);
    connecting(this)
        .until([this] { return _user.mail.checkDeleteMailDataResponse(); })
        .then([this, table] {
            if (!_user.mail.wasOpened()) return;
            if (!credit(_user, _mail.kind, _mail.contentId) && table) table->select();
        })
        .until([table] { return !table || table->checkSelect(); })
        .then([this] { showItemDetail(); });
}

void MailDetail::showItemDetail()
{
    if (!_user.mail.wasOpened() || !createMaileIcon(_mail)) return goBack();
    showRewardPopup(popupText("MailOpenGet"));
    CommonPopUp& popup = CommonPopUp::getInstance();
    const std::string key = rewardTextKey(_mail);
    popup.addChildEx(ExLabel::create(generalText(key + "Title"), yellowText(14)),
                     kRewardTitlePlace);
    popup.addChildEx(ExLabel::create(generalText(key), whiteText(11)), kRewardTextPlace);
}

void MailDetail::showRewardPopup(const std::string& message)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(message, {}, whiteText(11), kMessagePlace);
    popup.addChildEx(createMaileIcon(_mail), kRewardIconPlace);
    awaitClose({this, [this] { goBack(); }}, PopUpButton::Close, kNoSound);
}

void MailDetail::goBack()
{
    const auto leave = [this] {
        if (_user.mail.records().empty()) {
            _game.requestScene(place::kHome);
        } else {
            openScreen(place::kMailList);
        }
    };
    MonstersQuestPopup::viewNewReleasePopup(*this, {this, leave});
}
