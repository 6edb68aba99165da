#pragma once

#include <array>

#include "GameLibs/SubScene.h"

class RowList;

// Sells the next level of the five extensions for stones.
class Extension : public SubScene
{
public:
    struct Offer;

    void init() override;

private:
    engine::Ref<engine::Node> createRow(std::size_t index);
    void viewCheckPopUp(std::size_t index);
    void connectExtension(std::size_t index);
    void directionSmoke(std::size_t index);
    void presentLevel(std::size_t index);
    void createShine(std::size_t index);

    RowList* _list = nullptr;
    std::array<engine::Weak<engine::Node>, kExtensions> _rows;  // of those in sight
    engine::Weak<engine::Sprite> _smoke;
    bool _isPresenting = false;
};
