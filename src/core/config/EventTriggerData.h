/*
 * Carries one season of a timed event as plain values and describes them to the engine's
 * reflection. Each field is registered under its own name and a snake-case one, so renaming the
 * latter affects data already written.
 */
#pragma once
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// One season of a timed event. All zeros: there is none.
struct EventTriggerData {
    int32_t Id = 0;
    int32_t VisualId = 0;
    int32_t DataId = 0;
    engine::DateTime StartTime;
    engine::DateTime EndTime;

    static void describe(engine::Fields<EventTriggerData>& f) {
        f.saved<&EventTriggerData::Id>("Id", "id");
        f.saved<&EventTriggerData::VisualId>("VisualId", "visual_id");
        f.saved<&EventTriggerData::DataId>("DataId", "data_id");
        f.saved<&EventTriggerData::StartTime>("StartTime", "start_time");
        f.saved<&EventTriggerData::EndTime>("EndTime", "end_time");
    }
};

}  // namespace Runtime
