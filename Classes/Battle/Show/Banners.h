#pragma once

#include "Classes/Battle/Rules/Events.h"
#include "GameLibs/Stage/ViewAnime.h"

// The large words of a battle, over its view. All but the game over and the area's banner leave by
// themselves.

void startBossAppear(ViewAnime& stage);

void startRareCharaAppear(ViewAnime& stage);
void removeRareCharaAppear(ViewAnime& stage);

void stageClearAnimation(ViewAnime& stage);
void startGameOver(ViewAnime& stage);
void removeGameOver(ViewAnime& stage);

// The banner of a completed area, in the middle of the window: add it to the screen, and remove it.
engine::Ref<engine::Node> createAreaClear();

// The outcome of dodging a boss's special, and of the rush.
void createActionButtonResult(ViewAnime& stage, battle::event::ActionResult result);

// A floating number. `far`: a member's own strike, beside the numbers of the exchange.
void viewDamageNum(ViewAnime& stage, int value, bool enemySide, bool far, bool healing);
