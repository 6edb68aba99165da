#include "GameLibs/Pictures/Stats.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

ExLabel* addStat(Node& panel, Vec place, const std::string& caption, const std::string& value)
{
    const ExLabel* const left = addLabel(panel, caption, whiteText(11), place);
    ExLabel* const right = panel.add(ExLabel::createSmallNumberString(value, yellowText(11)));
    right->setAnchor(pivot::kLeft);
    right->setPosition(place.x + left->size().width / 2, place.y);
    return right;
}

ExLabel* addStat(Node& panel, Vec place, const std::string& caption, int value)
{
    return addStat(panel, place, caption, CPPMyStd::createNumberWithComma(value));
}

float statHeight()
{
    return ExLabel::create("1", whiteText(11))->size().height;
}
