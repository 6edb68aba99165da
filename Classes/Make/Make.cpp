#include "Classes/Make/Make.h"

namespace {

constexpr Background kWorkshopBackground{101};

}  // namespace

void Make::create(Place first)
{
    ViewAnime::getInstance()->resetBg(kWorkshopBackground);
    Scene::create(first);
}
