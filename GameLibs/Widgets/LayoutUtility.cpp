#include "GameLibs/Widgets/LayoutUtility.h"

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr float kPushedScale = 1.05f;
constexpr float kPopFrom = 0.5f;
constexpr float kPopSeconds = 0.1f;
constexpr int kShadeZ = 10;
constexpr Color kShade{159, 159, 159};  // as under black at an opacity of 96

Ref<Sprite> createPicture(const LayoutUtility::Button& button)
{
    const Ref<Sprite> picture = Sprite::create(button.image);
    if (!picture || button.caption.empty()) return picture;
    const Vec middle{picture->size().width / 2, picture->size().height / 2};
    picture->add(ExLabel::create(button.caption, button.style))
        ->setPosition(middle + button.captionOffset);
    return picture;
}

// Large buttons have a picture for it, of their shape.
void shade(Sprite& picture)
{
    const Size size = picture.size();
    const Ref<Sprite> mask = Sprite::create("cellMask.png");
    if (mask && size.width >= mask->size().width && size.height >= mask->size().height) {
        picture.add(mask, kShadeZ)->setPosition(size.width / 2, size.height / 2);
    } else {
        picture.setTintsChildren(true);
        picture.setColor(kShade);
    }
}

}  // namespace

namespace LayoutUtility {

MenuItem::Look createBaseButtonList(const Button& button)
{
    const Ref<Sprite> normal = createPicture(button);
    const Ref<Sprite> pushed = createPicture(button);
    const Ref<Sprite> disabled = createPicture(button);
    if (disabled) shade(*disabled);
    if (normal && !button.overlay.empty()) {
        for (const Ref<Sprite>& picture : {normal, pushed}) {
            Sprite* const overlay = picture->add(Sprite::create(button.overlay));
            if (overlay) overlay->setPosition(button.overlayPlace);
        }
    }
    return {normal, pushed, disabled};
}

Ref<MenuItem> createPushScaleMenuItem(MenuItem::Look look, Call<> press, Vec place)
{
    if (look.pressed) look.pressed->setScale(kPushedScale);
    const auto item = make<MenuItem>(std::move(look), std::move(press));
    item->setPosition(place);
    return item;
}

Ref<MenuItem> createPushScaleMenuItem(const Button& button, Call<> press, Vec place)
{
    return createPushScaleMenuItem(createBaseButtonList(button), std::move(press), place);
}

void fitWidth(Node& node, float width)
{
    const float own = node.size().width * node.scaleX();
    if (own > width) node.setScale(node.scaleX() * width / own, node.scaleY() * width / own);
}

void popIn(Node& node)
{
    node.setScale(kPopFrom);
    node.run(scaleTo(kPopSeconds, 1));
}

Action popOut()
{
    return scaleTo(kPopSeconds, kPopFrom);
}

}  // namespace LayoutUtility
