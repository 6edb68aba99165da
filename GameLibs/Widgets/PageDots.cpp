#include "GameLibs/Widgets/PageDots.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr char kLitPicture[] = "statusBannerOn.png";
constexpr char kUnlitPicture[] = "statusBannerOff.png";
constexpr float kSpacing = 1.2f;  // dot widths

}  // namespace

PageDots::PageDots(std::size_t count, Align align)
{
    const auto dots = static_cast<float>(count);
    const float first = align == Align::Centred ? -kSpacing * (dots - 1) / 2 : -dots / 2;
    for (std::size_t i = 0; i < count; ++i) {
        const auto dot = createPicture(kUnlitPicture);
        addAt(*this, dot, {(first + kSpacing * static_cast<float>(i)) * dot->size().width, 0});
    }
}

void PageDots::show(std::size_t page)
{
    for (std::size_t i = 0; i < children().size(); ++i) {
        static_cast<Sprite&>(*children()[i])
            .setTexture(Texture::load(i == page ? kLitPicture : kUnlitPicture));
    }
}
