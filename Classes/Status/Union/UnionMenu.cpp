#include "Classes/Status/Union/UnionMenu.h"

#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kMenuOffset{0, -10};  // from the window's middle
constexpr Vec kButtonPlaces[] = {{-80, 115}, {80, 115},     {-80, 50},
                                 {80, 50},   {-80, -17.5f}, {80, -17.5f}};
// As parts of a button's size.
constexpr Vec kApplicantsBadgePlace{0, 0.5f};
constexpr Vec kPresentsBadgePlace{0, 0.25f};

}  // namespace

void UnionMenu::init()
{
    const UserUnion& unions = _user.unions;
    if (unions.friendTotal() > 0) achievePanelMission(mission::kUnion);

    addHeadline(generalText("Union"));
    Menu* const menu = addAt(*this, make<Menu>(), middleOf(*this) + kMenuOffset);
    const Vec* place = kButtonPlaces;
    const auto addEntry = [&](const char* key, Place next) {
        return addButton(*menu, {picture::kHalfButton, generalText(key)}, *place++,
                         {this, [this, next] { chooseScreen(next); }});
    };
    addEntry("UnionSearch", place::kUnionSearch);
    addEntry("UnionList", place::kMyUnionList);
    addButtonBadge(*addEntry("State", place::kUnionRequestStatus), unions.appliedCount(),
                   kApplicantsBadgePlace, pivot::kLeft);
    if (offersPresents()) {
        const Place box =
            unions.friends().empty() ? place::kPresentUnionNull : place::kPresentReceive;
        addButtonBadge(*addEntry("Present", box),
                       static_cast<int>(_user.presentBox.records().size()), kPresentsBadgePlace,
                       pivot::kLeft);
    }
    addEntry("Invite", place::kInviteIndex);
    addEntry("Yell", place::kUnionYellIndex);

    createPanelAction(*this, {});
}

// The server switches presents off with a catalogue that begins with 0.
bool UnionMenu::offersPresents() const
{
    const std::vector<std::string>& catalogue = _game.settings.present.items;
    return !catalogue.empty() && Row(catalogue.front(), ":").number(0) != 0;
}
