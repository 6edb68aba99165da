#include "GameLibs/Stage/FaceUp.h"

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kBustY = -6;
constexpr float kBattleBustY = -48;

constexpr float kMoveSeconds = 0.2f;
constexpr float kStaySeconds = 2.5f;

constexpr float kBalloonAside = 0.25f;  // bust widths from the bust's middle
constexpr float kNameY = 7;             // points above the bust's lower edge
constexpr Vec kPlateAnchor{0.5f, 0.3f};
constexpr Vec kNamePart{0.5f, 0.35f};  // of the plate's size
constexpr float kNameMargin = 8;       // to either side

constexpr TextStyle kTextStyle{14, kBlack, kWhite};
constexpr float kTextAside[] = {4, -1, 0};  // by side: centres the text beside the tail
constexpr float kTextRise = 2;              // keeps a third line clear of the name
constexpr float kTextMargin = 22;           // of both sides together
constexpr float kTextInset = 12;            // above and below, together

void addName(Node& figure, const std::string& name, float y)
{
    Sprite* const plate = addPicture(figure, "nameFrame.png", {0, y}, kPlateAnchor);
    LayoutUtility::fitWidth(
        *addLabel(*plate, name, whiteText(11), LayoutUtility::placeOn(*plate, kNamePart)),
        plate->size().width - 2 * kNameMargin);
}

}  // namespace

FaceUp::FaceUp(const Line& line, bool leaves, bool high)
    : _side(line.side == Left || line.side == Right ? line.side : Unseen)
{
    const unsigned speaker = line.speaker == 0 ? Cast::kHero : line.speaker;
    const auto bust = createBust(MasterData::getInstance().monsters.find(speaker), line.expression);
    const auto [width, height] = bust->size();
    const float window = display().windowSize().width;
    const float direction = _side == Left ? 1 : _side == Right ? -1 : 0;  // into the window

    Node* const figure = add(make<Node>());
    figure->setPosition(direction * (width / 2 - window), high ? kBattleBustY : kBustY);
    const Action come = moveBy(kMoveSeconds, {direction * window / 2, 0});
    const Action go = moveBy(kMoveSeconds, {-direction * window / 2, 0});
    figure->run(leaves ? sequence(come, wait(kStaySeconds), go) : come);
    if (direction != 0) {
        bust->setFlipX(_side == Right);
        figure->add(bust);
    }

    _balloon = figure->add(createPicture(direction != 0 ? "serifBg.png" : "serifBg2.png"));
    _balloon->setTintsChildren(true);
    _balloon->setFlipX(_side == Right);
    _balloon->setAnchor((1 - direction) / 2, 0.5f);
    _balloon->setPosition(direction * kBalloonAside * width,
                          (_balloon->size().height - height) / 2);
    _balloon->setOpacity(0);
    const Action appear = sequence(wait(kMoveSeconds), fadeIn(kMoveSeconds));
    _balloon->run(leaves ? sequence(appear, wait(kStaySeconds), fadeOut(kMoveSeconds),
                                    call(this, [this] { removeFromParent(); }))
                         : appear);
    _text = _balloon->add(ExLabel::create("", kTextStyle));
    say(line.text);
    // The plate is added last, so that the balloon never covers a long name.
    if (direction != 0 && !line.name.empty()) addName(*figure, line.name, kNameY - height / 2);
}

void FaceUp::say(const std::string& text)
{
    const auto [width, height] = _balloon->size();
    const std::string mark = CPPMyStd::createTrwReplaceString("USER_NAME");
    _text->setString(CPPMyStd::strReplace(text, mark, UserData::getInstance().me.name));
    _text->fitDimensions({width - kTextMargin, height - kTextInset});
    _text->setDimensions({(width - kTextMargin) / _text->scaleX(), 0});  // as high as its lines
    _text->setPosition(width / 2 + kTextAside[_side], height / 2 + kTextRise);
}
