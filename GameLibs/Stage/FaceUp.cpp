#include "GameLibs/Stage/FaceUp.h"

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kHeight = -6;
constexpr float kBattleHeight = -48;

constexpr float kMoveSeconds = 0.2f;
constexpr float kStaySeconds = 2.5f;

// From the bust's middle, as a part of its width; from its lower edge in points.
constexpr float kBalloonAside = 0.25f;
constexpr float kNameHeight = 7;

constexpr TextStyle kText{14, kBlack, kWhite};
constexpr float kTextAside[] = {6, -6, 0};  // by side: centres the text beside the tail
constexpr float kTextRise = -4;
constexpr float kTextMargin = 32;  // of both sides together

void addName(Node& figure, const std::string& name, float place)
{
    const auto plate = make<Sprite>(Texture::load("nameFrame.png"));
    const auto [width, height] = plate->size();
    plate->setAnchor(0.5f, 0.3f);
    plate->setPosition(0, place);
    plate->add(ExLabel::create(name, whiteText(11)))->setPosition(width * 0.5f, height * 0.5f);
    figure.add(plate);
}

}  // namespace

FaceUp::FaceUp(const Line& line, bool leaves, bool high)
    : _side(line.side == Left || line.side == Right ? line.side : Unseen)
{
    const auto bust =
        createBust(MasterData::getInstance().monsters.find(line.speaker), line.expression);
    const auto [width, height] = bust->size();
    const float window = display().windowSize().width;
    const float way = _side == Left ? 1 : _side == Right ? -1 : 0;  // into the window

    Node* const figure = add(make<Node>());
    figure->setPosition(way * (width / 2 - window), high ? kBattleHeight : kHeight);
    const Action come = moveBy(kMoveSeconds, {way * window / 2, 0});
    const Action go = moveBy(kMoveSeconds, {-way * window / 2, 0});
    figure->run(leaves ? sequence(come, wait(kStaySeconds), go) : come);
    if (way != 0) {
        bust->setFlipX(_side == Right);
        figure->add(bust);
    }

    _balloon = figure->add(make<Sprite>(Texture::load(way != 0 ? "serifBg.png" : "serifBg2.png")));
    _balloon->setTintsChildren(true);
    _balloon->setFlipX(_side == Right);
    _balloon->setAnchor((1 - way) / 2, 0.5f);
    _balloon->setPosition(way * kBalloonAside * width, (_balloon->size().height - height) / 2);
    _balloon->setOpacity(0);
    const Action appear = sequence(wait(kMoveSeconds), fadeIn(kMoveSeconds));
    _balloon->run(leaves ? sequence(appear, wait(kStaySeconds), fadeOut(kMoveSeconds),
                                    call(this, [this] { removeFromParent(); }))
                         : appear);
    _text = _balloon->add(ExLabel::create("", kText));
    say(line.text);
    // Above the balloon, for long names.
    if (way != 0 && !line.name.empty()) addName(*figure, line.name, kNameHeight - height / 2);
}

void FaceUp::say(const std::string& text)
{
    const auto [width, height] = _balloon->size();
    const std::string mark = CPPMyStd::createTrwReplaceString("USER_NAME");
    _text->setDimensions({width - kTextMargin, 0});
    _text->setString(CPPMyStd::strReplace(text, mark, UserData::getInstance().me.name));
    _text->setPosition(width / 2 + kTextAside[_side], height / 2 + kTextRise);
}
