#pragma once

#include <map>
#include <vector>

#include "Classes/MasterData/DialogSubData.h"
#include "Classes/MasterData/MasterRows.h"

// The titles of the talks that the picture book can play again.
class DialogSubMaster : public MasterRows
{
public:
    DialogSubMaster() : MasterRows("DialogSubMaster", 12) {}

    using Titles = std::map<unsigned, _DialogSubData>;

    // The titles of one DialogMaster::Kind, by the talk's id.
    const Titles& titles(int kind) const;
    // The titles of one scene, 1 to 5, of all events, by the event's area.
    const Titles& eventTitles(int scene) const;
    // The titles of a family's quest, in the order in which they are shown.
    const std::vector<_DialogSubData>& questTitles(unsigned group) const;

private:
    void readAll(const std::vector<Row>& rows) override;

    std::map<int, Titles> _titles;
    std::map<int, Titles> _eventTitles;
    std::map<unsigned, std::vector<_DialogSubData>> _questTitles;
};
