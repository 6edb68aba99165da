/*
 * Builds the popup that shows a summon's results, either one monster in detail or many as a grid
 * of icons, still or spinning in. Each builder takes a panel from createPopup() and fills it, and
 * both grid forms share addGrid(). Monster data come from two places: the master data by
 * monsterId, and the player's own copy by uniqueId. Icons and stars that move are driven by
 * actions on the popup and its children, so no timeline is needed.
 */
#include "GameLibs/Common/Summon/SummonResultPage.h"

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using CPPMyStd::randInt;
using LayoutUtility::placeOn;
using namespace engine;

namespace {

// Distances are in points.
constexpr float kTallScreenLift = 10;
constexpr float kMargin = 16;  // between a text and the popup's edge

// One monster's page. Parts are of the popup's size.
constexpr Vec kIconPart{0.2f, 0.525f};
constexpr Vec kNamePart{0.5f, 0.8f};
constexpr Vec kDetailPart{0.6f, 0.5f};
constexpr Vec kFirstRowPart{0.3f, 0.3f};
constexpr float kNameScale = 0.7f;
constexpr float kDetailLift = 10;
constexpr float kDetailSpacing = 2;
constexpr float kRowSpacing = 4;

// A ten-pull's list.
constexpr float kIconGapSeconds = 0.1f;
constexpr float kSpinSeconds = 0.3f;
constexpr float kFlashSeconds = 0.5f;
constexpr int kStarsPerIcon = 3;
constexpr int kStarPlaces = 30;  // in rows of 9, 12 and 9
constexpr float kStarSpacing = 18;
constexpr float kStarRowSpacing = 54;
// Half the spacing of the places, in both directions: a star stays within its own cell, yet can
// fall anywhere in it.
constexpr int kStarScatterX = 9;  // at most, to either side
constexpr int kStarScatterY = 27;

Ref<Sprite> createPopup()
{
    const auto popup = createPicture(picture::kPanel);
    // The row picture is made only to measure its height, and is not kept.
    const float buttonTop = kFooterHeight + createPicture(picture::kRow)->size().height;
    const float raise = isTallScreen() ? kTallScreenLift : 0;
    popup->setPosition(cardPlace(*popup, buttonTop) + Vec{0, raise});
    return popup;
}

Ref<Sprite> createResultIcon(const LotResult& result)
{
    const UserData& user = UserData::getInstance();
    const _CharacterData& monster = user.master.monsters.find(result.monsterId);
    const _UserMonsterData& owned = user.monsters.find(result.uniqueId);
    const Ref<Sprite> icon = createIcon(monster);
    createLevelPlusIcon(*icon, owned.level, monster.maxLevel, owned.plus);
    return icon;
}

// An icon's place from the popup's middle, in icon sizes. The rows hold four, three and the rest.
Vec gridPlace(std::size_t index, std::size_t count)
{
    const auto i = static_cast<float>(index);
    // Across, indices 0 to 3 give -1.5 to 1.5, and 4 to 6 give -1 to 1. The last row is centred
    // for ten results (7 - 8 = -1, up to 1) and for eleven (7 - 8.5 = -1.5, up to 1.5), but not
    // for other counts.
    if (index < 4) return {i - 1.5f, 1};
    if (index < 7) return {i - 5, 0};
    return {i - (count > 10 ? 8.5f : 8), -1};
}

std::vector<Sprite*> addGrid(Node& popup, const std::vector<LotResult>& results)
{
    std::vector<Sprite*> icons;
    for (const LotResult& result : results) {
        Sprite* const icon = popup.add(createResultIcon(result));
        // The icon is not in the list yet, so the list's size is this icon's index.
        const Vec place = gridPlace(icons.size(), results.size());
        icon->setPosition(middleOf(popup) + placeOn(*icon, place));
        icons.push_back(icon);
    }
    return icons;
}

// The stars follow the icons through their three rows.
void addEffectStar(Node& popup, int index)
{
    // Numbers past 29 begin again at the first place: an eleventh icon's stars, 30 to 32, take
    // places 0 to 2.
    const auto s = static_cast<float>(index % kStarPlaces);
    const Vec cell = s < 9 ? Vec{s - 4, 1} : s < 21 ? Vec{s - 16.5f, 0} : Vec{s - 25, -1};
    const float x =
        cell.x * kStarSpacing + static_cast<float>(randInt(-kStarScatterX, kStarScatterX));
    const float y =
        cell.y * kStarRowSpacing + static_cast<float>(randInt(-kStarScatterY, kStarScatterY));
    popup.add(Effect::create(Effect::kSparkle, middleOf(popup) + Vec{x, y}));
}

// The icon stays at scale 0 until its delay is over. The white layer is its child, so it grows and
// turns with it, and starts to fade only after the spin: with a delay of 0.2 seconds, it fades
// from 0.5 to 1.0.
void spinIn(Sprite& icon, float delay)
{
    icon.setScale(0);
    icon.run(
        sequence(wait(delay), together(scaleTo(kSpinSeconds, 1), rotateBy(kSpinSeconds, 360))));
    icon.add(make<ColorLayer>(kWhite, 0, icon.size()))
        ->run(sequence(wait(delay + kSpinSeconds), fadeOut(kFlashSeconds)));
}

// "種族:" and its value, on either side of the place. Returns the place of the next row.
Vec addRow(Node& popup, Vec place, std::string_view titleKey, const Ref<ExLabel>& value)
{
    ExLabel* const title =
        addLabel(popup, generalText(titleKey) + ":", whiteText(11), place, pivot::kRight);
    // If no value is added, the title still stands and the row still takes up its height.
    if (popup.add(value)) {
        value->setAnchor(0, 0.5f);
        value->setPosition(place);
        // The value may reach to the margin at the popup's right edge. In a popup 300 wide with
        // the place at 90, that leaves 300 - 90 - 16 = 194 points.
        LayoutUtility::fitWidth(*value, popup.size().width - place.x - kMargin);
    }
    return place - Vec{0, title->size().height + kRowSpacing};
}

}  // namespace

