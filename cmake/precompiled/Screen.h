// The headers that most screens include. A change to one of them recompiles all screens, so a
// header that only a few screens need doesn't belong here.
#pragma once

#include "GameLibs/Core/Sound.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Scene.h"
#include "GameLibs/ScreenTable.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/ExTableView.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "cmake/precompiled/Data.h"
#include "engine/Action.h"
#include "engine/Call.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"
