#pragma once

#include "engine/Call.h"
#include "engine/Node.h"

// Tells the player, popup after popup, the news of the monsters' quests: the rewards of a
// difficulty that was cleared in full, and then which quests are new. A screen calls one of these
// when it opens. `after` is called once the player has read everything, or at once when there is
// nothing to tell or the tutorial or the log-in stamp comes first.
namespace MonstersQuestPopup {

void viewNewReleasePopup(engine::Node& screen, engine::Call<> after = {});
void viewNewReleaseAndAllStageClearPopup(engine::Node& screen, engine::Call<> after = {});

}  // namespace MonstersQuestPopup
