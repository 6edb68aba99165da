#include "Gallery.h"
#include "GameLibs/Widgets/ArdyGauge.h"
#include "GameLibs/Widgets/LifeGauge.h"

using namespace engine;

namespace {

// A battle with one party, and one with two whose parties change places again and again. In the
// first the enemy is poisoned, in the second the party burns.
class Lives : public Layer
{
public:
    Lives()
    {
        addView(360);
        addView(110);
        _one = add(LifeGauge::create({{{700, 1000}, {}, {400, 1000}}}, LifeGauge::Party, false));
        _one->setPosition(160, 360);
        _one->setPoisonFlag(true, LifeGauge::Enemy);
        _two = add(
            LifeGauge::create({{{900, 1000}, {600, 1000}, {1000, 1000}}}, LifeGauge::Party, true));
        _two->setPosition(160, 110);
        _two->setFireFlag(true, LifeGauge::Enemy);
        schedule(&Lives::step);
        schedule(&Lives::change, 2);
    }

private:
    void addView(float middle)
    {
        add(make<ColorLayer>(Color{100, 130, 95}, 255, Size{320, 227}))
            ->setPosition(0, middle - 113.5f);
    }
    void step()
    {
        _one->poisonGaugeShine(10, LifeGauge::Enemy);
        _one->viewLifeGauge({{{500, 1000}, {}, {300, 1000}}});
        _two->viewLifeGauge({{{900, 1000}, {600, 1000}, {1000, 1000}}}, 12);
    }
    void change()
    {
        _fighting = _fighting == LifeGauge::Party ? LifeGauge::SecondParty : LifeGauge::Party;
        _two->switchPlayerLifeGauge(_fighting);
    }

    LifeGauge* _one;
    LifeGauge* _two;
    LifeGauge::Owner _fighting = LifeGauge::Party;
};
const Entry kLives("gauges-life", [](Layer& scene) { scene.add(make<Lives>()); });

// The hero's points grow, in both kinds of battle. Below, the experience of some monsters.
class Points : public Layer
{
public:
    Points()
    {
        for (const bool technical : {false, true}) {
            ArdyGauge* const gauge = add(ArdyGauge::create(8, 50, technical));
            gauge->setPosition(80, technical ? 330 : 390);
            gauge->setScale(1.2f);
            _gauges.push_back(gauge);
        }
        float x = 50;
        for (const int exp : {0, 20, 65, 100}) {
            add(ExpGauge::create(exp, 100))->setPosition(x, 250);
            x += 60;
        }
        schedule(&Points::grow, 0.25f);
        schedule(&Points::step);
    }

private:
    void grow() { _points = _points < 50 ? _points + 1 : 0; }
    void step()
    {
        for (ArdyGauge* const gauge : _gauges) {
            gauge->viewArdyGauge(_points, 50);
        }
    }

    std::vector<ArdyGauge*> _gauges;
    int _points = 8;
};
const Entry kPoints("gauges-points", [](Layer& scene) { scene.add(make<Points>()); });

}  // namespace
