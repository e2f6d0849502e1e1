#pragma once
#include <optional>

#include "core/config/EventTriggerData.h"
#include "core/types/Events.h"
#include "engine/base/List.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct OnboardEventTypeConfigItem;
struct PlayerSegmentData;
struct PlayerWorldData;

/// A new player's own calendar of events: seasons that begin on the day on which a stage is reached.
class PlayerOnboardEventOperation : public engine::Shared {
public:
    PlayerOnboardEventOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData);

    /// Absent when this player has none for the event.
    engine::List<EventTriggerData> GetOnboardEventData(EventId eventId) const;
    /// Builds those that are due in this world, each once.
    void CheckAndSetOnboardForEvent();
    void BuildOnboardSeasons(const OnboardEventTypeConfigItem& item);  ///< from today

    // For developers
    void ResetOnboardEventDataForTest();
    void ForceSetOnboardForEventTest(std::optional<EventId> eventType = {});  ///< none: all

private:
    void RepairEventTypesInitedWithoutSeasons();

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
