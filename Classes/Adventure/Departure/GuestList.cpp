#include "Classes/Adventure/Departure/GuestList.h"

#include "Classes/Adventure/Departure/StartRules.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr float kRowHeight = 70;
constexpr float kTouchedScale = 1.1f;
constexpr int kHoldFrames = 20;

// On a row's frame.
constexpr Vec kIconPlace{34, 35};
constexpr Vec kUnionMarkPlace{6, 49};  // on the icon
constexpr float kTextLeft = 64;
constexpr float kTextRight = 282;
constexpr float kNameY = 52;
constexpr float kSkillY = 34;
constexpr float kInfoY = 19;
constexpr float kTextGap = 6;
constexpr TextStyle kLevelStyle{14, {160, 185, 255}};
constexpr TextStyle kPlayerStyle{15, kBlack, kWhite};

// Adds a label, scaled down to end at x = `right` at the latest. Returns the x of the label's end.
float addFitted(Node& row, const std::string& text, const TextStyle& style, Vec left, float right)
{
    ExLabel* const label = addLabel(row, text, style, left, pivot::kLeft);
    LayoutUtility::fitWidth(*label, right - left.x);
    return left.x + label->size().width * label->scaleX();
}

}  // namespace

void GuestList::init()
{
    using namespace AdventureUtility;
    _stage->resetBg({_run.eventDungeonFlag ? kEventBackground : kPreparationBackground});
    showPartyAndHero(*_stage);
    _stage->addHeadline(generalText("GuestSelect"));
    addReturnButton(_run.monstersQuestFlag ? place::kMonstersQuestSelect : place::kDungeonSelect);
    setGuestList();
}

void GuestList::setGuestList()
{
    // After a look at one of them the player comes back to the same guests.
    if (cameFrom() == place::kGuestStatus && !_guests.empty()) return createTable();

    // The draw needs their leaders' monsters and skills, which may be newer than the launch.
    const UserUnion& unions = _user.unions;
    for (const auto& players : {unions.getGetFriendDataLoginLimit(), unions.others()}) {
        for (const _GuestUserData& player : players) {
            _newMonsters.want(player.leader.monsterId);
        }
    }
    if (_newMonsters.check()) return findGuests();
    connecting(this).until([this] { return _newMonsters.check(); }).then([this] { findGuests(); });
}

void GuestList::findGuests()
{
    const _AreaData& area = chosenArea(_user);
    _guests = drawGuests(_user, area, _game.getSystemTime());
    if (_guests.empty() && area.restriction != 0) return getTmpOther(area.id);
    createTable();
}

// None of the known players fits the area: the server looks for others.
void GuestList::getTmpOther(unsigned areaId)
{
    const std::string fields = guestSearchFields(_user.me.level, areaId);
    log("post:%s", fields.c_str());
    const auto parse = [this](const Reply& reply) {
        _guests = readGuestSearch(reply);
        _user.unions.details.getMonsterData(_guests);
        for (const _GuestUserData& guest : _guests) {
            _newMonsters.want(guest.leader.monsterId);
        }
    };
    connecting(this)
        .ask({.path = "/user_friend/select_others_all.php",
              .tag = "GetTmpOther",
              .reply = Content::counted(3, 27),
              .fields = fields},
             parse, 30)
        .until(
            [this] {
                return _newMonsters.check() && _user.unions.details.checkMonsterData(_guests);
            },
            60)
        .then([this] { createTable(); });
}

void GuestList::createTable()
{
    if (_guests.empty()) _guests.push_back(createGuestDummy(_user));
    RowList* const list = add(RowList::create(
        this, {.count = [this] { return _guests.size(); },
               .create = [this](std::size_t index) { return createRow(_guests[index]); },
               .chosen = [this](std::size_t index) { choose(_guests[index]); },
               .held = [this](std::size_t index) { showStatus(_guests[index]); },
               .holdFrames = kHoldFrames,
               .rowHeight = kRowHeight}));
    list->setTouchedScale(kTouchedScale);
    scrollTakeOver(list);
    if (cameFrom() != place::kGuestStatus) list->scrollToTop();
}

Ref<Node> GuestList::createRow(const _GuestUserData& guest) const
{
    const Ref<Sprite> row = createPicture("cellGuestList.png");
    Sprite& icon = *addAt(*row, createViewIcon(guest.leader), kIconPlace);
    if (guest.friendFlag) addPicture(icon, "unionIcon.png", kUnionMarkPlace);

    const float levelEnd = addFitted(*row, generalText("Lv") + std::to_string(guest.level),
                                     kLevelStyle, {kTextLeft, kNameY}, kTextRight);
    addFitted(*row, guest.name, guest.ownId != 0 ? kPlayerStyle : whiteText(15),
              {levelEnd + kTextGap, kNameY}, kTextRight);

    const ExLabel* const login =
        addLabel(*row, lastLoginText(_game.getSystemTime() - guest.loginTime), yellowText(12),
                 {kTextRight, kSkillY}, pivot::kRight);
    const _SkillData& skill = _master.skills.find(guest.leader.skillId);
    addFitted(*row, skill.name, scarletText(11), {kTextLeft, kSkillY},
              kTextRight - login->size().width - kTextGap);
    addFitted(*row, CPPMyStd::strReplace(skill.info, "\n", " "), whiteText(10), {kTextLeft, kInfoY},
              kTextRight);
    return row;
}

void GuestList::choose(const _GuestUserData& guest)
{
    playSound(sound::kPress);
    log("touchGuest :%d", static_cast<int>(guest.ownId));
    _run.guestData = guest;
    openScreen(place::kStartCheck);
}

void GuestList::showStatus(const _GuestUserData& guest)
{
    if (guest.ownId == 0) return;
    _run.guestData = guest;
    openScreen(place::kGuestStatus);
}
