#pragma once

#include <vector>

#include "GameLibs/SubScene.h"

// All that can be done with monsters, as buttons in two columns.
class MonsterMenu : public SubScene
{
public:
    void init() override;
    void proc() override;

    struct Entry;

private:
    engine::Ref<engine::Node> createButton(const Entry& entry) const;
    void choose(const Entry& entry);
    void pushReturnButton();

    std::vector<const Entry*> _entries;
    bool _isStyleChangePending = false;  // until the curtain has closed
};
