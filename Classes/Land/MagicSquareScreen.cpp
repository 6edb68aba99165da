#include "Classes/Land/MagicSquareScreen.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Common/ShareButton.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/Bands.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;
using LayoutUtility::placeOn;

namespace {

constexpr Vec kSquarePlace{0, -45};
constexpr int kSquareZ = 1;

enum Layers { kBlackoutZ = 100, kDimZ = 127, kSkipZ = 150, kResultZ = 200, kClosingZ = 300 };
constexpr int kDimOpacity = 170;
constexpr float kBlackoutSeconds = 1;  // each way
constexpr float kClosingSeconds = 0.5f;

// The result panel. Parts are of its size.
constexpr Vec kNamePart{0.5f, 0.85f};
constexpr float kNameScale = 0.7f;
constexpr float kNameWidthPart = 0.9f;
constexpr Vec kIconPart{0.15f, 0.6f};
constexpr Vec kFiguresPart{0.5f, 0.6f};
constexpr float kFigureSpacing = 2;
constexpr float kGainMargin = 16;  // from the right edge
constexpr Vec kDetailButtonOffset{0, -55};
constexpr float kCloseButtonLift = 5;

}  // namespace

Node* addMagicSquare(ViewAnime& stage, unsigned monsterId)
{
    Node* const square =
        addPicture(stage, "magicSquarePurple.png", kSquarePlace, pivot::kMiddle, kSquareZ);
    stage.addCharacter(FusionShow::kHero);
    FusionShow::addBase(stage, monsterId);
    return square;
}

// --- The show

void MagicSquareScreen::startPresentation(Place afterSharing)
{
    _presentation = add(make<Layer>(), kBlackoutZ);
    _game.lockFooter(_presentation);
    _share = addShareButton(*_presentation, afterSharing, [this] {
        restoreMusic();
        return base().monsterId;
    });
    addShade(*_presentation, 0, size().height, kBlackoutZ)
        ->run(sequence(fadeIn(kBlackoutSeconds), fadeOut(kBlackoutSeconds), removeSelf()));
    addShade(*_presentation, 0, stageBottom(), kDimZ)
        ->run(sequence(fadeTo(2 * kBlackoutSeconds, kDimOpacity),
                       call(this, [this] { startShow(); })));
}

void MagicSquareScreen::startShow()
{
    _plusBefore = base().plus;
    const FusionShow::Plan plan = composeAnimation();
    bookResult();
    _evolves = plan.newForm != 0;
    if (_evolves) _stage->removeHeadLine();  // the new name appears in its place
    _show =
        _presentation->add(make<FusionShow>(*_stage, plan, Call<>{this, [this] { showEnded(); }}));

    _skip = _presentation->add(make<Menu>(), kSkipZ);
    addButton(*_skip, {.image = "skipButton.png", .pressedImage = "skipButtonPop.png"},
              {size().width, size().height - kHeaderHeight}, {this, [this] { pushSkipButton(); }})
        ->setAnchor(pivot::kTopRight);
}

// A panel mission that has just been achieved comes before the result, or over it after a skip.
void MagicSquareScreen::showEnded()
{
    _skip->setVisible(false);
    createPanelAction(*this, {this, [this] { composeEnd(); }});
}

void MagicSquareScreen::pushSkipButton()
{
    _skip->setVisible(false);
    composeEnd();
    createPanelAction(*this, {});
}

// --- The result

void MagicSquareScreen::composeEnd()
{
    _show->finish();
    setMonsterNumFrame(*_stage, true);
    Sprite* const panel = addCard(*_presentation, kResultZ, kCloseButtonLift);
    addResult(*panel);

    _resultMenu = _presentation->add(make<Menu>(), kResultZ);
    addButton(*_resultMenu,
              {"monsterDetailButton.png", generalText("MonsterDetail"), whiteText(12)},
              panel->position() + kDetailButtonOffset, {this, [this] { pushDetail(); }});
    addMainButton(*_resultMenu, generalText("Close"), {this, [this] { popupDelete(); }},
                  kCloseButtonLift);
    const int rarity = _master.monsters.find(base().monsterId).rarity;
    showShareButton(_evolves && rarity >= define("MONSTER_RARITY_TYPE_SUPER_RARE"));
}

// The button stands on the figures of the monster count, which gives way meanwhile.
void MagicSquareScreen::showShareButton(bool isShown)
{
    _share->setVisible(isShown);
    if (Node* const count = monsterNumFrame(*_stage)) count->setVisible(!isShown);
}

void MagicSquareScreen::addResult(Node& panel) const
{
    const unsigned uniqueId = _user.land.fusionBase;
    const _CharacterData& kind = _master.monsters.find(base().monsterId);
    ExLabel* const name = addAt(panel, createNameLabel(kind), placeOn(panel, kNamePart));
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, kNameWidthPart * panel.size().width);
    addAt(panel, createViewIcon(base()), placeOn(panel, kIconPart));

    const int attack = getAtk(_user, uniqueId);
    const int defence = getDef(_user, uniqueId);
    const Vec place = placeOn(panel, kFiguresPart);
    const Stats stats = createDetail(panel, place, kind.rarity, attack, defence, kFigureSpacing);
    addStat(panel, place - Vec{0, 2 * (statHeight() + kFigureSpacing)},
            generalText("ComposeNum") + "：",
            createNumberWithComma(base().plus) + " / " +
                createNumberWithComma(getPlusMax(_master.monsters, kind.id)));
    if (_evolves) return;

    const auto addGain = [&panel](const Node& figure, int gain) {
        addLabel(panel, "(+ " + createNumberWithComma(gain) + ")", scarletText(11),
                 {panel.size().width - kGainMargin, figure.position().y}, pivot::kRight);
    };
    addGain(*stats.attack, attack - getAtk(_user, uniqueId, {.plus = _plusBefore}));
    addGain(*stats.defence, defence - getDef(_user, uniqueId, {.plus = _plusBefore}));
}

// The jingle of an evolution plays once and leaves silence.
void MagicSquareScreen::restoreMusic() const
{
    if (_evolves) Sound::getInstance().playBackgroundMusic(music::kHome, true);
}

void MagicSquareScreen::pushDetail()
{
    playSound(sound::kPress);
    showShareButton(false);
    restoreMusic();
    _user.land.selectedUniqueId = _user.land.fusionBase;
    openScreen(place::kMonsterDetail);
}

void MagicSquareScreen::popupDelete()
{
    _resultMenu->setEnabled(false);
    showShareButton(false);
    restoreMusic();
    const bool isEvolvingFusion = _evolves && ownPlace() == place::kCompose;
    if (!isEvolvingFusion && showLoginStampIfDue()) return;

    const auto end = [this] {
        playSound(sound::kPress);
        remove(std::exchange(_presentation, nullptr));
        animationDelete();
        _stage->sceneChangeStartClose();
    };
    _stage->sceneChange();
    addShade(*this, 0, stageBottom(), kClosingZ, kFooterHeight)
        ->run(sequence(fadeIn(kClosingSeconds), call(this, end), fadeOut(kClosingSeconds),
                       removeSelf()));
}
