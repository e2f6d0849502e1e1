#pragma once
#include "core/config/EventTriggerData.h"
#include "core/types/Events.h"
#include "engine/base/List.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerSegmentData;
struct PlayerWorldData;

/// A new player's own calendar of events.
class PlayerOnboardEventOperation : public engine::Shared {
public:
    PlayerOnboardEventOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData)
        : _data(std::move(data)), _worldData(std::move(worldData)) {}

    /// Absent when this player has none for the event.
    engine::List<EventTriggerData> GetOnboardEventData(EventId) const { return {}; }
    void CheckAndSetOnboardForEvent() {}

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
