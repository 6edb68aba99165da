#include "Classes/Land/Special.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Common/PanelMission.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Pictures/StonePrice.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/PlayerRules.h"
#include "GameLibs/UserData/Power.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kLesson = 3;  // its number among the lessons after the tutorial
constexpr std::size_t kLessonFlag = 2;
constexpr int kLessonStones = 3;
constexpr int kLessonZ = 10;

constexpr float kSlotAboveMiddle = 2;
constexpr float kSkillFrameBelowMiddle = 87;
constexpr float kTallLift = 20;

// On the slot
constexpr Vec kIconPlace{63, 43};
constexpr Vec kNamePlace{210, 80};
constexpr Vec kFiguresPlace{185, 40};
constexpr float kFigureSpacing = 2;

// On the skill's frame
constexpr Vec kSkillCaptionPlace{12, 62};
constexpr Vec kSkillNamePlace{190, 62};
constexpr Vec kInfoCaptionPlace{12, 30};
constexpr Vec kInfoPlace{190, 30};
constexpr float kInfoWidth = 200;

// Parts of the button's size
constexpr Vec kButtonIconPart{0.125f, 0.5f};
constexpr Vec kButtonTitlePart{0.33f, 0.74f};
constexpr Vec kButtonDetailPart{0.9f, 0.5f};
constexpr Vec kButtonStonePart{0.28f, 0.38f};
constexpr Vec kButtonFreePart{0.3f, 0.42f};

// Parts of the confirmation's size
constexpr Vec kPopupIconPart{0.35f, 0.52f};
constexpr Vec kPopupStonePart{0.54f, 0.52f};

void reportChanges(const char* path, const char* tag, int count)
{
    if (count == 0) return;
    HttpConnection::getInstance().connect(
        {.path = path, .tag = tag, .fields = "&num=" + std::to_string(count), .awaited = false});
}

}  // namespace

void Special::init()
{
    _stage->addHeadline(generalText("SpecialChange"));
    const Vec middle = middleOf(*this) + Vec{0, isTallScreen() ? kTallLift : 0};
    const auto pushSpecialSlot = [this] {
        playSound(sound::kPress);
        openScreen(place::kSelectSpecial);
    };
    _slot =
        addAt(*add(make<Menu>()), MenuItem::create({"composeFrame1.png"}, {this, pushSpecialSlot}),
              middle + Vec{0, kSlotAboveMiddle});
    _skillFrame = addPicture(*this, "composeFrame2.png", middle - Vec{0, kSkillFrameBelowMiddle});
    setChangeMonster();
    createButton();
    addReturnButton(place::kMonsterMenu);
    if (!_user.tutorial.tutorialFlg[kLessonFlag]) startLesson();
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
    _lesson = add(make<Lesson>(Lesson::Plan{
                      .topic = Topic::Specials,
                      .cards = {{LessonCard::Stones, kLessonStones}},
                      .report =
                          [this] {
                              addStoneNum(_user.me, kLessonStones);
                              _user.tutorial.tutorialFlg.set(kLessonFlag);
                              connectTutorialSub(kLesson);
                              createButton();
                          },
                      .isReported = [this] { return checkConnectTutorialSub(); },
                      .finish = [this] { dialogEndFade([this] { remove(_lesson); }); },
                  }),
                  kLessonZ);
}

// --- What the screen shows

void Special::setChangeMonster()
{
    _slot->remove(_slotContent);
    _slotContent = _slot->add(make<Node>(), 1);
    Node& slot = *_slotContent;
    slot.setSize(_slot->size());
    addPanelTitle(slot, generalText("ChangeSpecialMonster"));
    showSkill();
    if (target().monsterId == 0) {
        addPicture(slot, "characterIconEmpty.png", kIconPlace);
        return;
    }
    const _CharacterData& kind = _master.monsters.find(target().monsterId);
    const unsigned uniqueId = _user.land.newSpecial;
    addAt(slot, createLevelIcon(kind, target()), kIconPlace);
    addAt(slot, createNameHeadlineLabel(kind), kNamePlace);
    createDetail(slot, kFiguresPlace, kind.rarity, getAtk(_user, uniqueId), getDef(_user, uniqueId),
                 kFigureSpacing);
}

