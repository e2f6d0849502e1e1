#pragma once
#include "data/operations/events/PlayerEventRushOperation.h"
#include "events/rush/RushWindowData.h"
#include "features/quests/RewardWindow.h"

// What the windows of the rushes share. For sources only.
namespace Runtime::RushWindow {

Ref<PlayerEventRushOperation> Rush(RushEventType type);
std::string Title(RushEventType type);
void Open(RushEventType type);
void OpenZombieHunt();                           ///< or says from which stage on it is open
std::string LeftOfLimit(int bought, int limit);  ///< "2/3", with a red 0
/// Ends a claim or a purchase, unless it was refused: it is on the device before the rewards fly.
void Present(const std::optional<ResourceRows>& granted, engine::vec3 place);
Task<> ShowPrizes(Ref<ControlContainer> container, ResourceRows rewards);  ///< in golden frames

}  // namespace Runtime::RushWindow
