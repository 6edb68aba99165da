#pragma once

#include <vector>

#include "Classes/Land/LandParts.h"
#include "GameLibs/SubScene.h"

// The menu of the monster screens, as buttons in two columns.
class MonsterMenu : public SubScene
{
public:
    void init() override;

    struct Entry;

private:
    engine::Ref<engine::Node> createButton(const Entry& entry) const;
    void choose(const Entry& entry);
    void pushReturnButton();

    std::vector<const Entry*> _entries;
};