void Special::showSkill()
{
    Node& frame = *_skillFrame;
    frame.removeAll();
    addLabel(frame, "【" + generalText("SpecialName") + "】", whiteText(11), kSkillCaptionPlace,
             pivot::kLeft);
    addLabel(frame, "【" + generalText("ExplanationSentence") + "】", whiteText(11),
             kInfoCaptionPlace, pivot::kLeft);
    const _SkillData& skill = _master.skills.find(target().skillId);
    addAt(frame, createSkillNameLabel(skill), kSkillNamePlace);
    LayoutUtility::fitWidth(*addAt(frame, createSkillInfoLabel(skill), kInfoPlace), kInfoWidth);
}

void Special::createButton()
{
    _freeChangesLeft = freeSkillChangesLeft(_game.settings.skillChangeFree,
                                            _user.me.freeSkillChanges, _game.getSystemTime());
    remove(_buttonMenu);
    _buttonMenu = add(make<Menu>());
    MenuItem* const button =
        addMainButton(*_buttonMenu, canPay() ? "" : generalText("BuyStone"),
                      {this, [this] { pushRipe(); }}, isTallScreen() ? kTallLift : 0);
    if (!canPay()) return;
    addPicture(*button, "iconChangeSpecialItem.png", placeOn(*button, kButtonIconPart),
               pivot::kMiddle, 1);
    addLabel(*button, generalText("SpecialChangeItemDetail"), purpleText(14),
             placeOn(*button, kButtonDetailPart), pivot::kRight, 1);
    addPrice(*button->add(make<Node>(), 1), button->size());
    button->setEnabled(target().monsterId != 0);
}

void Special::addPrice(Node& holder, Size buttonSize) const
{
    holder.setSize(buttonSize);
    if (stonePrice() > 0) {
        createStoneNumIcon(holder, placeOn(holder, kButtonStonePart), stonePrice());
    } else {
        const Vec place = placeOn(holder, kButtonFreePart);
        addLabel(holder, std::to_string(_freeChangesLeft), scarletText(11), place, pivot::kRight);
        addLabel(holder, generalText("FreeCount"), yellowText(11), place, pivot::kLeft);
    }
    addLabel(holder, generalText("SpecialChangeItem"), scarletText(11),
             placeOn(holder, kButtonTitlePart));
}

// --- The change

void Special::pushRipe()
{
    if (_isSmoking || isLeaving()) return;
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
    addLines(page, popupText("SpecialChangeItemChack"), middleOf(page));
    addPicture(page, "iconChangeSpecialItem.png", placeOn(page, kPopupIconPart));
    createStoneNumIcon(page, placeOn(page, kPopupStonePart), stonePrice());
    awaitYesNo({.yes = {this, [this] { lotSpecial(); }}});
}

void Special::lotSpecial()
{
    const std::string fields = "&id=" + std::to_string(_user.land.newSpecial) +
                               "&use_stone=" + std::to_string(stonePrice());
    log("%s", fields.c_str());
    const auto checkLotSpecialRequestData = [this](const Reply& reply) {
        if (!isSuccess(reply)) log("Error:%d", reply.code());
        _newSkill = isSuccess(reply) ? reply.id(2) : 0;
        if (_newSkill != 0) bookChange();
    };
    connecting(this)
        .ask({.path = "/user_monster/special_skill_change.php",
              .tag = "lotSpecial",
              .fields = fields,
              .handles = {kAnyRefusal}},
             checkLotSpecialRequestData)
        .then([this] {
            if (_newSkill != 0) return changeSpecial();
            playSound(sound::kPress);
            showNotice(popupText("SpecialNotChange"), {}, PopUpButton::Return);
        });
}

void Special::bookChange()
{
    _user.monsters.setSkillID(_user.land.newSpecial, _newSkill);
    if (stonePrice() > 0) {
        addStoneNum(_user.me, -stonePrice());
        ++_paidChanges;
    } else {
        ++_user.me.freeSkillChanges;
        ++_freeChanges;
    }
    achievePanelMission(mission::kSkill);
    createButton();
}

void Special::changeSpecial()
{
    setChangeMonster();
    playSound(sound::kSmoke);
    if (_game.panelMissionAchieved) {
        // The board may bring a stone, which the button has to know of.
        return createPanelAction(*this, {this, [this] { createButton(); }});
    }
    _isSmoking = true;
    _slot->setEnabled(false);
    addSmoke(*_skillFrame, middleOf(*_skillFrame));
    run(sequence(wait(kSmokeSeconds), call(this, [this] {
                     _isSmoking = false;
                     _slot->setEnabled(true);
                 })));
}
