#pragma once

#include <array>
#include <bitset>
#include <string>

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// One of a battle's six buttons: its member, and the action and cost of a tap and of a long press.
// BattleScene takes the touches.
class MemberButton : public engine::Sprite
{
public:
    struct Face
    {
        std::string picture;
        engine::Ref<engine::Sprite> icon;
        engine::Ref<ExLabel> name;  // null: the place is empty
        std::string tapAction;
        std::string heldAction;    // empty: the button can't be held
        float heldActionSize = 0;  // of its text
    };

    enum Mark { Palsy, LongPalsy, Fatigue, Faintness, Despair, kMarks };
    enum class Glow { None, CoolTime, Cost };
    struct Look
    {
        int tapCost = 0;
        int chargeCost = 0;
        float masked = 0;   // share of the height that the cool time's mask covers
        float charged = 0;  // share of the height that the charge fills
        bool pressed = false;
        bool invitesLongPush = false;
        bool cannotAct = false;
        std::bitset<kMarks> marks{};
        Glow glow = Glow::None;
    };

    explicit MemberButton(const Face& face);

    void show(const Look& look);

private:
    void addHeldAction(const Face& face);
    ExLabelNumber* addCost(float y);
    engine::Sprite* addOverlay(const char* picture);
    void fillUp(engine::Sprite& overlay, float share) const;

    ExLabelNumber* _tapCost = nullptr;
    ExLabelNumber* _chargeCost = nullptr;
    ExLabel* _invitation;
    engine::Sprite* _fill;
    engine::Sprite* _mask;
    engine::Sprite* _coolGlow;
    engine::Sprite* _costGlow;
    engine::Sprite* _cannotAct;
    std::array<engine::Sprite*, kMarks> _marks;
};
