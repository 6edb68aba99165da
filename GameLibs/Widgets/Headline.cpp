#include "GameLibs/Widgets/Headline.h"

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"

using namespace engine;

namespace {

constexpr float kTextPart = 0.8f;  // of the ribbon, between its folds

}  // namespace

Ref<Sprite> Headline::create(const std::string& text)
{
    return create(ExLabel::create(text, yellowText(11)));
}

Ref<Sprite> Headline::create(const Ref<Node>& content)
{
    const auto ribbon = make<Sprite>(Texture::load("headlineBg.png"));
    setContent(*ribbon, content);
    return ribbon;
}

void Headline::setContent(Node& ribbon, const Ref<Node>& content)
{
    ribbon.removeAll();
    const auto [width, height] = ribbon.size();
    if (!content) return;
    ribbon.add(content)->setPosition(width * 0.5f, height * 0.55f);
    LayoutUtility::fitWidth(*content, width * kTextPart);
}
