#pragma once

// The confirmation before a draw: the prices, the player's funds, and a button for each draw on
// offer. Each function fills the shared popup; the screen acts on the press.
namespace SummonMonsterCommonPopup {

// Which draws are offered. A ten-pull or eleven-pull whose period is over gives way to the single
// draw.
enum class Variant { Once, Ten, TenOrOnce, Eleven, ElevenOrOnce };

// The buttons are among Summon10, Summon11, Summon1, TicketSummon and Cancel, whether the player
// has enough stones or not.
void viewSummonByAPPopUp(Variant variant);
void viewSummonByCollaboPopUp(int slot, Variant variant);
// The buttons are among Summon10, Summon1 and Cancel; a draw that is too dear can't be pressed.
void viewSummonByGoldPopUp(Variant variant);

}  // namespace SummonMonsterCommonPopup
