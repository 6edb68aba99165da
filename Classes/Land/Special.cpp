#include "Classes/Land/Special.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/StonePrice.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kLessonStones = 3;
constexpr int kLessonZ = 10;

constexpr float kTallSlotLift = 20;    // above the window's middle
constexpr float kSkillFrameDrop = 40;  // of its middle, below the window's middle and half the slot
constexpr float kTallSkillFrameDrop = 30;
constexpr float kTallButtonLift = 25;

// On the slot: a part of its size, and points from there
constexpr Vec kIconOffset{69, -5};  // from the middle of the left edge
constexpr Vec kNamePart{2 / 3.0f, 1};
constexpr Vec kNameOffset{10, -16};
constexpr float kNameWidth = 160;  // beside the title
constexpr Vec kFiguresPart{0.7f, 0.4f};
constexpr float kFigureSpacing = 2;

// On the skill's frame
constexpr Vec kSkillCaptionOffset{0, -18};  // from the middle of the upper edge
constexpr Vec kSkillNameOffset{0, -33};
constexpr Vec kInfoCaptionOffset{0, -10};  // from the middle
constexpr Vec kInfoOffset{0, -25};
constexpr float kInfoWidthPart = 0.9f;

// Parts of the button's size
constexpr Vec kButtonIconPart{0.125f, 0.5f};
constexpr Vec kButtonTitlePart{0.3f, 0.65f};
constexpr Vec kButtonDetailPart{0.9f, 0.5f};
constexpr Vec kButtonStonePart{0.25f, 0.3f};
constexpr Vec kButtonFreePart{0.3f, 0.3f};
constexpr Vec kButtonFreeCountPart{0.295f, 0.3f};

// Parts of the confirmation's size
constexpr Vec kPopupIconPart{0.35f, 0.55f};

void reportChanges(const char* path, const char* tag, int count)
{
    if (count == 0) return;
    sendUnawaited({.path = path,
                   .tag = tag,
                   .reply = Content::none(),
                   .fields = "&num=" + std::to_string(count),
                   .dispensable = true});
}

}  // namespace

void Special::init()
{
    prepareSmoke();
    _stage->addHeadline(generalText("SpecialChange"));
    const bool isTall = isTallScreen();
    _slot = addAt(*add(make<Menu>()),
                  MenuItem::create({"composeFrame1.png"}, {this, [this] { pushSpecialSlot(); }}),
                  middleOf(*this) + Vec{0, isTall ? kTallSlotLift : 0});
    const float drop = _slot->size().height / 2 + (isTall ? kTallSkillFrameDrop : kSkillFrameDrop);
    _skillFrame = addPicture(*this, "composeFrame2.png", middleOf(*this) - Vec{0, drop});
    setChangeMonster();
    createButton();
    addReturnButton(place::kMonsterMenu);
    if (!_user.tutorial.hasSeen(TutorialData::Specials)) startLesson();
}

void Special::leave()
{
    _user.land.newSpecial = 0;
    reportChanges("/data_mining/forget_num.php", "DataMining_ForgetNum", _paidChanges);
    reportChanges("/data_mining/forget_num_free.php", "DataMining_ForgetNum_Free", _freeChanges);
}

void Special::startLesson()
{
    _stage->sceneChangeStartClose();
    const auto report = [this] {
        addStoneNum(_user.me, kLessonStones);
        connectTutorialSub(TutorialData::Specials);
        createButton();
    };
    addLesson({.topic = Topic::Specials,
               .cards = {{LessonCard::Stones, kLessonStones}},
               .report = report},
              kLessonZ);
}

// --- The monster, its skill and the button

void Special::setChangeMonster()
{
    _slot->remove(_slotContent);
    _slotContent = _slot->add(make<Node>(), 1);
    Node& slot = *_slotContent;
    slot.setSize(_slot->size());
    addPanelTitle(slot, generalText("ChangeSpecialMonster"));
    showSkill();
    const Vec iconPlace = placeOn(slot, pivot::kLeft) + kIconOffset;
    if (target().monsterId == 0) {
        addPicture(slot, picture::kEmptyIcon, iconPlace);
        return;
    }
    const _CharacterData& kind = _master.monsters.find(target().monsterId);
    const unsigned uniqueId = _user.land.newSpecial;
    addAt(slot, createViewIcon(target()), iconPlace);
    LayoutUtility::fitWidth(
        *addAt(slot, createNameHeadlineLabel(kind), placeOn(slot, kNamePart) + kNameOffset),
        kNameWidth);
    createDetail(slot, placeOn(slot, kFiguresPart), kind.rarity, getAtk(_user, uniqueId),
                 getDef(_user, uniqueId), kFigureSpacing);
}

void Special::showSkill()
{
    Node& frame = *_skillFrame;
    frame.removeAll();
    const Vec top = placeOn(frame, pivot::kTop);
    addLabel(frame, "【" + generalText("SpecialName") + "】", whiteText(11),
             top + kSkillCaptionOffset);
    addLabel(frame, "【" + generalText("ExplanationSentence") + "】", whiteText(11),
             middleOf(frame) + kInfoCaptionOffset);
    const _SkillData& skill = _master.skills.find(target().skillId);
    addAt(frame, createSkillNameLabel(skill), top + kSkillNameOffset);
    ExLabel* const info = addAt(frame, createSkillInfoLabel(skill), middleOf(frame) + kInfoOffset);
    info->setString(
        CPPMyStd::strReplace(info->text(), "\n", " "));  // the frame has room for one line
    LayoutUtility::fitWidth(*info, kInfoWidthPart * frame.size().width);
}

