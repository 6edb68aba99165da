// The headers of every test.
#pragma once

#include <gtest/gtest.h>

#include "cmake/precompiled/Standard.h"
#include "standin/Paths.h"
