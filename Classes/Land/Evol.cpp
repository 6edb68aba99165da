#include "Classes/Land/Evol.h"

#include <algorithm>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/LongPress.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;

namespace {

constexpr int kHoldFrames = 30;
constexpr float kTallLift = 20;  // of the monsters' frames and the button
constexpr int kBalloonZ = 10;

// On a monster's frame; x from its left edge, y from its middle.
constexpr Vec kEmptyIconPlace{69, -5};
constexpr Vec kIconPlace{39, -5};
constexpr float kIconScale = 0.9f;
constexpr float kNameInset = 15;  // below the upper edge
constexpr float kNameMargin = 8;
constexpr float kNameScale = 0.5f;
constexpr Vec kAttackPlace{81, 7};
constexpr Vec kDefencePlace{81, -7};
constexpr Vec kFigureOffset{20, 0};  // of a number from its caption's middle
constexpr float kFigureMargin = 13;  // where the arrow swings
constexpr float kArrowWay = 20;
constexpr float kArrowSeconds = 0.5f;

// The items' frame
constexpr float kItemFrameDrop = 40;  // of its upper edge, below the window's middle
constexpr float kTallItemFrameDrop = 30;
constexpr Vec kFirstSlot{36, 43.75f};
constexpr float kSlotDistance = 54;
constexpr float kSlashInset = 4;  // left of an icon's middle
constexpr Vec kCostPlace{215, 77};

// The balloon with an item's name
constexpr Vec kBalloonOffset{17, 27};  // from the slot's x in the frame, and the frame's y
constexpr float kBalloonScale = 0.65f;
constexpr Vec kItemNameOffset{0, -3};

Vec placeOnFrame(const Node& frame, Vec place)
{
    return place + Vec{0, frame.size().height / 2};
}

void addPower(Node& frame, const char* captionKey, int power, Vec place)
{
    place = placeOnFrame(frame, place);
    addLabel(frame, generalText(captionKey), whiteText(11), place);
    const Vec left = place + kFigureOffset;
    LayoutUtility::fitWidth(
        *addLabel(frame, createNumberWithComma(power), yellowText(11), left, pivot::kLeft),
        frame.size().width - kFigureMargin - left.x);
}

}  // namespace

void Evol::init()
{
    _stage->addHeadline(generalText("Evolution"));
    const _EvolveData& recipe = _master.evolutions.find(_user.land.evolution);
    if (recipe.id != 0 && recipe.from == base().monsterId) {
        _recipe = recipe;
    } else {
        _user.land.fusionBase = 0;
    }
    untilLeft(addMagicSquare(*_stage, shownMonster(base())));
    setBaseSlot();
    setComposeSlot();
    _button = addMainButton(*add(make<Menu>()), generalText("Evol"),
                            {this, [this] { pushEvolution(); }}, isTallScreen() ? kTallLift : 0);
    _button->setEnabled(isPossible());
    _returnButton = addReturnButton({this, [this] { pushReturnButton(); }});
    _press = add(make<LongPress>(kHoldFrames, Call<>{this, [this] { openDetail(); }}));
    setMonsterNumFrame(*_stage, true);
    receiveTouches(priority::kScreen, false);
}

bool Evol::isHeld(const _MaterialData& material) const
{
    return material.itemId != 0 && _user.items.checkItemProssess(material.itemId, material.count);
}

bool Evol::isPossible() const
{
    const auto isMet = [this](const _MaterialData& material) {
        return material.itemId == 0 || isHeld(material);
    };
    return hasBase() && std::ranges::all_of(_recipe.materials, isMet) &&
           _user.me.gold >= _recipe.price;
}

// --- The frames

