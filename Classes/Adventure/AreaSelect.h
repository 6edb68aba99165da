#pragma once

#include <vector>

#include "Classes/Adventure/SelectList.h"

// The areas of the chosen continent that the player has reached. The first choice of an area that
// begins a chapter plays the chapter's opening.
class AreaSelect : public SelectList
{
public:
    void init() override;

private:
    engine::Ref<engine::Node> createRow(unsigned areaId) const;
    void choose(unsigned areaId);

    std::vector<unsigned> _areas;
};
