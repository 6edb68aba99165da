#pragma once

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Reply.h"

// For requests that handle refusals themselves: any other request only gets a successful reply.

inline bool isSuccess(const Reply& reply)
{
    return reply.code() == define("SERVER_RETURN_CODE_SUCCESS");
}

// True for a successful select with at least one record.
inline bool isFound(const Reply& reply)
{
    return isSuccess(reply) && reply.number(1) != 0;
}
