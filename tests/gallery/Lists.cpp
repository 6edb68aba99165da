#include "Gallery.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Menu.h"
#include "engine/NineSlice.h"
#include "engine/Sprite.h"
#include "engine/TextBox.h"

using namespace engine;

namespace {

constexpr Color kPurple{176, 49, 190};

Label* write(Node& parent, const std::string& text, Vec place, Color color = kWhite)
{
    Label* label = parent.add(make<Label>(text, kGameFont, 16.0f));
    label->setPosition(place);
    label->setColor(color);
    return label;
}

// One button enabled, one disabled, and a switch; a label below names the last press.
const Entry kMenu("menu", [](Layer& scene) {
    Label* report = write(scene, "…", {160, 100});
    Menu* menu = scene.add(make<Menu>());
    menu->setPosition(160, 300);
    const auto button = [&](const std::string& text) {
        MenuItem* item =
            menu->add(MenuItem::create({"button.png", "buttonPush.png", "buttonMask.png"},
                                       {report, [report, text] { report->setText(text); }}));
        write(*item, text, {item->size().width / 2, item->size().height / 2});
        return item;
    };
    button("決定");
    button("封印中")->setEnabled(false);

    MenuItem* stone = menu->add(make<MenuItem>(MenuItem::Look{Sprite::create("iconSoul.png")}));
    stone->addLook({Sprite::create("iconSoul.png")});
    stone->look().normal->setColor({90, 90, 90});
    stone->setPress(
        {report, [report, stone] { report->setText(stone->index() == 0 ? "暗" : "光"); }});
    menu->layOutColumn(12);
});

// A hundred rows; the one under the finger grows.
const Entry kList("list", [](Layer& scene) {
    constexpr Rect kSpace{10, 60, 300, 360};
    scene.add(make<ColorLayer>(kBlack, 90, Size{kSpace.width, kSpace.height}))
        ->setPosition(kSpace.x, kSpace.y);
    Label* const report = write(scene, "…", {160, 450});
    const auto nameOf = [](std::size_t index) { return std::to_string(index + 1) + "番"; };
    const auto create = [nameOf](std::size_t index) {
        const Ref<Sprite> row = Sprite::create("cellBg.png");
        write(*row, nameOf(index), {150, 28}, kPurple);
        return row;
    };
    const auto choose = [=](std::size_t index) { report->setText(nameOf(index) + "を選んだ"); };
    scene.add(RowList::create(
        &scene,
        {.count = [] { return 100; }, .create = create, .chosen = choose, .space = kSpace}));
});

// A name, a password, and a text too long for its box.
const Entry kTextBox("textbox", [](Layer& scene) {
    const auto box = [&](const std::string& text, float y) {
        const auto frame = make<NineSlice>(Texture::load("cellBg.png"), Size{200, 40});
        TextBox* made = scene.add(make<TextBox>(Size{200, 40}, frame, kGameFont));
        made->setPosition(160, y);
        made->setText(text);
        return made;
    };
    box("アーディ", 400)->setMaxLength(12);
    box("secret", 320)->setMasked(true);
    box("とても長くて入りきらない名前", 240);
});

}  // namespace
