#include "Classes/Status/TextPanel.h"

#include <utility>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kPanelBelowMiddle = 20;
constexpr float kPanelInset = 7.5f;  // above and below the text
constexpr float kPanelLineHeight = 15;
constexpr float kPanelMargin = 8;

Ref<Node> createLine(const std::string& text, const TextLines& layout)
{
    const auto line = make<Node>();
    if (!layout.rule.empty())
        addPicture(*line, layout.rule, {0, -layout.lineHeight / 2}, pivot::kBottom);
    if (text.empty()) return line;
    const float width = layout.space.width - 2 * layout.margin;
    LayoutUtility::fitWidth(*addLabel(*line, text, layout.style, {-width / 2, 0}, pivot::kLeft),
                            width);
    return line;
}

}  // namespace

Sprite* addStatusPanel(Node& screen)
{
    return addPicture(screen, "statusBg.png", middleOf(screen) - Vec{0, kPanelBelowMiddle});
}

RowList* addTextLines(Node& panel, std::vector<std::string> lines, const TextLines& layout)
{
    const std::size_t count = lines.size();
    const auto create = [lines = std::move(lines), layout](std::size_t index) {
        return createLine(lines[index], layout);
    };
    return panel.add(RowList::create(&panel, {.count = [count] { return count; },
                                              .create = create,
                                              .rowHeight = layout.lineHeight,
                                              .space = layout.space,
                                              .align = RowList::Align::Top}));
}

void addTextPanel(Node& screen, std::vector<std::string> lines, float fontSize)
{
    Sprite* const panel = addStatusPanel(screen);
    const auto [width, height] = panel->size();
    addTextLines(
        *panel, std::move(lines),
        {.space = {kPanelMargin, kPanelInset, width - 2 * kPanelMargin, height - 2 * kPanelInset},
         .lineHeight = kPanelLineHeight,
         .style = whiteText(fontSize)});
}
