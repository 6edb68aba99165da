#include "Gallery.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/AnimationButton.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/FlickSlide.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScrollArrow.h"

using namespace engine;

namespace {

// The four looks of texts in three sizes; a text with colours of its own; a number that counts.
const Entry kLabels("labels", [](Layer& scene) {
    const auto write = [&scene](const Ref<ExLabel>& label, float x, float y) {
        scene.add(label)->setPosition(x, y);
    };
    float y = 440;
    for (const auto look : {whiteText, yellowText, purpleText, redText}) {
        float x = 50;
        for (const float size : {11.0f, 14.0f, 18.0f}) {
            write(ExLabel::create("魔王石 ×3", look(size)), x, y);
            x += 25 + 5 * size;
        }
        y -= 40;
    }
    write(
        ExLabel::createWithStyle(
            "あと<style>#col:255,51,51<style>3日<style>#col:249,255,83:#verge-col:176,49,190<style>"
            "魔王祭\n二行目は すぐ下に",
            whiteText(18)),
        160, 240);
    const auto number = ExLabelNumber::create(0, yellowText(24));
    number->setNumber(1'234'567, 2);
    write(number, 160, 160);
});

// Enabled and disabled; the large one has a shade of its own shape.
const Entry kButtons("buttons", [](Layer& scene) {
    Menu* const menu = scene.add(make<Menu>());
    menu->setPosition(160, 240);
    for (const char* image : {"cellBg.png", "button.png"}) {
        for (const bool enabled : {true, false}) {
            menu->add(LayoutUtility::createPushScaleMenuItem({image, "召喚する"}, {}))
                ->setEnabled(enabled);
        }
    }
    menu->layOutColumn(20);
});

// Three icons in a row; below, the same in a list that is short enough.
const Entry kTable("table", [](Layer& scene) {
    const auto addIcons = [&scene](std::size_t count, Rect space) {
        scene.add(make<ColorLayer>(kBlack, 90, Size{space.width, space.height}))
            ->setPosition(space.x, space.y);
        const auto create = [](std::size_t index) {
            return Sprite::create("iconMonster" + std::to_string(index % 3 + 1) + ".png");
        };
        scene.add(RowList::create(&scene, {.count = [count] { return count; },
                                           .create = create,
                                           .chosen = [](std::size_t) {},
                                           .columns = 3,
                                           .rowHeight = 60,
                                           .space = space,
                                           .align = RowList::Align::Top}));
    };
    addIcons(24, {10, 240, 300, 220});
    addIcons(6, {10, 30, 300, 180});
});

// A text that scrolls, with arrows in place of a bar.
const Entry kArrows("arrows", [](Layer& scene) {
    constexpr Size kWindow{260, 120};
    const auto text = make<Layer>();
    text->setSize({kWindow.width, 300});
    for (int line = 1; line <= 10; ++line) {
        text->add(ExLabel::create("第" + std::to_string(line) + "の おふれ", whiteText(14)))
            ->setPosition(kWindow.width / 2, 315 - 30 * static_cast<float>(line));
    }
    ScrollView* const view = scene.add(make<ScrollView>(kWindow, text));
    view->setPosition(30, 180);
    ScrollArrow* const arrows = scene.add(ScrollArrow::create(*view));
    arrows->autoFitArrowPos();
    arrows->startArrowAction(1);
});

const Entry kSlide("slide", [](Layer& scene) {
    scene
        .add(FlickSlide::create(
            "", {"campaign/harvest.png", "campaign/summon.png", "campaign/stones.png"}, 0, true))
        ->setPosition(160, 240);
});

// An enabled and a disabled button that turn now and then, and lights.
const Entry kMoving("moving", [](Layer& scene) {
    for (const bool enabled : {true, false}) {
        AnimationButton* const button = scene.add(make<AnimationButton>(Call<>()));
        button->setPosition(enabled ? 100 : 220, 300);
        button->addAnimatonItem(0, Sprite::create("iconSoul.png"),
                                sequence(rotateBy(0.5f, 360), wait(1)));
        if (!enabled) button->setDisable();
    }
    scene.add(make<AlterationSine>())->setPosition(100, 200);
    scene.add(make<AlterationSine>())->setPosition(220, 200);
});

}  // namespace
