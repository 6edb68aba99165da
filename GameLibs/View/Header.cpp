#include "GameLibs/View/Header.h"

namespace {

engine::Ref<Header>& instance()
{
    static engine::Ref<Header> instance;
    return instance;
}

}  // namespace

Header& Header::getInstance()
{
    if (!instance()) instance() = engine::make<Header>();
    return *instance();
}

void Header::delInstance()
{
    if (!instance()) return;
    instance()->removeFromParent();
    instance() = nullptr;
}
