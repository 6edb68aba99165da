#include "Gallery.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"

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

}  // namespace
