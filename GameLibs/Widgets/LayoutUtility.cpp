#include "GameLibs/Widgets/LayoutUtility.h"

#include <cmath>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kCaptionMargin = 5;  // of a button, left and right
constexpr float kPushedScale = 1.05f;
constexpr float kPopFromScale = 0.5f;
constexpr float kPopSeconds = 0.1f;
constexpr int kShadeZ = 10;

// One of a button's three faces. An empty `image` stands for the picture at rest.
Ref<Sprite> createFace(const LayoutUtility::Button& button, const std::string& image)
{
    const Ref<Sprite> face = createPicture(image.empty() ? button.image : image);
    if (button.caption.empty()) return face;
    const Vec place = middleOf(*face) + button.captionOffset;
    ExLabel* const caption = addLabel(*face, button.caption, button.style, place);
    const float room = face->size().width - 2 * (kCaptionMargin + std::abs(button.captionOffset.x));
    LayoutUtility::fitWidth(*caption, room);
    return face;
}

// Darkens a disabled face: large buttons with a mask of their shape, others by a tint.
void shade(Sprite& picture)
{
    const Size size = picture.size();
    const Ref<Sprite> mask = createPicture("cellMask.png");
    if (size.width >= mask->size().width && size.height >= mask->size().height) {
        picture.add(mask, kShadeZ)->setPosition(size.width / 2, size.height / 2);
    } else {
        picture.setTintsChildren(true);
        picture.setColor(LayoutUtility::kDisabledTint);
    }
}

}  // namespace

namespace LayoutUtility {

MenuItem::Look createBaseButtonList(const Button& button)
{
    const Ref<Sprite> normal = createFace(button, button.image);
    const Ref<Sprite> pushed = createFace(button, button.pressedImage);
    const Ref<Sprite> disabled = createFace(button, button.disabledImage);
    if (button.disabledImage.empty()) shade(*disabled);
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
    const auto item =
        createPushScaleMenuItem(createBaseButtonList(button), std::move(press), place);
    if (!button.pressedImage.empty()) item->look().pressed->setScale(1);
    return item;
}

Vec placeOn(const Node& node, Vec part)
{
    return {node.size().width * part.x, node.size().height * part.y};
}

void fitWidth(Node& node, float width)
{
    const float own = node.size().width * node.scaleX();
    if (own > width) node.setScale(node.scaleX() * width / own, node.scaleY() * width / own);
}

void popIn(Node& node)
{
    node.setScale(kPopFromScale);
    node.run(scaleTo(kPopSeconds, 1));
}

Action popOut()
{
    return scaleTo(kPopSeconds, kPopFromScale);
}

}  // namespace LayoutUtility
