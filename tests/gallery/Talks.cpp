#include "Gallery.h"
#include "GameLibs/Common/Dialog.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/gallery/Stage.h"

using namespace engine;

namespace {

void talk(Layer& scene, const Dialog::Lines& lines, Dialog::Kind kind)
{
    addStage(scene, kind.battle);
    UserData::getInstance().me.name = "アーディ";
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
