#include "Classes/Status/Mailbox.h"

#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/Pictures/GoodsNames.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/LayoutUtility.h"

using namespace engine;

namespace {

constexpr float kHeadline = 40;
constexpr Size kRow{320, 64};
constexpr float kTitleHeight = 0.66f;  // of the row
constexpr float kGiftHeight = 0.3f;
constexpr float kTextMargin = 54;  // clear of the icon
constexpr float kIconOffset = 4;
constexpr float kIconScale = 0.8f;

// "魔王石 3個"
std::string giftOf(const UserMailData& mail)
{
    const GoodsName goods = findGoodsName(mail.kind, static_cast<unsigned>(mail.contentId));
    if (goods.name.empty()) return "";
    const std::string unit = goods.unit == goods.name ? "" : goods.unit;  // "ゴールド 100"
    return goods.name + " " + CPPMyStd::createNumberWithComma(mail.amount) + unit;
}

}  // namespace

void Mailbox::init()
{
    const auto [width, windowHeight] = size();
    const float top = windowHeight - kHeaderHeight;
    add(Headline::create(generalText("Mail")))->setPosition(width / 2, top - kHeadline / 2);

    const float height = top - kHeadline - kFooterHeight;
    _list = add(ExTableView::create(this, {0, kFooterHeight, width, height}));
    _noMail = add(ExLabel::create(generalText("NoMail"), whiteText(14)));
    _noMail->setPosition(width / 2, kFooterHeight + height / 2);
    showMails();
    if (_user.mail.isOutdated) askForMails();
}

void Mailbox::askForMails()
{
    _user.mail.select();
    connecting(this).until([this] { return _user.mail.checkSelect(); }).then([this] {
        showMails();
    });
}

void Mailbox::showMails()
{
    _list->reload();
    _noMail->setVisible(_user.mail.records().empty());
}

// --- The list. Its lowest row has the index 0.

const UserMailData& Mailbox::mailAt(int index) const
{
    const auto& mails = _user.mail.records();
    return mails[mails.size() - 1 - static_cast<std::size_t>(index)];
}

int Mailbox::numberOfCellsInTableView(TableView*)
{
    return static_cast<int>(_user.mail.records().size());
}

Size Mailbox::cellSizeForTable(TableView*, int)
{
    return kRow;
}

Ref<TableCell> Mailbox::tableCellAtIndex(TableView*, int index)
{
    const UserMailData& mail = mailAt(index);
    const auto cell = make<TableCell>();
    const auto row = make<Sprite>(Texture::load("cellBg.png"));
    const auto [width, height] = row->size();
    if (const auto icon = createGiftIcon(_master, mail.kind, mail.contentId)) {
        row->add(icon)->setPosition(height / 2 + kIconOffset, height / 2);
        icon->setScale(kIconScale);
    }
    const auto write = [&](const std::string& text, const TextStyle& style, float part) {
        ExLabel* const label = row->add(ExLabel::create(text, style));
        label->setPosition(width / 2, height * part);
        LayoutUtility::fitWidth(*label, width - 2 * kTextMargin);
    };
    const std::string gift = giftOf(mail);
    write(mail.title, purpleText(14), gift.empty() ? 0.5f : kTitleHeight);
    write(gift, whiteText(11), kGiftHeight);
    cell->add(row, 0, ExTableView::kPartTag)->setPosition(kRow.width / 2, kRow.height / 2);
    return cell;
}

void Mailbox::tableCellTouched(TableView*, TableCell* cell)
{
    open(mailAt(cell->index()));
}

// --- A mail

void Mailbox::open(const UserMailData& mail)
{
    Sound::getInstance().playEffect("se03.wav");
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(mail.text + "\n\n" + giftOf(mail),
                        {PopUpButton::Decision, PopUpButton::Close});
    popup.onPress({this, [this, id = mail.id](PopUpButton pressed) {
                       const bool takes = pressed == PopUpButton::Decision;
                       Sound::getInstance().playEffect(takes ? "se03.wav" : "se02.wav");
                       if (takes) take(id);
                   }});
}

void Mailbox::take(unsigned mailId)
{
    _user.mail.open(mailId);
    connecting(this)
        .until([this] { return _user.mail.checkOpen(); })
        .then([this] { _user.dataColumns.select(); })  // gold and stones
        .until([this] { return _user.dataColumns.checkSelect(); })
        .then([this] { showMails(); });
}
