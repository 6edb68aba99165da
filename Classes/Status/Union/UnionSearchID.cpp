#include "Classes/Status/Union/UnionSearchID.h"

#include "Classes/Status/Union/StatusUtil.h"
#include "Classes/Status/Union/UnionUserStatus.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/InputBox.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// As parts of the window.
constexpr Vec kMessagePart{0.5f, 0.625f};
constexpr Vec kButtonPart{0.5f, 0.25f};

constexpr Size kBoxSize{240, 40};
constexpr int kMostDigits = 10;
constexpr Vec kResultOffset{0, 30};  // from the window's middle

// Of the progress bar; the master tables come before the first.
constexpr float kPlayerMark = 40;
constexpr float kMonsterMark = 50;
constexpr float kWeaponsMark = 75;

// Id, name, level, title, the five extensions, and the leader's unique id.
constexpr char kPlayerColumns[] = "&column_no=1,2,6,16,7,9,10,11,8,3";
constexpr std::size_t kLeaderPiece = 9;

}  // namespace

void UnionSearchID::init()
{
    addHeadline(generalText("UnionSearchID"));
    addReturnButton(place::kUnionSearch);
    addSearchIdEditBox();
    _message =
        addLabel(*this, generalText("IDSearchInput"), whiteText(14), placeOn(*this, kMessagePart));
    _searchButton = addButton(*add(make<Menu>()), {picture::kSmallButton, generalText("Search")},
                              placeOn(*this, kButtonPart), {this, [this] { pushSearchButton(); }});
    _searchButton->setEnabled(false);
    completeMembers([] {});  // for the judgement of a typed id
}

void UnionSearchID::addSearchIdEditBox()
{
    _box = addAt(*this, createInputBox("inputId.png", kBoxSize, kMostDigits, Keyboard::Numbers),
                 middleOf(*this));
    _box->onEnd({this, [this] { checkTypedId(); }});
}

bool UnionSearchID::checkTypedId()
{
    const char* const fault = StatusUtil::checkSearchID(_box->text(), _user.me.ownId, _user.unions);
    _message->setString(fault ? generalText(fault) : "");
    _searchButton->setEnabled(!fault);
    return !fault;
}

void UnionSearchID::pushSearchButton()
{
    if (!checkTypedId()) return;  // the same touch may have ended the editing
    playSound(sound::kConfirm);
    loadThen(Tables::All, [this](Connecting& wait) { httpRequestSearchID(wait); });
}

// --- The three requests. The not-found popup ends the wait.

void UnionSearchID::httpRequestSearchID(Connecting& wait)
{
    const auto response = [this](Exchange& exchange, void (UnionSearchID::*read)(const Reply&)) {
        return [this, &exchange, read] {
            return exchange.check([&](const Reply& reply) { (this->*read)(reply); });
        };
    };
    wait.then([this] { _player.ask("&where_own_id=" + _box->text() + kPlayerColumns); })
        .until(response(_player, &UnionSearchID::httpResponseSearchID), kPlayerMark)
        .then([this] { httpRequestGetMonsterData(); })
        .until(response(_monster, &UnionSearchID::httpResponseGetMonsterData), kMonsterMark)
        .then([this] { httpRequestGetWeaponData(); })
        .until(response(_weapons, &UnionSearchID::httpResponseGetWeaponData), kWeaponsMark)
        .then([this] {
            _user.unions.unionUserData = _found;
            openScreen(place::kUnionSearchResult);
        });
}

void UnionSearchID::httpResponseSearchID(const Reply& reply)
{
    const PlayerRow record(reply.list(2, "@"));
    if (!isFound(reply) || record.id(0) == 0) {
        logRefusal("UnionSearchID::httpResponseSearchID()", kPlayerTag, reply);
        return showNotFoundPopup();
    }
    _found = {.ownId = record.id(0),
              .name = std::string(record.text(1)),
              .level = record.number(2),
              .titleId = record.id(3),
              .leaderUniqueId = record.id(kLeaderPiece)};
}

void UnionSearchID::httpRequestGetMonsterData()
{
    _monster.ask("&where_own_id=" + std::to_string(_found.ownId) +
                 "&id=" + std::to_string(_found.leaderUniqueId));
}

void UnionSearchID::httpResponseGetMonsterData(const Reply& reply)
{
    _found.leader = _user.monsters.readRecord(reply.list(3, "@"));
    if (!isFound(reply) || _found.leader.monsterId == 0) {
        logRefusal("UnionSearchID::httpResponseGetMonsterData()", kMonsterTag, reply);
        showNotFoundPopup();
    }
}

void UnionSearchID::httpRequestGetWeaponData()
{
    const std::array ids{_found.leader.weaponId, _found.leader.guardId};
    _weapons.ask("&where_own_id=" + std::to_string(_found.ownId) + "&ids=" + CPPMyStd::join(ids));
}

void UnionSearchID::httpResponseGetWeaponData(const Reply& reply)
{
    if (!isSuccess(reply)) {
        logRefusal("UnionSearchID::httpResponseGetWeaponData()", kWeaponsTag, reply);
        return showNotFoundPopup();
    }
    readLeaderEquipment(_found, reply.records(3), _user.weapons);
}

void UnionSearchID::showNotFoundPopup()
{
    openRaisedMessage(popupText("SearchNg"));
    awaitClose({}, PopUpButton::Return, kNoSound);
}

// --- The result

void UnionSearchResult::init()
{
    if (_found.ownId == 0) return openScreen(place::kUnionSearchID);

    addHeadline(generalText("SearchResult"));
    addReturnButton({this, [this] { pushReturnButton(); }});
    Sprite* const panel = addPicture(*this, picture::kPanel, middleOf(*this) + kResultOffset);
    const Call<> showDetail{this, [this] { pushMonsterStatusButton(); }};
    addAt(*panel, make<UnionUserStatus>(_master, _found, showDetail, priority::kMenu),
          middleOf(*panel));
    addButton(*add(make<Menu>()), {picture::kSmallButton, generalText("Apply")},
              placeOn(*this, kButtonPart), {this, [this] { pushApplyUnionButton(); }});
}

void UnionSearchResult::pushApplyUnionButton()
{
    const Call<> click{this, [] { playSound(sound::kPress); }};
    if (!applyTo(_found, [this] { pushReturnButton(); }, click)) return;
    playSound(sound::kPress);

    UserInvite& invitation = _user.invitation;
    if (invitation.invitePending && !invitation.isInvited()) _namedInviter = true;
    invitation.insertInviteData(_found.ownId);
}

void UnionSearchResult::pushMonsterStatusButton()
{
    playSound(sound::kPress);
    showMonsterStatusPopup(_found, DetailButtons::ReturnCancel, [this](PopUpButton pressed) {
        if (pressed == PopUpButton::Cancel) return pushReturnButton();
        playSound(sound::kCancel);
    });
}

void UnionSearchResult::pushReturnButton()
{
    returnScene(_namedInviter ? place::kUnionSearch : place::kUnionSearchID);
}
