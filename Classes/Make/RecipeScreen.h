#pragma once

#include "Classes/Make/MakeScreen.h"
#include "Classes/Make/MakeUtil.h"

class MakeAnimation;

// A screen that can start the chosen recipe in the chosen slot.
class RecipeScreen : public MakeScreen
{
protected:
    // False when the screen was opened without a recipe or a free slot.
    bool hasChoices() const;
    std::time_t duration() const;
    struct Making
    {
        std::set<unsigned> weaponIds = {};  // to be used up with the materials
        bool skippable = false;             // a touch ends the animation
    };
    // Pays, has the server use up the materials, fills the slot, plays the animation and goes on to
    // the slots.
    void startMaking(const Making& making);

    const _BlendData& _recipe = _master.blends.find(_choice.item);

private:
    void payAndFillSlot(const std::set<unsigned>& weaponIds);
    void viewMakePrevAnimation(bool skippable);

    MakeUtil _requests{_user};
    MakeAnimation* _animation = nullptr;
};
