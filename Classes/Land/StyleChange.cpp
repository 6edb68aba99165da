#include "Classes/Land/StyleChange.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/SceneMask.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kColumns = 5;
constexpr float kRowHeight = 74;
constexpr float kListMargin = 5;  // below the stage
constexpr int kShadeZ = 20;
constexpr int kShadeOpacity = 200;

// Parts of the confirmation's size
constexpr Vec kQuestionPart{0.5f, 0.6f};
constexpr Vec kOldIconPart{0.25f, 0.55f};
constexpr Vec kArrowPart{0.5f, 0.55f};
constexpr float kArrowScale = 1.5f;
constexpr Vec kNewIconPart{0.75f, 0.55f};
constexpr Vec kPricePart{0.5f, 0.15f};
constexpr Vec kFreeBadgePlace{0, 60};

// On the stage
constexpr Cast kTarget{.id = 0, .slot = 1, .at = {-140, 6}, .z = 1};
constexpr Cast kDresser{
    .id = attendant::kDresser, .slot = 2, .at = {0, 6}, .z = 1, .facesLeft = true};
constexpr int kEffectsZ = 30;
constexpr Vec kSparkleCentre{-80, 0};
constexpr float kLightPart = 0.75f;  // of the figure's width, from the stage's left edge
constexpr int kSparkles = 8;

// In frames, from the start of each half of the transformation.
constexpr int kLightFrame = 20;
constexpr int kReplyFrame = 20;
constexpr int kLastFrame = 60;

}  // namespace

void StyleChange::init()
{
    if (target().monsterId == 0) return openScreen(place::kSelectStyle);
    _look = shownMonster(target());
    _figureSize = showTarget(_look)->size();
    _stage->addCharacter(kDresser);

    const unsigned group = _master.monsters.find(target().monsterId).group;
    _styles = _master.monsters.getCharacterSelectData(_CharacterData::kListedKind);
    std::erase_if(_styles, [&](unsigned id) { return _master.monsters.find(id).group != group; });
    Rect space = listSpace();
    space.height -= kListMargin;
    add(RowList::create(
        this, {.count = [this] { return _styles.size(); },
               .create = [this](std::size_t index) { return createCell(_styles[index]); },
               .chosen = [this](std::size_t index) { viewCheckStyleChange(_styles[index]); },
               .isEnabled =
                   [this](std::size_t index) {
                       return isObtained(_styles[index]) && _styles[index] != _look;
                   },
               .columns = kColumns,
               .rowHeight = kRowHeight,
               .space = space}));
    _stage->addHeadline(createNameHeadlineLabel(_master.monsters.find(group)));
    addReturnButton({this, [this] { returnBehindCurtain(place::kSelectStyle); }});
}

void StyleChange::proc()
{
    if (_phase == Phase::AwaitsReply || _phase == Phase::Over) procProducation();
}

bool StyleChange::isObtained(unsigned styleId) const
{
    return _user.pictureBook.obtainedMonsters().contains(styleId);
}

Ref<Node> StyleChange::createCell(unsigned styleId) const
{
    const Ref<Sprite> icon = isObtained(styleId) ? createIcon(_master.monsters.find(styleId))
                                                 : createPicture(picture::kEmptyIcon);
    if (styleId == _look) addPicture(*icon, picture::kIconMask, middleOf(*icon));
    return icon;
}

Character* StyleChange::showTarget(unsigned look)
{
    Cast cast = kTarget;
    cast.id = look;
    return _stage->addCharacter(cast);
}

// --- The confirmation and the request

void StyleChange::viewCheckStyleChange(unsigned styleId)
{
    if (isCurtainClosing()) return;
    playSound(sound::kPress);
    const _CharacterData& kind = _master.monsters.find(target().monsterId);
    Node& page = openPopupPage();
    addCentredText(page, popupText("CheckStyleChange"), placeOn(page, kQuestionPart));
    addAt(page, createIcon(kind, target().styleId), placeOn(page, kOldIconPart));
    Sprite* const arrow = addPicture(page, "arrow.png", placeOn(page, kArrowPart));
    arrow->setScale(kArrowScale);
    arrow->setRotation(90);
    addAt(page, createIcon(kind, styleId), placeOn(page, kNewIconPart));

    const bool isFree = _user.me.freeStyleChanges > 0;
    if (!isFree) addCentredText(page, popupText("CheckStyleChange2"), placeOn(page, kPricePart));
    if (!isFree && _user.me.stones() == 0) return offerStoneShop(*this, place::kStoneBuy);
    awaitYesNo({.yes = {this, [this, styleId] { connectStyleChange(styleId); }},
                .yesSound = sound::kCancel});  // not kConfirm: intended
    if (isFree)
        addPicture(*CommonPopUp::getInstance().button(0), "gachaFree.png", kFreeBadgePlace,
                   pivot::kTopLeft);
}