Ref<Node> SummonResultPage::createSingle(const LotResult& result, bool inAdventure)
{
    const UserData& user = UserData::getInstance();
    const _CharacterData& monster = user.master.monsters.find(result.monsterId);
    const Ref<Sprite> popup = createPopup();
    popup->add(createResultIcon(result))->setPosition(placeOn(*popup, kIconPart));

    ExLabel* const name = popup->add(createNameLabel(monster));
    name->setScale(kNameScale);
    name->setPosition(placeOn(*popup, kNamePart));
    LayoutUtility::fitWidth(*name, popup->size().width - 2 * kMargin);

    const MonsterPowerQuery query{.inAdventure = inAdventure};
    createDetail(*popup, placeOn(*popup, kDetailPart) + Vec{0, kDetailLift}, monster.rarity,
                 getAtk(user, result.uniqueId, query), getDef(user, result.uniqueId, query),
                 kDetailSpacing, user.monsters.find(result.uniqueId).plus);
    const Vec next =
        addRow(*popup, placeOn(*popup, kFirstRowPart), "Type", createMonsterTypeName(monster));
    addRow(*popup, next, "Special", createSkillNameLabel(user.master.skills.find(result.skillId)));
    return popup;
}

Ref<Node> SummonResultPage::createGrid(const std::vector<LotResult>& results)
{
    const Ref<Sprite> popup = createPopup();
    addGrid(*popup, results);
    return popup;
}

// Icon n starts after n tenths of a second, and its stars come 0.3, 0.4 and 0.5 seconds later. For
// ten icons the last star falls at 1.4 seconds. Stars of neighbouring icons overlap in time, so
// starIndex is raised when a star appears, not here: places are given out in order of appearance.
Ref<Node> SummonResultPage::createList(const std::vector<LotResult>& results, int& starIndex)
{
    const Ref<Sprite> popup = createPopup();
    // The actions below belong to the popup. A plain pointer keeps them from holding a Ref to
    // their own owner, which would keep it alive.
    Node* const node = popup.get();
    float delay = 0;
    for (Sprite* const icon : addGrid(*popup, results)) {
        spinIn(*icon, delay);
        for (int i = 0; i < kStarsPerIcon; ++i) {
            popup->run(
                sequence(wait(delay + kSpinSeconds + kIconGapSeconds * static_cast<float>(i)),
                         call(node, [node, &starIndex] { addEffectStar(*node, starIndex++); })));
        }
        delay += kIconGapSeconds;
    }
    return popup;
}