void Special::createButton()
{
    _freeChangesLeft = freeSkillChangesLeft(_game.settings.skillChangeFree,
                                            _user.me.freeSkillChanges, _game.getSystemTime());
    remove(_buttonMenu);
    _buttonMenu = add(make<Menu>());
    MenuItem* const button =
        addMainButton(*_buttonMenu, canPay() ? "" : generalText("BuyStone"),
                      {this, [this] { pushRipe(); }}, isTallScreen() ? kTallButtonLift : 0);
    if (!canPay()) return;
    Node& face = *button->add(make<Node>(), 1);
    face.setSize(button->size());
    addPicture(face, "iconChangeSpecialItem.png", placeOn(face, kButtonIconPart));
    addPrice(face);
    addLabel(face, generalText("SpecialChangeItem"), scarletText(11),
             placeOn(face, kButtonTitlePart));
    addLabel(face, generalText("SpecialChangeItemDetail"), purpleText(14),
             placeOn(face, kButtonDetailPart), pivot::kRight);
    button->setEnabled(target().monsterId != 0);
}

void Special::addPrice(Node& button) const
{
    if (stonePrice() > 0)
        return createStoneNumIcon(button, placeOn(button, kButtonStonePart), stonePrice());
    log("MAX=%d", _user.me.freeSkillChanges + _freeChangesLeft);
    log("FREENUM=%d", _user.me.freeSkillChanges);
    addLabel(button, generalText("FreeCount"), yellowText(11), placeOn(button, kButtonFreePart));
    addLabel(button, std::to_string(_freeChangesLeft), scarletText(11),
             placeOn(button, kButtonFreeCountPart), pivot::kRight);
}

// --- The change

void Special::pushSpecialSlot()
{
    chooseScreen(place::kSelectSpecial);
}

void Special::pushRipe()
{
    if (_isSmoking) return;
    if (canPay()) {
        viewRipePopUp();
    } else {
        _game.requestScene(place::kStoneBuy);
    }
}

void Special::viewRipePopUp()
{
    playSound(sound::kPress);
    Node& page = openPopupPage();
    addCentredText(page, popupText("SpecialChangeItemChack"), middleOf(page));
    addPicture(page, "iconChangeSpecialItem.png", placeOn(page, kPopupIconPart));
    createStoneNumIcon(page, middleOf(page), stonePrice());
    awaitYesNo({.yes = {this, [this] { lotSpecial(); }}});
}

void Special::lotSpecial()
{
    const std::string fields = "&id=" + std::to_string(_user.land.newSpecial) +
                               "&use_stone=" + std::to_string(stonePrice());
    log("%s", fields.c_str());
    _isChanged = false;
    const unsigned skillBefore = target().skillId;
    connecting(this)
        .ask({.path = "/user_monster/special_skill_change.php",
              .tag = "lotSpecial",
              .reply = Content::values(2),
              .fields = fields,
              .handles = {kAnyRefusal},
              .pays = true},
             [this](const Reply& reply) { checkLotSpecialRequestData(reply); })
        .until([this] {
            return _user.checkSelectDataLoad() &&
                   _game.settings.checkSettingRequestData(Setting::SkillChangeFree,
                                                          _game.getSystemTime());
        })
        .then([this, skillBefore] {
            if (!_isChanged && target().skillId != skillBefore) noteChange();
            _isChanged ? changeSpecial() : viewNotChangePopUp();
        });
}

// A free period that has ended since the button was made is a reason for a refusal.
void Special::viewNotChangePopUp()
{
    createButton();
    playSound(sound::kPress);
    openRaisedMessage(popupText("SpecialNotChange"));
    awaitClose({}, PopUpButton::Return);
}

// Books the change that the server has made, or loads what it has changed: the skill may be one
// that the game doesn't know yet.
void Special::checkLotSpecialRequestData(const Reply& reply)
{
    const auto reload = [this] { _user.selectDataLoad({&_user.monsters, &_user.dataColumns}); };
    if (!isSuccess(reply)) {
        log("Error:%d", reply.code());
        // The request whose reply was lost may have taken the last stone, so that Retry is refused.
        if (!reply.isBookable()) reload();
        // The operator may have ended the free period early.
        if (stonePrice() == 0) _game.settings.createSettingData(Setting::SkillChangeFree);
        return;
    }
    noteChange();
    const unsigned skill = reply.id(2);
    if (!reply.isBookable() || _master.skills.find(skill).id == 0) return reload();

    _user.monsters.setSkillID(_user.land.newSpecial, skill);
    if (stonePrice() > 0) {
        addStoneNum(_user.me, -stonePrice());
    } else {
        ++_user.me.freeSkillChanges;
    }
}

void Special::noteChange()
{
    _isChanged = true;
    achievePanelMission(mission::kSkill);
    ++(stonePrice() > 0 ? _paidChanges : _freeChanges);
}

void Special::changeSpecial()
{
    createButton();
    setChangeMonster();
    playSound(sound::kSmoke);
    if (_game.panelMissionAchieved) {
        // The board may bring a stone, which the button has to know of.
        return createPanelAction(*this, {this, [this] { createButton(); }});
    }
    _isSmoking = true;
    _slot->setEnabled(false);
    blowSmoke(*addSmoke(*_skillFrame, middleOf(*_skillFrame)));
    run(sequence(wait(kSmokeSeconds), call(this, [this] {
                     _isSmoking = false;
                     _slot->setEnabled(true);
                 })));
}
