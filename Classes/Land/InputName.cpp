#include "Classes/Land/InputName.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr unsigned kFirstTalk = 1001;
constexpr unsigned kSecondTalk = 1002;
constexpr char kSuggestedName[] = "アーディ";
constexpr int kLowestPassword = 1000;  // of the suggested ones
constexpr int kHighestPassword = 9999;
constexpr float kBoxFromMiddle = 35;  // points above and below the card's middle

constexpr int kShadeZ = 2;
constexpr float kAppearSeconds = 2;
constexpr float kLeaveSeconds = 1;
constexpr float kDarkSeconds = 0.1f;

constexpr unsigned long kSkippedLessons = 0b111;  // refinery, fusion and skills
constexpr LessonCard kSkipGifts[] = {
    {LessonCard::Stones, 9}, {LessonCard::Gold, 3000}, {LessonCard::Items}, {LessonCard::Title}};

}  // namespace

void InputName::init()
{
    if (CPPMyStd::getFileSize(savedFile::kName) >= 0) {
        dialogStart();
    } else {
        const auto ended = [this] { dialogEndFade([this] { dialogEnd(); }); };
        _dialog = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, kFirstTalk),
                                     {this, ended}));
    }
    _stage->sceneChangeStartClose();
    addShade(*this, 255, stageBottom(), kShadeZ)
        ->run(sequence(fadeOut(kAppearSeconds), removeSelf()));
}

// --- The name

void InputName::dialogEnd()
{
    remove(std::exchange(_dialog, nullptr));
    _stage->removeCharacterFaceUp();
    _suggestion = kSuggestedName;
    showForm();
}

void InputName::setInputBox(Node& card)
{
    addCentredText(card, popupText("InsertPassName"), middleOf(card));
    TextBox* const name = addNameBox(std::exchange(_suggestion, ""), kBoxFromMiddle);
    const auto editBoxEditingDidBegin = [name] {
        if (name->text() == kSuggestedName) name->setText("");
    };
    name->onBegin({name, editBoxEditingDidBegin});
    addPasswordBox(std::to_string(CPPMyStd::randInt(kLowestPassword, kHighestPassword)),
                   -kBoxFromMiddle);
}

void InputName::nameStored()
{
    dialogEndFade([this] { dialogStart(); });
    CPPMyStd::writeFile(savedFile::kName, _user.me.name);
    reportConversion();
}

// Tells the advertising services that they have brought a player.
void InputName::reportConversion() const
{
    log("!!!!!広告LTV1_OC");
    ObjCMyStd::reportLTV1();
    log("!!!FacebookSDK");
    ObjCMyStd::reportFacebookEventTutorial();
    PartyTrack::eventTutorial();
    if (!_game.settings.viewFlg) return;
    ObjCMyStd::openURL(
        HttpConnection::createURL("/affili/send.php?id=" + CPPMyStd::urlEncode(_user.me.userAgent) +
                                  "&own_id=" + std::to_string(_user.me.ownId)));
}

// --- The second talk

void InputName::dialogStart()
{
    removeForm();
    _stage->removeCharacterFaceUp();
    _dialog = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, kSecondTalk),
                                 {this, [this] { showPurpose(); }}));
}

void InputName::showPurpose()
{
    const Ref<Sprite> card = createPicture(picture::kPanel);
    addCentredText(*card, popupText("Purpose"), middleOf(*card), 14);
    _dialog->showCard(card, {this, [this] { viewTutorialSkipPopUp(); }});
}

// --- Watching or skipping the tutorial

void InputName::viewTutorialSkipPopUp()
{
    askYesNo(popupText("Skip"), {.yes = {this, [this] { watchTutorial(); }},
                                 .no = {this, [this] { skipTutorial(); }},
                                 .yesButton = PopUpButton::WatchTutorial,
                                 .noButton = PopUpButton::Skip});
}

void InputName::watchTutorial()
{
    connectTutorialMain(TutorialData::Parties);
    _game.footerHands.insert(FooterButton::Adventure);
    connecting(this).until([this] { return checkConnectTutorialMain(); }).then([this] {
        _stage->sceneChange();
        jumpNextScene([this] { _game.requestScene(place::kHome); });
    });
}

void InputName::skipTutorial()
{
    for (const LessonItem& item : kLessonItems) {
        _user.items.setItemData(item.id, item.count);
    }
    _user.tutorial.tutorialFlg |= kSkippedLessons;
    connectTutorialMain(TutorialData::kDone, true);
    _user.titles.addTitleData(kLessonTitleId);
    sendUnawaited({.path = "/data_mining/tutorial_skip.php",
                   .tag = "DataMining_TutorialSkip",
                   .reply = Content::none(),
                   .dispensable = true});
    connecting(this).until([this] { return checkConnectTutorialMain(); }).then([this] {
        const auto leave = [this] { jumpNextScene([this] { openScreen(place::kTutorialEnd); }); };
        const auto show = [this](std::size_t page, PopUpButton onward) {
            viewGetPopUp(kSkipGifts[page], onward);
        };
        showPages(this, {.count = std::size(kSkipGifts), .show = show, .closed = leave});
    });
}

// Stones and gold are credited as their card appears.
void InputName::viewGetPopUp(const LessonCard& gift, PopUpButton onward)
{
    if (gift.kind == LessonCard::Stones) addStoneNum(_user.me, gift.amount);
    if (gift.kind == LessonCard::Gold) addGold(_user.me, gift.amount);
    openPopupWith(createLessonCard(gift)).createButton({onward});
}

void InputName::jumpNextScene(std::function<void()> jump)
{
    Node* const shade = addShade(*this, 0, size().height - kHeaderHeight, kShadeZ, kFooterHeight);
    shade->run(sequence(fadeIn(kLeaveSeconds), wait(kDarkSeconds), call(this, std::move(jump))));
}
