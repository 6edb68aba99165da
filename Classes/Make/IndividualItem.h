#pragma once

#include "Classes/Make/RecipeScreen.h"

// A recipe's page: tabs for the product's figures, its materials and its properties, and the button
// that starts the making.
class IndividualItem : public RecipeScreen
{
public:
    void init() override;

private:
    struct Tab
    {
        engine::MenuItem* button;
        engine::Node* frame;
    };

    // Returns the new tab's empty frame.
    engine::Node& createTabMenu(const std::string& title);
    void switchTabImage(std::size_t selected);
    void createTabEfficient(const _ItemData& product);
    void createTabMaterial();
    void createTabProperty(const _ItemData& product);
    void createPopFooter(engine::Node& frame) const;
    void addCreateButton();
    void pushCreate();
    void pushNext();

    engine::Menu* _menu = nullptr;
    engine::MenuItem* _create = nullptr;
    std::vector<Tab> _tabs;
};
