#pragma once

#include "engine/Node.h"

class ExLabelNumber;

// The player's points in a ranking event, beside the event's item in the stage's lower left corner.
// The screen that adds the plate hands it to SubScene::untilLeft().
class EventPointPlate : public engine::Node
{
public:
    enum Look {
        Count,    // "×" and the total, on the item
        Balloon,  // the points held and the total
        Share     // the total, as the player's share of all players' points
    };

    static EventPointPlate* addTo(engine::Node& stage, unsigned rankingId, Look look = Balloon);
    EventPointPlate(unsigned rankingId, Look look);

    // Shows the points that the player's record has now.
    void setEventPoint();

private:
    const unsigned _rankingId;
    ExLabelNumber* _held = nullptr;  // only on the balloon
    ExLabelNumber* _total = nullptr;
};
