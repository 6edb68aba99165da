#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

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

Rect sheetCell(Size cell, int columns, int index)
{
    return {cell.width * static_cast<float>(index % columns),
            cell.height * static_cast<float>(index / columns), cell.width, cell.height};
}

Action blinkForever(float seconds)
{
    return repeatForever(sequence(hide(), wait(seconds), show(), wait(seconds)));
}
