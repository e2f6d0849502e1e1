/*
 * Tells the player in a warning toast when the hunt opens. The place comes from the hunt's
 * earliest unlock condition: the first line holds the event's name in its current look, the second
 * the stage, such as "Old Harbour (1-6)" for world 1, stage 6.
 */
#include "events/mini_events/ui/ZombieHuntLock.h"

#include "app/ui/Window.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"

namespace Runtime {

void ExplainZombieHuntLock() {
    constexpr const char* BLUE = "hint";
    const PlayerZombieHuntEventOperation& hunt = *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
    const ZombieZoneConfigItem zone = hunt.GetEarliestUnlockCondition();
    const std::string name = Words(
        LocalizeKeys::GetUnlockFeatureName(UnlockFeatureType::MiniGameEvent, hunt.VisualId(), EventId::ZombieHunt));
    const std::string stage =
        formatText("{0} ({1}-{2})", DataUtils::GetStageName(zone.unlockWorldId, zone.unlockStageId), zone.unlockWorldId,
                   zone.unlockStageId);
    ShowToast(InColor(BLUE, name) + "\n" + formatText(Words(LocalizeKeys::UNLOCK_AT_WITH_VALUE), InColor(BLUE, stage)),
              ToastType::Warning);
}

}  // namespace Runtime
