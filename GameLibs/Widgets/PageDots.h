#pragma once

#include <cstddef>

#include "engine/Node.h"

// A row of dots, one for each page, in which the shown page's dot is lit.
class PageDots : public engine::Node
{
public:
    enum class Align {
        Centred,   // on the node's position
        OffCentre  // the first dot stands `count` / 2 dot widths left of the position
    };

    PageDots(std::size_t count, Align align);

    void show(std::size_t page);
};
