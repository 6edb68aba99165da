#pragma once

#include "Classes/Placeholder.h"

// What the player is and has to do with others. Only the mailbox is built yet.
class Status : public Placeholder
{
public:
    Status() : Placeholder("ステータス") {}

protected:
    engine::Ref<SubScene> createSubScene(int number) override;
};
