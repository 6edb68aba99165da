#pragma once

#include "Classes/Make/MakeScreen.h"

// The player's recipes of the chosen kind and category. Those that can't be made now are greyed.
class SelectItem : public MakeScreen
{
public:
    void init() override;

private:
    engine::Ref<engine::Node> createRow(const _BlendData& recipe) const;
    void selectRecipe(std::size_t row);

    std::vector<unsigned> _recipes;
    RowList* _list = nullptr;
};
