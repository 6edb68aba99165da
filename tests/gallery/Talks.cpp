#include "Gallery.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/View/Dialog.h"
#include "GameLibs/View/Footer.h"
#include "GameLibs/View/Header.h"
#include "GameLibs/View/ViewAnime.h"
#include "engine/Display.h"
#include "tests/gallery/World.h"

using namespace engine;

namespace {

void talk(Layer& scene, const Dialog::Lines& lines, Dialog::Kind kind)
{
    loadWorld();
    UserData::getInstance().me.name = "アーディ";
    UserData::getInstance().tutorial.number = 4;
    const float height = display().windowSize().height;
    if (!kind.battle) {
        scene.add(Ref<Header>(&Header::getInstance()));
        scene.add(make<Footer>());
    }
    scene.add(make<ColorLayer>(Color{100, 130, 95}, 255, Size{320, kind.battle ? 227.0f : 138.0f}))
        ->setPosition(0, kind.battle ? height - 227 : height - 188);
    scene.add(make<ViewAnime>())->setPosition(160, height - (kind.battle ? 113.5f : 119));
    scene.add(Dialog::create(lines, {}, kind));
}

const Dialog::Lines kLines{{3, 0, "<##USER_NAME##>さま、\n魔物たちの部屋でございます。", 1},
                           {100012, 1, "われこそは、勇者ピコ！", 1},
                           {1, 2, "どこからか、声がする……", 0}};

// Lines from the left, from the right and from nowhere.
const Entry kTalk("talk", [](Layer& scene) { talk(scene, kLines, {}); });
const Entry kBattleTalk("talk-battle", [](Layer& scene) {
    talk(scene, kLines, {.battle = true, .replay = true});
});

}  // namespace
