#pragma once
// What the sources of the arena's windows need, beyond what all windows do.
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "gameplay/timers/pvp/PVPArenaTimer.h"
#include "looting/ui/LootingWindow.h"
#include "pvp/ui/ArenaWindowData.h"
#include "pvp/ui/PVPPlayerCells.h"

namespace Runtime {

inline PlayerPVPArenaOperation& Arena() { return *Get<SaveLoadManager>().PlayerPVPArenaOperation; }

void OpenProfile(Ref<PVPPlayer> player, bool isForFight = false, bool fromRevenge = false);
/// A price button asks for a ticket, and offers the fight to who has one. The fight takes it when it ends.
void OfferFight(PriceButton& button, std::function<void()> onTicket);

void FollowArenaTimer(WindowLife& window, Ref<IPVPArenaUI> listener);  ///< until it closes
std::string ArenaCountdown(const char* key, double secondsLeft);

}  // namespace Runtime
