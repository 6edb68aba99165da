#include "Classes/Make/RecipeScreen.h"

#include <algorithm>

#include "Classes/Make/ForgeAnimation.h"
#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "engine/Log.h"

using namespace engine;

bool RecipeScreen::hasChoices() const
{
    return _recipe.id != 0 && chosenSlot().recipeId == 0;
}

std::time_t RecipeScreen::duration() const
{
    return makingTime(_recipe, _user.extensionValue(ExtensionKind::MakeTime));
}

void RecipeScreen::startMaking(const Making& making)
{
    playSound(sound::kPress);
    setBusy(true);
    _game.getServerTime();
    _user.selectStampAndMail();
    _user.goldColumns.select();
    connecting(this)
        .until([this] { return checkTimeRequestData() && _user.goldColumns.checkSelect(); })
        .then([this, weaponIds = making.weaponIds] { payAndFillSlot(weaponIds); })
        .until([this] {
            return _user.dataUpdate.check() && _requests.checkMaterialConsume() &&
                   _user.make.checkMakeSlot();
        })
        .then([this, skippable = making.skippable] {
            log("notificationID: %s", notificationKey().c_str());
            if (_user.settings.makeNotices) notifyAt(chosenSlot().finish);
            viewMakePrevAnimation(skippable);
        });
}

void RecipeScreen::payAndFillSlot(const std::set<unsigned>& weaponIds)
{
    addGold(_user.me, -std::min(_recipe.price, _user.me.gold));
    _user.dataUpdate.send({{DataColumn::Gold, std::to_string(_user.me.gold)}});
    _requests.materialConsume(_recipe.id, weaponIds);

    std::vector<UsedWeapon> used;
    for (const unsigned weaponId : weaponIds) {
        const _UserWeaponData& weapon = _user.weapons.find(weaponId);
        used.push_back({summaryOf(_user, weapon).power, weapon.plus});
    }
    const WeaponPower bonus = inheritedBonus(used, _recipe.kind);
    const std::time_t finish = _game.getSystemTime() + duration();
    _user.make.setMakeSlot(_choice.slot,
                           {.recipeId = static_cast<int>(_recipe.id),
                            .count = _recipe.productCount,
                            .finish = finish,
                            .attackBonus = bonus.attack,
                            .defenceBonus = bonus.defence},
                           true);
    log("Time:%d", static_cast<int>(_game.getSystemTime()));
}

void RecipeScreen::viewMakePrevAnimation(bool skippable)
{
    const auto ended = [this] {
        _animation->close();
        setBusy(false);
        showLoginStampIfDue();
        openScreen(place::kSelectMakeSlot);
    };
    _animation = baseLayer().add(make<MakeAnimation>(*_stage, Call<>{this, ended}));
    _animation->setSkippable(skippable);
}
