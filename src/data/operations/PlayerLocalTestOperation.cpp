/*
 * Lets a developer replace event times on this device. Selecting an event stores its schedule and
 * turns custom times on, turning them off drops the schedules, and both write the whole document
 * to the device store at once.
 */
#include "data/operations/PlayerLocalTestOperation.h"

#include "data/save/DeviceStore.h"
#include "engine/json/Json.h"

namespace Runtime {

void PlayerLocalTestData::describe(engine::Fields<PlayerLocalTestData>& f) {
    f.saved<&PlayerLocalTestData::IsUsingCustomEventTime>("IsUsingCustomEventTime", "0");
    f.saved<&PlayerLocalTestData::CustomeEventIds>("CustomeEventIds", "1");
}

PlayerLocalTestOperation::PlayerLocalTestOperation(engine::Ref<PlayerLocalTestData> data, std::string prefKey)
    : _data(std::move(data)), _prefKey(std::move(prefKey)) {
    // The map may be null in the given document, and the methods below use it unchecked.
    if (!_data->CustomeEventIds) _data->CustomeEventIds = decltype(_data->CustomeEventIds)::make();
}

void PlayerLocalTestOperation::SelectEvent(int currentId, EventId eventId, int dayDuration, engine::DateTime startTime,
                                           int dataId, int visualId) {
    _data->IsUsingCustomEventTime = true;
    // An earlier schedule for the same event is replaced. The visual id comes before the data id
    // here, the reverse of the parameters. The end is counted in whole days from the start: 3 days
    // from noon on the 1st gives noon on the 4th.
    _data->CustomeEventIds[int32_t(eventId)] = {currentId, visualId, dataId, startTime,
                                                startTime + engine::TimeSpan::fromDays(dayDuration)};
    SaveData();
}

void PlayerLocalTestOperation::TurnOffUseCustomEvent() {
    _data->IsUsingCustomEventTime = false;
    _data->CustomeEventIds.clear();
    SaveData();
}

EventTriggerData PlayerLocalTestOperation::GetEventTime(EventId eventId) const {
    const EventTriggerData* season = _data->CustomeEventIds.find(int32_t(eventId));
    return season ? *season : EventTriggerData();
}

void PlayerLocalTestOperation::SaveData() {
    DeviceStore::Write(_prefKey, engine::json::write(*_data));
    DeviceStore::Flush();
}

}  // namespace Runtime
