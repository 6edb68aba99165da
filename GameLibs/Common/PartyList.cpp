#include "GameLibs/Common/PartyList.h"

#include "GameLibs/Common/Overlay.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// A party's row, from its lower left corner.
constexpr float kPartyRowHeight = 120;
constexpr Vec kNumberPlace{22, 100};
constexpr float kHeadingY = 94;
constexpr float kIconY = 58;
constexpr float kHeroX = 42;
constexpr float kSlotX[] = {106, 170, 222, 274};
constexpr float kTotalsY = 18;
constexpr float kAttackX = 90;  // where the caption ends and the number begins
constexpr float kDefenceX = 222;
constexpr TextStyle kMemberStyle{11, {240, 120, 255}};

Ref<Node> initTableCell(std::size_t party, const PartyListButton& list)
{
    const UserData& user = UserData::getInstance();
    const Ref<Sprite> row = createPicture("partyStatusList.png");
    const bool isSelected = static_cast<int>(party) == user.parties.data().selected;
    addLabel(*row, std::to_string(party + 1), isSelected ? yellowText(17) : whiteText(17),
             kNumberPlace);
    addLabel(*row, generalText("Ace"), yellowText(11), {kSlotX[0], kHeadingY});
    addLabel(*row, generalText("Member"), kMemberStyle, {kSlotX[2], kHeadingY});
    if (const Ref<Sprite> hero = createAvatarIcon(user.me.avatarId))
        createLevelIcon(*addAt(*row, hero, {kHeroX, kIconY}), user.me.level);

    const _PartyData::Row& slots = user.parties.data().main[party];
    for (std::size_t i = 0; i < slots.size(); ++i) {
        addAt(*row, createPartyIcon(slots[i], list.marksTopLevel), {kSlotX[i], kIconY});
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
    static constexpr float kTouchedScale = 0.97f;  // a row is as wide as the window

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
        playSound(sound::kPress);
        screen.add(make<PartyList>(stage, button), Overlay::kZ)->fill();
    };
    return addOverlayButton(screen, "listButton.png", "listButtonPop.png",
                            {&screen, pushListButton});
}

void addPartyTotal(Node& panel, const char* captionKey, int total, Vec place)
{
    addLabel(panel, generalText(captionKey) + "：", whiteText(11), place, pivot::kRight);
    addLabel(panel, CPPMyStd::createNumberWithComma(total), yellowText(11), place, pivot::kLeft);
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
