#pragma once

#include "Classes/Land/LandParts.h"
#include "GameLibs/SubScene.h"

// Lets a monster wear the look of another of its group that the player has obtained, for a free
// change or for stones. The transformation plays while the request is on its way.
class StyleChange : public SubScene
{
public:
    void init() override;
    void proc() override;

    // A touch skips the transformation.
    bool touchBegan(const engine::Touch&) override;

private:
    // Choosing a style; then the transformation, whose last part awaits the reply.
    enum class Phase { Choosing, Transforming, AwaitsReply, Over };

    const _UserMonsterData& target() const
    {
        return _user.monsters.find(_user.land.selectedUniqueId);
    }
    bool isObtained(unsigned styleId) const;
    engine::Ref<engine::Node> createCell(unsigned styleId) const;
    Character* showTarget(unsigned look);

    void viewCheckStyleChange(unsigned styleId);
    void connectStyleChange(unsigned styleId);
    // Poll once a frame: true when the server has changed the style, and the game knows.
    bool checkConnectStyleChange();

    void procProducation();
    void producationEnd();
    void addSparkles();
    void callProducationFlashLayer();
    void callProducationCircleEffect();
    void callProducationChangeChara() { showTarget(_chosen); }
    void checkProducationEnd();
    void addAbsorbLight();
    engine::Vec lightPlace() const;

    std::vector<unsigned> _styles;  // monster ids
    unsigned _look = 0;             // the target's monster id or style when the screen opened
    engine::Size _figureSize;       // of that look
    Phase _phase = Phase::Choosing;
    unsigned _chosen = 0;  // the new style
    Exchange _change{{.path = "/user_monster/style_change.php",
                      .tag = "StyleChange",
                      .reply = Content::values(1),
                      .pays = true}};

    engine::Weak<engine::Node> _effects;  // on the stage
};
