#include "Classes/Status/Presents/PresentReceive.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::fitWidth;

namespace {

// The wishes, and the two buttons beside them.
constexpr float kPanelBelowTop = 140;
constexpr Vec kFirstWishPlace{45, 40};  // on the panel
constexpr float kButtonsX = 248;
constexpr float kButtonSpacing = 30;

// A row of the box, from its lower left corner.
constexpr char kRowPicture[] = "presentRecieveBase.png";
constexpr float kRowGap = 5;
constexpr Vec kSenderPlace{50, 73.5f};
constexpr Vec kGiftPlace{102, 73.5f};
constexpr Vec kSenderNamePlace{197, 86.5f};
constexpr Vec kGiftNamePlace{197, 62.5f};
constexpr float kNameWidth = 134;
constexpr Vec kMessagePlace{30, 27.5f};
constexpr float kMessageWidth = 218;
constexpr Vec kReceivePlace{280, 28.5f};

// The choice of a wish.
constexpr float kGridDrop = 20;
constexpr float kRemoveX = 48;
constexpr float kRemoveBelowTop = 105;

// Without members.
constexpr float kNoticeBelowTop = 180;
constexpr Vec kAdvicePlace{150, 56};  // on the notice
constexpr Vec kMemberCountPlace{150, 24};
constexpr float kSearchBelowTop = 330;
constexpr float kSearchSpacing = 8;

}  // namespace

// --- The box

void PresentReceive::init()
{
    addHeadline(generalText("Present"));
    tableInit();
    addReturnButton(place::kUnionMenu);
    addWishPanel();
}

void PresentReceive::addWishPanel()
{
    const float y = size().height - kPanelBelowTop;
    Sprite& panel = *addPicture(*this, "preasePresentBase.png", {size().width / 2, y});
    Vec place = kFirstWishPlace;
    for (const std::string& wish : _user.presents.wishes()) {
        _wishIcons.push_back(addAt(panel, preaseItemIconCreate(wish), place));
        place.x += iconWidth();
    }
    receiveTouches(priority::kScreen, false);

    Menu* const menu = add(make<Menu>());
    addButton(*menu, {"presentSendButton.png"}, {kButtonsX, y + kButtonSpacing / 2},
              {this, [this] { openScreen(place::kPresentSendItemSelect); }});
    addButton(*menu, {"presentAllRecieve.png"}, {kButtonsX, y - kButtonSpacing / 2},
              {this, [this] { allRecieve(); }});
}

bool PresentReceive::touchBegan(const Touch& touch)
{
    for (std::size_t slot = 0; slot < _wishIcons.size(); ++slot) {
        if (!_wishIcons[slot]->holds(touch.position)) continue;
        _visit.wishSlot = slot;
        openScreen(place::kPresentItemSelect);
    }
    return false;
}

void PresentReceive::tableInit()
{
    _gifts = _user.presentBox.records();
    const auto receive = [this](std::size_t row) {
        if (!_user.presentBox.hasRoom(_gifts[row])) return showNotice(popupText("MailItemOver"));
        _user.presentBox.deletePresentBoxData(_gifts[row].presentId);
        awaitOpening(true);
    };
    _list = addButtonRows({.count = [this] { return _gifts.size(); },
                           .create = [this](std::size_t row) { return createRow(_gifts[row]); },
                           .button = "presentRecieveButton.png",
                           .buttonPlace = kReceivePlace,
                           .pressed = receive,
                           .rowHeight = createPicture(kRowPicture)->size().height + kRowGap,
                           .space = listSpace()});
}

Ref<Node> PresentReceive::createRow(const _UserPresentBoxData& gift) const
{
    const Present present{gift.kind, static_cast<unsigned>(gift.contentId)};
    const Ref<Sprite> picture = createPicture(kRowPicture);
    const Vec corner =
        middleOf(*picture) - Vec{size().width, picture->size().height + kRowGap} * 0.5f;
    Node* const row = addAt(*picture, make<Node>(), corner);
    addAt(*row, createIcon(_master.monsters.find(gift.senderMonster)), kSenderPlace);
    addAt(*row, createPresentIcon(present), kGiftPlace);
    fitWidth(*addLabel(*row, gift.name, whiteText(14), kSenderNamePlace), kNameWidth);
    fitWidth(*addLabel(*row, nameOf(present), yellowText(14), kGiftNamePlace), kNameWidth);
    fitWidth(*addLabel(*row, gift.message, whiteText(12), kMessagePlace, pivot::kLeft),
             kMessageWidth);
    return picture;
}

void PresentReceive::allRecieve()
{
    if (_gifts.empty()) return;
    awaitOpening(_user.presentBox.deletePresentBoxDataPlural());
}

// Says so when a present has stayed in the box for want of room.
void PresentReceive::awaitOpening(bool allFit)
{
    UserPresentBox& box = _user.presentBox;
    receiveGifts([&box] {
        return box.checkDeletePresentBoxDataResponse() &&
               box.checkDeletePresentBoxDataPluralResponse();
    }).then([this, allFit] {
        _gifts = _user.presentBox.records();
        _list->reloadFromTop();
        if (!allFit) showNotice(popupText("MailItemOver"));
    });
}

// --- The choice of a wish

void PresentItemSelect::init()
{
    const Wishes& wishes = _user.presents.wishes();
    std::vector<std::string> candidates = _game.settings.present.items;
    std::erase_if(candidates,
                  [&](const std::string& text) { return Present::read(text).isAmong(wishes); });

    addHeadline(generalText("PresentSelect"));
    addGrid({.presents = candidates, .drop = kGridDrop, .chosen = [this](const std::string& wish) {
                 _user.presents.setUserPresentItem(_visit.wishSlot, wish);
                 openScreen(place::kPresentReceive);
             }});
    addReturnButton(place::kPresentReceive);
    if (Present::read(wishes[_visit.wishSlot]).kind == 0) return;
    addButton(*add(make<Menu>()), {"presentRemove.png"},
              {kRemoveX, size().height - kRemoveBelowTop}, {this, [this] { presentRemove(); }});
}

void PresentItemSelect::presentRemove()
{
    _user.presents.setUserPresentDelete(_visit.wishSlot);
    openScreen(place::kPresentReceive);
}

// --- Without members

void PresentUnionNull::init()
{
    const auto [width, height] = size();
    addHeadline(generalText("Present"));
    addReturnButton(place::kUnionMenu);

    Sprite* const notice =
        addPicture(*this, "unionNull.png", {width / 2, height - kNoticeBelowTop});
    addLabel(*notice, generalText("UnionIncrease"), whiteText(12), kAdvicePlace);
    addLabel(*notice,
             generalText("Union") + "　" + std::to_string(_user.unions.friendTotal()) + " / " +
                 std::to_string(_user.unionLimit()),
             yellowText(14), kMemberCountPlace);
    addButtonColumn(searchButtons(), {width / 2, height - kSearchBelowTop}, kSearchSpacing);
}
