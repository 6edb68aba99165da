#include "GameLibs/Widgets/Headline.h"

#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

Ref<Sprite> Headline::create(const std::string& text)
{
    const auto ribbon = make<Sprite>(Texture::load("headlineBg.png"));
    const auto [width, height] = ribbon->size();
    ribbon->add(ExLabel::create(text, yellowText(11)))->setPosition(width * 0.5f, height * 0.55f);
    return ribbon;
}
