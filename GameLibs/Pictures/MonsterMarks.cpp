#include "GameLibs/Pictures/MonsterMarks.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;

namespace {

// Level and plus value take turns.
constexpr float kStaySeconds = 1.5f;
constexpr float kFadeSeconds = 0.5f;

ExLabel* addMark(Node& icon, const std::string& text)
{
    ExLabel* const mark = icon.add(ExLabel::createSmallNumberString(text, yellowText(11)));
    mark->setAnchor(0.5f, 0);
    mark->setPosition(icon.size().width / 2, 0);
    return mark;
}

}  // namespace

std::string createLevelStr(int level)
{
    return generalText("Lv") + "." + CPPMyStd::createNumberWithComma(std::max(level, 0));
}

ExLabel* createLevelIcon(Node& icon, int level, int maxLevel)
{
    return addMark(icon, level < maxLevel ? createLevelStr(level) : "まっくす");
}

ExLabel* createPlusIcon(Node& icon, int plus, bool alsoZero)
{
    return plus > 0 || alsoZero ? addMark(icon, "+" + std::to_string(plus)) : nullptr;
}

void createLevelPlusIcon(Node& icon, int level, int maxLevel, int plus)
{
    ExLabel* const levelMark = createLevelIcon(icon, level, maxLevel);
    if (ExLabel* const plusMark = createPlusIcon(icon, plus)) {
        takeTurns(*levelMark, *plusMark, kStaySeconds, kFadeSeconds);
    }
}

Ref<Sprite> createLevelIcon(const _CharacterData& kind, const _UserMonsterData& monster)
{
    Ref<Sprite> icon = createIcon(kind, monster.styleId);
    if (icon) createLevelIcon(*icon, monster.level);
    return icon;
}