void Evol::setBaseSlot()
{
    const Vec middle = middleOf(*this) + Vec{0, isTallScreen() ? kTallLift : 0};
    if (!hasBase()) {
        _baseFrame = addPicture(*this, "composeFrame1.png", middle);
        addPanelTitle(*_baseFrame, generalText("BaseMonster"));
        addPicture(*_baseFrame, picture::kEmptyIcon, placeOnFrame(*_baseFrame, kEmptyIconPlace));
        return;
    }
    const Vec aside{size().width / 4, 0};
    _baseFrame = addMonsterFrame(middle - aside, base().monsterId, base().styleId, base().plus);
    _resultFrame = addMonsterFrame(middle + aside, _recipe.to, 0, 0);
    addPicture(*this, "bannerArrow.png", middle - Vec{kArrowWay / 2, 0})
        ->run(swingForever(kArrowSeconds, {kArrowWay, 0}));
}

// Adds a frame with the power that the base would have as `monsterId` with `plus`.
Node* Evol::addMonsterFrame(Vec place, unsigned monsterId, unsigned styleId, int plus)
{
    const _CharacterData& kind = _master.monsters.find(monsterId);
    const MonsterPowerQuery query{.plus = plus, .monsterId = monsterId};
    Sprite* const frame = addPicture(*this, "evolFrame.png", place);
    addAt(*frame, createIcon(kind, styleId), placeOnFrame(*frame, kIconPlace))
        ->setScale(kIconScale);
    const auto [width, height] = frame->size();
    ExLabel* const name = addAt(*frame, createNameLabel(kind), {width / 2, height - kNameInset});
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, width - 2 * kNameMargin);
    addPower(*frame, "Atk", getAtk(_user, _user.land.fusionBase, query), kAttackPlace);
    addPower(*frame, "Def", getDef(_user, _user.land.fusionBase, query), kDefencePlace);
    return frame;
}

void Evol::setComposeSlot()
{
    const float drop = isTallScreen() ? kTallItemFrameDrop : kItemFrameDrop;
    Sprite* const frame =
        addPicture(*this, "composeFrame2.png", middleOf(*this) - Vec{0, drop}, pivot::kTop);
    addPanelTitle(*frame, generalText("Material"));
    for (std::size_t i = 0; i < _itemSlots.size(); ++i) {
        _itemSlots[i] = addAt(*frame, createItemSlot(_recipe.materials[i]),
                              kFirstSlot + Vec{kSlotDistance * static_cast<float>(i), 0});
    }
    addCost(*frame, generalText("EvolCost"), kCostPlace,
            hasBase() ? std::optional(_recipe.price) : std::nullopt);
}

Ref<Node> Evol::createItemSlot(const _MaterialData& material) const
{
    if (!hasBase()) return createPicture(picture::kEmptyIcon);
    const Ref<Sprite> icon = createItemIcon(_master.items.find(material.itemId));
    if (!isHeld(material)) addPicture(*icon, picture::kIconMask, middleOf(*icon));
    if (material.count == 0) return icon;
    const Vec slash{icon->size().width / 2 - kSlashInset, 0};
    addLabel(*icon, createNumberWithComma(material.count),
             isHeld(material) ? yellowText(11) : scarletText(11), slash, pivot::kBottomRight);
    addLabel(*icon, "/" + createNumberWithComma(_user.items.getItemNum(material.itemId)),
             yellowText(11), slash, pivot::kBottomLeft);
    return icon;
}

// --- Touches

bool Evol::touchBegan(const Touch& touch)
{
    if (!takesInput()) return false;
    _pressedFrame = nullptr;
    for (const Node* const frame : {_baseFrame, _resultFrame}) {
        if (frame && frame->holds(touch.position)) _pressedFrame = frame;
    }
    if (_pressedFrame) _press->begin(touch.position);
    showItemName(touch.position);
    return true;
}

void Evol::touchMoved(const Touch& touch)
{
    _press->move(touch.position);
    if ((touch.position - touch.start).length() < LongPress::kSlip) return;
    _pressedFrame = nullptr;
    showItemName(touch.position);
}

