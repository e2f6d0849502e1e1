// What the sources of this folder share. Not for headers.
#pragma once
#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/Rows.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/TriggerAnswer.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime::FeatureRules {

/// None while the table isn't loaded.
template <class Table>
const auto& RowsOf() {
    const engine::Ref<Table> table = Get<DataConfigManager>().GetData<Table>();
    return table ? table->items : EmptyRow<decltype(Table::items)>();
}

/// Of a table that has only one. A row of zeros while it isn't loaded.
template <class Table>
const auto& RowOf() {
    const auto& rows = RowsOf<Table>();
    return rows.empty() ? EmptyRow<typename decltype(Table::items)::value_type>() : rows.front();
}

/// Makes those lists and maps that a document lacks.
template <class... Collection>
void Complete(Collection&... collections) {
    ((collections = collections ? collections : Collection::make()), ...);
}

template <class Message>
void Announce(const Message& message) {
    WorldMessenger::Publish(DataScope{}, message);
}

inline TimeManager& Clock() { return Get<TimeManager>(); }
inline PlayerResourceOperation& Purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
inline void CountLogin(int targetId) { Get<QuestManager>().UpdateQuests(QuestType::Login, targetId, 1); }

/// How many borders of an interval lie between a time and now; negative when the clock went back.
int64_t IntervalsSince(engine::DateTime time, int64_t interval, int offset = 0);
int64_t IntervalsSince(engine::DateTime time, int64_t interval, engine::DateTime startPoint);

/// Starts a feature once its stage is reached: sets the flag and the time, if it has one, saves and announces it.
TriggerAnswer Trigger(PlayerTrackingOperation& tracking, UnlockFeatureType feature, bool& isTriggered,
                      engine::DateTime* startTime = nullptr);
/// The same for one whose button shows, locked, some stages earlier.
TriggerAnswer IntroduceOrTrigger(PlayerTrackingOperation& tracking, UnlockFeatureType feature, bool& isTriggered,
                                 engine::DateTime* startTime = nullptr);

}  // namespace Runtime::FeatureRules