void StyleChange::connectStyleChange(unsigned styleId)
{
    _chosen = styleId;
    _phase = Phase::Transforming;
    _change.ask("&unique_id=" + std::to_string(_user.land.selectedUniqueId) + "&style_id=" +
                std::to_string(styleId) + "&free=" + std::to_string(_user.me.freeStyleChanges));
    _game.lockFooter(this);
    addShade(*this, 0, stageBottom(), kShadeZ)->run(fadeTo(1, kShadeOpacity));
    receiveTouches(priority::kMenu - 1, true);

    _effects = untilLeft(_stage->add(make<Node>(), kEffectsZ));
    addSparkles();
    _effects->run(
        sequence(wait(framesToSeconds(kLightFrame)), call(this, [this] { addAbsorbLight(); })));
}

bool StyleChange::checkConnectStyleChange()
{
    const auto book = [this](const Reply& reply) {
        if (!reply.isBookable()) return _user.selectDataLoad({&_user.monsters, &_user.dataColumns});
        addStoneNum(_user.me, -std::max(reply.number(1), 0));
        if (_user.me.freeStyleChanges > 0) --_user.me.freeStyleChanges;
        _user.monsters.setStyleID(_user.land.selectedUniqueId, _chosen);
    };
    return _change.check(book) && _user.checkSelectDataLoad();
}

// --- The transformation

void StyleChange::procProducation()
{
    const bool isChanged = checkConnectStyleChange();
    // An open popup is the wait for the reply, or an error that the player has to answer.
    if (CommonPopUp::getInstance().state() != CommonPopUp::Closed) return;
    if (!isChanged) {
        connecting(this).until([this] { return checkConnectStyleChange(); });
    } else if (_phase == Phase::Over) {
        producationEnd();
    }
}

void StyleChange::producationEnd()
{
    openScreen(place::kSelectStyle);
}

bool StyleChange::touchBegan(const Touch&)
{
    if (CommonPopUp::getInstance().state() == CommonPopUp::Open) return false;
    if (_effects) _effects->removeFromParent();
    _phase = Phase::Over;
    return true;
}

void StyleChange::addSparkles()
{
    const auto addSparkle = [this] {
        const Vec spread{(CPPMyStd::randFloat() - 0.5f) * _figureSize.width,
                         (CPPMyStd::randFloat() - 0.5f) * _figureSize.height / 2};
        _effects->add(Effect::create(Effect::kSparkle, kSparkleCentre + spread));
    };
    _effects->run(repeat(kSparkles, sequence(wait(framesToSeconds(1)), call(this, addSparkle),
                                             wait(framesToSeconds(1)))));
}

Vec StyleChange::lightPlace() const
{
    return {kLightPart * _figureSize.width - size().width / 2, 0};
}

void StyleChange::addAbsorbLight()
{
    Sprite* const light =
        addPicture(*_effects.get(), "absorbLight.png", lightPlace(), pivot::kMiddle, 1);
    light->setOpacity(0);
    light->run(sequence(fadeTo(0.1f, 200), call(this, [this] { callProducationFlashLayer(); }),
                        fadeTo(0.1f, 255), call(this, [this] { callProducationCircleEffect(); }),
                        together(scaleTo(0.7f, 10), fadeOut(0.3f)), removeSelf()));
}

void StyleChange::callProducationFlashLayer()
{
    _effects->add(createStageSheet(kWhite, 150))
        ->run(sequence(fadeTo(1, 255), call(this, [this] { callProducationChangeChara(); }),
                       wait(0.8f), fadeOut(0.4f), call(this, [this] { checkProducationEnd(); }),
                       removeSelf()));
}

// Starts the second half of the transformation.
void StyleChange::checkProducationEnd()
{
    addSparkles();
    _effects->run(sequence(wait(framesToSeconds(kReplyFrame)),
                           call(this, [this] { _phase = Phase::AwaitsReply; }),
                           wait(framesToSeconds(kLastFrame - kReplyFrame)),
                           call(this, [this] { _phase = Phase::Over; })));
}

void StyleChange::callProducationCircleEffect()
{
    addPicture(*_effects.get(), "styleChangeEffect.png", lightPlace(), pivot::kMiddle, 1)
        ->run(sequence(together(scaleTo(0.5f, 5), fadeOut(0.3f)), removeSelf()));
}
