#include "Classes/PictureBook/MonsterPages.h"

#include "Classes/PictureBook/MonsterPlay.h"
#include "GameLibs/Common/MonsterShowcase.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/SortMenu.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kColumns = 5;

constexpr Vec kMemberPlace{-60, 6};
constexpr int kMemberZ = 2;

Ref<Sprite> createBookIcon(const _CharacterData& monster, bool isKnown)
{
    const Ref<Sprite> icon = isKnown ? createIcon(monster) : nullptr;
    return icon ? icon : createPicture(picture::kEmptyIcon);
}

}  // namespace

// --- The groups

void PictureBookMonsterTypeList::init()
{
    _stage->addHeadline(generalText("PictureBookMonster"));
    addViewCharacter(Characters::Monsters);

    filterApplication();
    _list =
        addList({.count = [this] { return _groups.size(); },
                 .create =
                     [this](std::size_t index) {
                         const MonsterGroup& group = _groups[index];
                         return createBookIcon(_master.monsters.find(group.id), group.isRegistered);
                     },
                 .chosen =
                     [this](std::size_t index) {
                         _book.questKey = _groups[index].id;
                         behindCurtain([this] { openScreen(place::kBookMonsterType); });
                     },
                 .isEnabled = [this](std::size_t index) { return _groups[index].isRegistered; },
                 .columns = kColumns});
    scrollTakeOver(_list, _book.groupListDepth);

    addSortBalloon(*this, {.list = ListKind::PictureBook,
                           .closed = {this, [this](bool byOrder) { closeSortMenu(byOrder); }},
                           .canOpen = [this] { return !isCurtainClosing(); }});
    addReturnButton({this, [this] { returnBehindCurtain(place::kBookMainList); }});
    MonstersQuestPopup::viewNewReleasePopup(*this);
}

void PictureBookMonsterTypeList::filterApplication()
{
    const HiddenTribes hidden = _user.land.view(ListKind::PictureBook).hidden;
    std::set<unsigned> registered;
    for (int tribe = 1; tribe <= kLastTribe; ++tribe) {
        const std::set<unsigned>& groups = _user.pictureBook.groups(tribe);
        if (!hidden[static_cast<std::size_t>(tribe)])
            registered.insert(groups.begin(), groups.end());
    }
    _groups = filterGroups(_master.monsters.records(), registered, hidden);
    applyOrder();
}

void PictureBookMonsterTypeList::applyOrder()
{
    sortGroups(_groups, static_cast<GroupOrder>(_user.land.view(ListKind::PictureBook).sort));
}

// Only the menu's return button applies the filter.
void PictureBookMonsterTypeList::closeSortMenu(bool hasChosenOrder)
{
    if (hasChosenOrder) {
        applyOrder();
    } else {
        filterApplication();
    }
    _list->reloadFromTop();
}

// --- One group

void PictureBookMonsterType::init()
{
    _members = groupMembers(_master.monsters.records(), _book.questKey);
    _stage->addHeadline(createNameHeadlineLabel(_master.monsters.find(_book.questKey)));
    addViewCharacter(Characters::Group);
    _play = add(make<MonsterPlay>(*_stage));

    add(RowList::create(this,
                        {.count = [this] { return _members.size(); },
                         .create =
                             [this](std::size_t index) {
                                 return createBookIcon(_master.monsters.find(_members[index]),
                                                       isObtained(index));
                             },
                         .chosen = [this](std::size_t index) { chooseMember(_members[index]); },
                         .isEnabled = [this](std::size_t index) { return isObtained(index); },
                         .columns = kColumns}));
    addReturnButton({this, [this] { returnBehindCurtain(place::kBookMonsterTypeList); }});
    MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(*this);
}

bool PictureBookMonsterType::isObtained(std::size_t index) const
{
    return _user.pictureBook.obtainedMonsters().contains(_members[index]);
}

void PictureBookMonsterType::chooseMember(unsigned id)
{
    const bool canChange = isUndisturbed() && _stage->curtain() == Curtain::Open;
    if (id == _shownMember || !canChange) return;
    playSound(sound::kPress);
    behindCurtain([this, id] { showMember(id); });
}

void PictureBookMonsterType::showMember(unsigned id)
{
    _shownMember = id;
    const _CharacterData& monster = _master.monsters.find(id);
    addFrameStar(monster);
    _stage->addHeadline(monster.name);
    _stage->removeCharacter(kEverybody);
    _stage->addCharacter({.id = id, .slot = 1, .at = kMemberPlace, .z = kMemberZ})->runRandAction();
    // The play begins anew: a monster that was carried or falling has left the stage.
    remove(_play);
    _play = add(make<MonsterPlay>(*_stage));
}

void PictureBookMonsterType::addFrameStar(const _CharacterData& monster)
{
    deleteFrameStar();
    _marks = untilLeft(addMonsterMarks(*_stage, monster, false));
}

void PictureBookMonsterType::deleteFrameStar()
{
    if (_marks) _marks->removeFromParent();
}
