#include "Classes/Land/EvolBranch.h"

#include "Classes/Land/MagicSquareScreen.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/LongPress.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr float kRowGap = 5;

// On a row
constexpr Vec kResultPlace{38, 75.5f};
constexpr Vec kFirstItemPlace{100, 75.5f};
constexpr float kItemDistance = 45;
constexpr float kItemScale = 0.85f;
constexpr Vec kNamePlace{10, 30};
constexpr float kNameScale = 0.7f;
constexpr float kNameWidth = 190;  // up to the button
constexpr Vec kButtonPlace{250, 26.5f};
constexpr float kButtonZoneLeft = 0.65f;  // of the window's width
constexpr float kButtonReach = 10;        // points that the zone extends upwards and downwards
constexpr float kPressedScale = 1.1f;

}  // namespace

void EvolBranch::init()
{
    _stage->addHeadline(generalText("EvolSelect"));
    const unsigned monsterId = _user.monsters.find(_user.land.fusionBase).monsterId;
    untilLeft(addMagicSquare(*_stage, monsterId));
    // Read once, so that a row keeps its recipe when a limited one runs out.
    _recipes = _master.evolutions.getEvolAfterList(monsterId, _game.getSystemTime());
    _buttons.resize(_recipes.size());
    add(RowList::create(this,
                        {.count = [this] { return _recipes.size(); },
                         .create = [this](std::size_t index) { return createRow(index); },
                         .rowHeight = createPicture("evolBranchFrame.png")->size().height + kRowGap,
                         .align = RowList::Align::Top}));
    const auto back = [this] {
        _user.land.fusionBase = 0;
        returnScene(place::kSelectEvol);
    };
    addReturnButton({this, back});
    receiveTouches(priority::kScreen - 1, false);  // before the list, which scrolls
}

Ref<Node> EvolBranch::createRow(std::size_t index)
{
    const _EvolveData& recipe = _master.evolutions.find(_recipes[index]);
    const _CharacterData& result = _master.monsters.find(recipe.to);
    const Ref<Sprite> row = createPicture("evolBranchFrame.png");
    addAt(*row, createIcon(result), kResultPlace);
    Vec place = kFirstItemPlace;
    for (const _MaterialData& material : recipe.materials) {
        Sprite* const icon =
            addAt(*row, createItemIcon(_master.items.find(material.itemId)), place);
        icon->setScale(kItemScale);
        if (material.itemId == 0) addPicture(*icon, picture::kIconMask, middleOf(*icon));
        place.x += kItemDistance;
    }
    ExLabel* const name = addAt(*row, createNameLabel(result), kNamePlace);
    name->setAnchor(pivot::kLeft);
    name->setScale(kNameScale);
    LayoutUtility::fitWidth(*name, kNameWidth);
    _buttons[index] =
        addPicture(*row, recipe.limited ? "evolButtonLimit.png" : "evolButton.png", kButtonPlace);
    return row;
}

// --- The rows' buttons

bool EvolBranch::touchBegan(const Touch& touch)
{
    if (_pressed || !listSpace().contains(touch.position)) return false;
    if (touch.position.x < kButtonZoneLeft * size().width) return false;
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        const Node* const button = _buttons[i].get();
        if (!button || !button->isRunning()) continue;
        const float bottom = button->parent()->toWindow({}).y;
        log("size=%f", button->size().height);
        log("location.y=%f", touch.position.y);
        log("iconBottom=%f", bottom);
        const float height = touch.position.y - bottom;
        if (height <= -kButtonReach || height >= button->size().height + kButtonReach) continue;
        _buttons[i]->setScale(kPressedScale);
        _pressed = i;
        return true;
    }
    return false;
}

void EvolBranch::touchMoved(const Touch& touch)
{
    if ((touch.position - touch.start).length() >= LongPress::kSlip) letGo();
}

void EvolBranch::touchEnded(const Touch&)
{
    if (_pressed) {
        _user.land.evolution = _recipes[*_pressed];
        openScreen(place::kEvol);
    }
    letGo();
}

void EvolBranch::letGo()
{
    if (_pressed && _buttons[*_pressed]) _buttons[*_pressed]->setScale(1);
    _pressed.reset();
}
