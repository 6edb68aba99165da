#include "Gallery.h"
#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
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

// Lines from the left, from the right and from off the stage.
const Entry kTalk("talk", [](Layer& scene) { talk(scene, kLines, {}); });
const Entry kBattleTalk("talk-battle", [](Layer& scene) {
    talk(scene, kLines, {.battle = true, .endMark = true});
});

// The cards of the tutorial, at half their size.
const Entry kCards("lesson-cards", [](Layer& scene) {
    using enum LessonCard::Kind;
    int index = 0;
    for (const LessonCard card : {LessonCard{Stones, 5}, {Gold, 3000}, {Items}, {Title}, {End}}) {
        Sprite* const sheet = scene.add(createLessonCard(card));
        sheet->setScale(0.5f);
        sheet->setPosition(80 + 160.0f * (index % 2), 400 - 130.0f * (index / 2));
        ++index;
    }
});

}  // namespace
