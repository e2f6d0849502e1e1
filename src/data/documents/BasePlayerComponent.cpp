/*
 * Stamps each new document with the time of the game's clock, so TimeManager must be available
 * before the first one is made.
 */
#include "data/documents/BasePlayerComponent.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"

namespace Runtime {

BasePlayerComponent::BasePlayerComponent() : SnapshotTime(Get<TimeManager>().Now()) {}

void BasePlayerComponent::describe(engine::Fields<BasePlayerComponent>& f) {
    f.saved<&BasePlayerComponent::PlayerId>("PlayerId", "90", "_id");
    f.saved<&BasePlayerComponent::SnapshotTime>("SnapshotTime", "91", "_snapshot_time");
}

}  // namespace Runtime
