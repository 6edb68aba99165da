#pragma once

#include "Classes/Market/Summon/SummonRules.h"

// The confirmation before a draw: what it costs, what the player has, and a button for each draw
// on offer. It fills the shared popup; the screen listens for the press.
namespace SummonMonsterCommonPopup {

// Which draws are offered. A ten-pull or eleven-pull whose period is over gives way to the single
// draw.
enum class Variant { Once, Ten, TenOrOnce, Eleven, ElevenOrOnce };

// For the stone summon and for collaborations. The buttons are among Summon10, Summon11, Summon1,
// TicketSummon and Cancel, whether the player has enough stones or not.
void viewSummonByAPPopUp(const LotGachaData& gacha, Variant variant);
// The buttons are among Summon10, Summon1 and Cancel; a draw that is too dear can't be pressed.
void viewSummonByGoldPopUp(Variant variant);

}  // namespace SummonMonsterCommonPopup
