#pragma once

#include "GameLibs/Core/DefineData.h"
#include "tests/GameLibs/ServerStage.h"

// The same, once the server's result codes and limits are known.
class DefinedStage : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        answer("/define/index.php", "1,,SERVER_RETURN_CODE_SUCCESS@1,USER_ITEM_NUM_MAX@99");
        DefineData::getInstance().httpConnect();
        ASSERT_TRUE(stepUntil([] { return DefineData::getInstance().checkRequestData(); }));
        asked();
    }
};
