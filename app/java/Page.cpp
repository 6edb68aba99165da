#include <jni.h>

#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Node.h"

// Where a phone shows a web page over the game, a desktop has a sheet that says where to look.

using namespace engine;

namespace {

constexpr Color kPaper{255, 244, 224};
constexpr int kAboveAll = 1000;

Weak<Node> sheet;

}  // namespace

// In pixels of the frame, from its upper left corner.
extern "C" JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_WebView_setMargins(
    JNIEnv*, jobject, jint left, jint top, jint width, jint height)
{
    const Vec lower =
        display().fromFrame({static_cast<float>(left), static_cast<float>(top + height)});
    const Vec upper =
        display().fromFrame({static_cast<float>(left + width), static_cast<float>(top)});
    const Size size{upper.x - lower.x, upper.y - lower.y};
    ColorLayer* const paper =
        director().scene()->add(make<ColorLayer>(kPaper, 255, size), kAboveAll);
    paper->setPosition(lower);
    paper->add(ExLabel::create("このページはブラウザで開きます", purpleText(14)))
        ->setPosition(size.width / 2, size.height / 2);
    sheet = paper;
}

extern "C" JNIEXPORT void JNICALL
Java_jp_ne_tarnwick_googleplay_1velnor_WebView_setVisibility(JNIEnv*, jobject, jboolean visible)
{
    if (sheet) sheet->setVisible(visible);
}

extern "C" JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_WebView_destroy(JNIEnv*,
                                                                                         jobject)
{
    if (sheet) sheet->removeFromParent();
}
