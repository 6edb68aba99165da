#include "GameLibs/Widgets/Headline.h"

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// As parts of the ribbon's size.
constexpr Vec kContentPart{0.5f, 0.55f};
constexpr float kContentWidthPart = 0.8f;  // between the folds

}  // namespace

Ref<Sprite> Headline::create(const std::string& text)
{
    return create(ExLabel::create(text, yellowText(11)));
}

Ref<Sprite> Headline::create(const Ref<Node>& content)
{
    const auto ribbon = createPicture("headlineBg.png");
    setContent(*ribbon, content);
    return ribbon;
}

void Headline::setContent(Node& ribbon, const Ref<Node>& content)
{
    ribbon.removeAll();
    if (!content) return;
    ribbon.add(content)->setPosition(LayoutUtility::placeOn(ribbon, kContentPart));
    LayoutUtility::fitWidth(*content, ribbon.size().width * kContentWidthPart);
}
