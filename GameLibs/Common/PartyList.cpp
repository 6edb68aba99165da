#include "GameLibs/Common/PartyList.h"

#include "GameLibs/Common/Overlay.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// A party's row, from its lower left corner.
constexpr float kPartyRowHeight = 120;
constexpr Vec kNumberPlace{22, 100};
constexpr Vec kAcePlace{106, 94};
constexpr Vec kMemberPlace{224, 94};
constexpr float kIconY = 58;
constexpr float kTotalsY = 18;
constexpr float kAttackX = 90;  // where the caption ends and the number begins
constexpr float kDefenceX = 222;
constexpr TextStyle kMemberStyle{11, {240, 120, 255}};

// The x of an icon's middle. The hero stands first, then the leader, then the overlapping members.
float heroX(float iconWidth)
{
    return iconWidth / 2 + 15;
}

float slotX(std::size_t slot, float iconWidth)
{
    if (slot == 0) return 1.5f * iconWidth + 17;
    return iconWidth / 2 + 23 + static_cast<float>(slot + 1) * (iconWidth - 2);
}

Ref<Node> initTableCell(std::size_t party, const PartyListButton& list)
{
    const UserData& user = UserData::getInstance();
    const Ref<Sprite> row = createPicture("partyStatusList.png");
    const bool isSelected = static_cast<int>(party) == user.parties.data().selected;
    addLabel(*row, std::to_string(party + 1), isSelected ? yellowText(17) : whiteText(17),
             kNumberPlace);
    addLabel(*row, generalText("Ace"), yellowText(11), kAcePlace);
    addLabel(*row, generalText("Member"), kMemberStyle, kMemberPlace);
    if (const Ref<Sprite> hero = createAvatarIcon(user.me.avatarId))
        createLevelIcon(*addAt(*row, hero, {heroX(hero->size().width), kIconY}), user.me.level);

    const _PartyData::Row& slots = user.parties.data().main[party];
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const Ref<Sprite> icon = viewIcon(slots[i], list.marksTopLevel);
        addAt(*row, icon, {slotX(i, icon->size().width), kIconY});
    }
    addPartyTotal(*row, "Atk", getTotalAtk(user, slots, list.power), {kAttackX, kTotalsY});
    addPartyTotal(*row, "Def", getTotalDef(user, slots, list.power), {kDefenceX, kTotalsY});
    return row;
}

class PartyList : public Overlay
{
public:
    PartyList(CharacterStage& stage, const PartyListButton& button)
        : Overlay(space()), _stage(stage), _button(button)
    {
    }

    void fill()
    {
        RowList* const list = addList(RowList::create(
            this, {.count = [] { return _PartyData::kParties; },
                   .create = [this](std::size_t party) { return initTableCell(party, _button); },
                   .chosen = [this](std::size_t party) { choose(static_cast<int>(party)); },
                   .rowHeight = kPartyRowHeight,
                   .space = space()}));
        list->setTouchedScale(kTouchedScale);
    }

private:
    static constexpr float kTouchedScale = 0.97f;  // shrinks: a row is as wide as the window

    static Rect space()
    {
        const auto [width, height] = display().windowSize();
        return {0, kFooterHeight, width, height - kFooterHeight - kHeaderHeight};
    }

    void choose(int party)
    {
        playSound(sound::kPress);
        selectParty(_stage, party);
        const Call<> chosen = _button.chosen;
        close();
        chosen();
    }

    CharacterStage& _stage;
    const PartyListButton _button;
};

}  // namespace

Menu* addPartyListButton(Node& screen, CharacterStage& stage, PartyListButton button)
{
    const auto pushListButton = [&screen, &stage, button = std::move(button)] {
        if (button.canOpen && !button.canOpen()) return;
        screen.add(make<PartyList>(stage, button), Overlay::kZ)->fill();
    };
    return addOverlayButton(screen, "listButton.png", "listButtonPop.png",
                            {&screen, pushListButton});
}

void addPartyTotal(Node& panel, const char* captionKey, int total, Vec place)
{
    addCaptionedFigure(panel, generalText(captionKey), CPPMyStd::createNumberWithComma(total),
                       place);
}

void selectParty(CharacterStage& stage, int party)
{
    UserParty& parties = UserData::getInstance().parties;
    const _PartyData::Row before = parties.data().row();
    parties.setSelectPartyNum(party);
    for (std::size_t place = 0; place < before.size(); ++place) {
        const unsigned member = memberIn(parties.data().row()[place]);
        if (member != memberIn(before[place]))
            changePartyMonsterAnimation(stage, static_cast<int>(place), member);
    }
}
