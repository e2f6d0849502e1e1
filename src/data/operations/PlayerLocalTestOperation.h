#pragma once
#include <string>
#include <vector>

#include "core/config/EventTriggerData.h"
#include "core/types/Events.h"
#include "engine/base/Map.h"

namespace Runtime {

/// Schedules that a developer gives to events on this device.
struct PlayerLocalTestData : engine::Shared {
    bool IsUsingCustomEventTime = false;
    engine::Map<int32_t, EventTriggerData> CustomeEventIds;  ///< by EventId

    static void describe(engine::Fields<PlayerLocalTestData>& f);
};

class PlayerLocalTestOperation : public engine::Shared {
public:
    PlayerLocalTestOperation(engine::Ref<PlayerLocalTestData> data, std::string prefKey);

    void SelectEvent(int currentId, EventId eventId, int dayDuration, engine::DateTime startTime, int dataId,
                     int visualId);
    void TurnOffUseCustomEvent();
    bool IsUsingCustomEventTime() const { return _data->IsUsingCustomEventTime; }
    EventTriggerData GetEventTime(EventId eventId) const;  ///< all zeros when the event has no schedule here
    std::vector<EventTriggerData> GetEventTriggerSeasonConfig(EventId eventId) const { return {GetEventTime(eventId)}; }
    void SaveData();

private:
    engine::Ref<PlayerLocalTestData> _data;
    std::string _prefKey;
};

}  // namespace Runtime
