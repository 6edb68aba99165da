#pragma once

#include <cstdint>
#include <string>

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Menu.h"

// The bar above the footer of a list in which several things are picked: a sum of gold and a count
// between the buttons Clear and OK.
//
//     _bar = add(make<PickBar>(generalText("SellNum"), clear, ok), PickBar::kZ);
//     _bar->show(_total, std::to_string(_picks.size()), !_picks.empty());
class PickBar : public engine::Node
{
public:
    static constexpr int kZ = 199;
    // The part of listSpace() above the bar.
    static engine::Rect spaceAbove();

    // The buttons are silent. The figures begin at `figuresX`, a part of the bar's width.
    PickBar(const std::string& countCaption, engine::Call<> clear, engine::Call<> ok,
            float figuresX = 0.45f);

    void show(std::int64_t gold, const std::string& count, bool isOkEnabled);

private:
    ExLabel* _gold;
    ExLabel* _count;
    engine::MenuItem* _ok;
};
