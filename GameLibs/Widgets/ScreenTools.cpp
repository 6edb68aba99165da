#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kBadgeNumberPart = 0.75f;  // of the badge's width

}  // namespace

Vec middleOf(const Node& node)
{
    return LayoutUtility::placeOn(node, pivot::kMiddle);
}

Ref<Sprite> createPicture(const std::string& name)
{
    return make<Sprite>(Texture::load(name));
}

Sprite* addPicture(Node& parent, const std::string& name, Vec place, Vec anchor, int z)
{
    Sprite* const picture = addAt(parent, createPicture(name), place, z);
    picture->setAnchor(anchor);
    return picture;
}

ExLabel* addLabel(Node& parent, const std::string& text, const TextStyle& style, Vec place,
                  Vec anchor, int z)
{
    ExLabel* const label = addAt(parent, ExLabel::create(text, style), place, z);
    label->setAnchor(anchor);
    return label;
}

ExLabelNumber* addNumber(Node& parent, std::int64_t number, const TextStyle& style, Vec place,
                         Vec anchor)
{
    ExLabelNumber* const label = parent.add(ExLabelNumber::create(number, style));
    label->setPosition(place);
    label->setAnchor(anchor);
    return label;
}

Sprite* addBadge(Node& parent, int number, const TextStyle& style, Vec place, Vec anchor)
{
    Sprite* const badge = addPicture(parent, "statusNewApply.png", place, anchor);
    LayoutUtility::fitWidth(*addLabel(*badge, std::to_string(number), style, middleOf(*badge)),
                            kBadgeNumberPart * badge->size().width);
    return badge;
}

ExLabel* addFigureLine(Node& parent, const std::string& caption, const std::string& figure,
                       Vec place, float gap, const TextStyle& captionStyle)
{
    addLabel(parent, caption, captionStyle, place, pivot::kRight);
    return addLabel(parent, figure, yellowText(captionStyle.size), place + Vec{gap, 0},
                    pivot::kLeft);
}

ExLabel* addCaptionedFigure(Node& parent, const std::string& caption, const std::string& figure,
                            Vec place, const TextStyle& captionStyle)
{
    return addFigureLine(parent, caption + "：", figure, place, 0, captionStyle);
}

ExLabel* addCentredText(Node& parent, const std::string& text, Vec place, float fontSize)
{
    ExLabel* const label = addLabel(parent, text, whiteText(fontSize), place);
    label->setHorizontalAlignment(Align::Center);
    return label;
}

MenuItem* addButton(Menu& menu, const LayoutUtility::Button& look, Vec place, Call<> press)
{
    return menu.add(LayoutUtility::createPushScaleMenuItem(look, std::move(press), place));
}

MenuItem* addSwitch(Menu& menu, std::span<const char* const> pictures, Vec place)
{
    const auto look = [](const std::string& name) {
        return MenuItem::Look{createPicture(name + ".png"), createPicture(name + "Pop.png")};
    };
    MenuItem* const button = addAt(menu, make<MenuItem>(look(pictures.front())), place);
    for (const char* name : pictures.subspan(1)) {
        button->addLook(look(name));
    }
    return button;
}

Rect sheetCell(Size cell, int columns, int index)
{
    return {cell.width * static_cast<float>(index % columns),
            cell.height * static_cast<float>(index / columns), cell.width, cell.height};
}

Action blinkForever(float seconds)
{
    return repeatForever(sequence(hide(), wait(seconds), show(), wait(seconds)));
}

Action fadeForever(float staySeconds, float fadeSeconds, float hiddenSeconds)
{
    return repeatForever(sequence(wait(staySeconds), fadeOut(fadeSeconds), wait(hiddenSeconds),
                                  fadeIn(fadeSeconds)));
}

Action swingForever(float seconds, Vec way)
{
    return repeatForever(sequence(moveBy(seconds, way), moveBy(seconds, way * -1)));
}