// The press on the result goes on counting, so that a tap opens its details too.
void Evol::touchEnded(const Touch&)
{
    remove(_balloon.get());
    if (_pressedFrame == _baseFrame) pushBaseCell();
}

void Evol::pushBaseCell()
{
    if (!takesInput()) return;
    chooseScreen(place::kSelectEvol);
}

void Evol::touchCancelled(const Touch&)
{
    remove(_balloon.get());
    _press->end();
}

void Evol::showItemName(Vec point)
{
    for (std::size_t i = 0; i < _itemSlots.size(); ++i) {
        const unsigned itemId = _recipe.materials[i].itemId;
        if (itemId == 0 || !_itemSlots[i]->holds(point)) continue;
        remove(_balloon.get());
        const Node& frame = *_itemSlots[i]->parent();
        const Vec place{_itemSlots[i]->position().x, frame.toWindow(middleOf(frame)).y};
        _balloon = addAt(*this, make<Node>(), place + kBalloonOffset, kBalloonZ);
        Sprite* const plate = addPicture(*_balloon.get(), "nameFrame2.png", {});
        plate->setScale(kBalloonScale);
        ExLabel* const name = addLabel(*_balloon.get(), _master.items.find(itemId).name,
                                       whiteText(11), kItemNameOffset * kBalloonScale);
        LayoutUtility::fitWidth(*name, plate->size().width * kBalloonScale);
    }
}

void Evol::openDetail()
{
    if (!hasBase() || !_pressedFrame || !isUndisturbed()) return;
    UserLand& land = _user.land;
    if (_pressedFrame == _resultFrame) land.preview = _recipe.to;
    land.detailReadOnly = true;
    land.selectedUniqueId = land.fusionBase;
    openScreen(place::kMonsterDetail);
}

void Evol::pushReturnButton()
{
    if (!takesInput()) return;
    if (!hasBase()) {
        _user.land.materials.clear();
        return returnScene(place::kMonsterMenu);
    }
    const std::vector<unsigned> recipes =
        _master.evolutions.getEvolAfterList(base().monsterId, _game.getSystemTime());
    returnScene(recipes.size() > 1 ? place::kEvolBranch : place::kSelectEvol);
}

// --- The evolution

void Evol::pushEvolution()
{
    if (!takesInput()) return;
    playSound(sound::kConfirm);
    _isRequested = true;
    _user.monsters.evolUserMonster(_user.land.fusionBase, _recipe.id);
    connecting(this)
        .until([this] { return _user.monsters.checkEvolUserMonster(); })
        .then([this] {
            _user.items.select();
            _master.masterSelectLoadStart({&_master.evolutions});
        })
        .until([this] { return _user.items.checkSelect() && _master.isEndMasterSelectLoad(); })
        .then([this] { evolutionReplied(); });
}

void Evol::evolutionReplied()
{
    if (_user.monsters.isEvolutionExpired()) {
        CommonPopUp::getInstance().createLimitEnd();
        return awaitClose({this, [this] { openScreen(place::kSelectEvol); }}, PopUpButton::Close,
                          sound::kPress);
    }
    if (_user.monsters.wasDoneBefore()) return animationDelete();
    addGold(_user.me, -_recipe.price);
    startPresentation(place::kSelectEvol);
    _button->setEnabled(false);
    remove(_returnButton);
    removeMonsterNumFrame(*_stage);
}

FusionShow::Plan Evol::composeAnimation()
{
    FusionShow::Plan plan{.newForm = _recipe.to};
    for (const _MaterialData& material : _recipe.materials) {
        if (material.itemId != 0) plan.items.push_back(material.itemId);
    }
    return plan;
}

void Evol::bookResult()
{
    _user.monsters.changeMonsterID(_user.land.fusionBase, _recipe.to);
}

void Evol::animationDelete()
{
    _user.land.fusionBase = 0;
    openScreen(place::kSelectEvol);
}
