#include "GameLibs/Common/EventPointPlate.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kPlace{-148, -69};  // on the stage
constexpr int kZ = 85;
constexpr TextStyle kCaptionStyle{11, kBlack, kWhite};

constexpr float kTimesY = 5;
constexpr float kCountY = 12;

constexpr float kBalloonOverlap = 18;  // its tail reaches over the item
constexpr float kCaptionX = 25;
constexpr float kNumberX = 65;
constexpr float kHeldY = 29;
constexpr float kTotalY = 15;

constexpr Vec kShareCaptionPlace{10, 22};
constexpr Vec kSharePlace{105, 22};

}  // namespace

EventPointPlate* EventPointPlate::addTo(Node& stage, unsigned rankingId, Look look)
{
    return addAt(stage, make<EventPointPlate>(rankingId, look), kPlace, kZ);
}

EventPointPlate::EventPointPlate(unsigned rankingId, Look look) : _rankingId(rankingId)
{
    float right = 0;
    if (const Ref<Sprite> item = createRankingEventItemIcon(rankingId)) {
        add(item)->setAnchor(pivot::kBottomLeft);
        right = item->size().width;
    }
    if (look == Count) {
        addLabel(*this, "×", yellowText(11), {right, kTimesY}, pivot::kBottomRight);
        _total = addNumber(*this, 0, yellowText(11), {right, kCountY}, pivot::kLeft);
    } else if (look == Share) {
        Sprite& plate = *addPicture(*this, "allUserPlate.png", {right, 0}, pivot::kBottomLeft);
        addLabel(plate, generalText("PrivateGetPoint") + ":", whiteText(11), kShareCaptionPlace,
                 pivot::kLeft);
        _total = addNumber(plate, 0, yellowText(10), kSharePlace, pivot::kLeft);
    } else {
        Sprite& balloon = *addPicture(*this, "pointBalloon.png", {right - kBalloonOverlap, 0},
                                      pivot::kBottomLeft);
        addLabel(balloon, generalText("PossessionNumber") + ":", kCaptionStyle, {kCaptionX, kHeldY},
                 pivot::kLeft);
        addLabel(balloon, generalText("Total") + " :", kCaptionStyle, {kCaptionX, kTotalY},
                 pivot::kLeft);
        _held = addNumber(balloon, 0, yellowText(11), {kNumberX, kHeldY}, pivot::kLeft);
        _total = addNumber(balloon, 0, yellowText(11), {kNumberX, kTotalY}, pivot::kLeft);
    }
    setEventPoint();
}

void EventPointPlate::setEventPoint()
{
    const EventPoints& points =
        valueAt(UserData::getInstance().adventure.eventRankingPoints, _rankingId);
    if (_held) _held->setNumber(points.held);
    _total->setNumber(points.total);
}
