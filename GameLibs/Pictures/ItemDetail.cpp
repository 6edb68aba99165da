#include "GameLibs/Pictures/ItemDetail.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// A height in the panel: a fraction of the panel's height, plus points.
struct Height
{
    float part = 0;
    float points = 0;
};

struct Layout
{
    const char* panel;
    Height icon;
    Height stats;
    Height tribes = {};
    Height command = {};
    Height text;
    Height source;
};

constexpr Layout kWithCommand{.panel = "itemDetail.png",
                              .icon = {0.85f, 2},
                              .stats = {0.9f, 8},
                              .tribes = {0.75f, -10},
                              .command = {0.6f, -2},
                              .text = {0.45f, 4},
                              .source = {0.25f, -8}};
constexpr Layout kWithoutCommand{.panel = "itemDetail2.png",
                                 .icon = {0.825f},
                                 .stats = {0.9f},
                                 .tribes = {0.7f, -6},
                                 .text = {0.55f, -6},
                                 .source = {0.25f, 4}};
constexpr Layout kWithoutPower{.panel = "itemDetail3.png",
                               .icon = {0.8f},
                               .stats = {0.8f},
                               .text = {0.65f, -6},
                               .source = {0.3f, 3}};

// Parts of the panel's width
constexpr float kMargin = 0.075f;  // left and right of long texts
constexpr float kIconX = 0.2f;
constexpr float kFirstTribeX = 0.25f;

constexpr float kTribesBelowHeading = 20;  // points
constexpr float kEdge = 4;                 // points between two parts of the panel

class Panel
{
public:
    explicit Panel(const Ref<Sprite>& sprite) : _sprite(*sprite) {}

    Vec at(float x, Height height) const
    {
        const Size size = _sprite.size();
        return {x * size.width, height.part * size.height + height.points};
    }
    // `end`: the height of the next heading, up to which the text has room.
    void addText(const Ref<ExLabel>& heading, const Ref<ExLabel>& text, Height height, Height end)
    {
        _sprite.add(heading)->setPosition(at(0.5f, height));
        _sprite.add(text)->setAnchor(pivot::kTopLeft);
        text->setPosition(at(kMargin, height) - Vec{0, 0.75f * heading->size().height});
        const float room = text->position().y - at(0, end).y - heading->size().height - kEdge;
        text->fitDimensions({(1 - 2 * kMargin) * _sprite.size().width, room});
    }

private:
    Sprite& _sprite;
};

Ref<ExLabel> createHeading(const char* key)
{
    return ExLabel::create(generalText(key), scarletText(11));
}

}  // namespace

Ref<Sprite> createItemDetailSprite(const _ItemData& item, int attack, int defence,
                                   const _CommandData& command)
{
    const Layout& layout = !item.hasPower()  ? kWithoutPower
                           : command.id != 0 ? kWithCommand
                                             : kWithoutCommand;
    const Ref<Sprite> sprite = createPicture(layout.panel);
    Panel panel(sprite);
    if (const auto icon = createItemIcon(item)) {
        sprite->add(icon)->setPosition(panel.at(kIconX, layout.icon));
    }
    createItemDetail(*sprite, panel.at(0.5f, layout.stats), item, attack, defence, 1);
    if (item.hasPower()) {
        sprite->add(createHeading("TribeLimit"))->setPosition(panel.at(0.5f, layout.tribes));
        createTribeLimit(*sprite, item,
                         panel.at(kFirstTribeX, layout.tribes) - Vec{0, kTribesBelowHeading},
                         purpleText(11), pivot::kMiddle);
    }
    if (layout.command.part > 0) {
        panel.addText(createCommandNameLabel(command), createCommandDetailLabel(command),
                      layout.command, layout.text);
    }
    panel.addText(createHeading("ExplanationSentence"), ExLabel::create(item.text, whiteText(11)),
                  layout.text, layout.source);
    panel.addText(createHeading("Get"), ExLabel::create(item.source, whiteText(11)), layout.source,
                  {});
    return sprite;
}
