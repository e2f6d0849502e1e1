#pragma once
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Map.h"

/// Short words for the sources of this folder.
namespace Runtime::ShopRules {

inline engine::DateTime Now() { return Get<TimeManager>().Now(); }
inline engine::DateTime After(engine::DateTime time, double seconds) {
    return time + engine::TimeSpan::fromSeconds(seconds);
}
inline double SecondsUntil(engine::DateTime time) { return (time - Now()).totalSeconds(); }

template <class Config>
const Config& Table() {
    return *Get<DataConfigManager>().GetData<Config>();
}
inline const IAPConfigItem& Product(IAPProductId id) { return Table<IAPConfig>().GetData(id); }

inline bool IsReached(UnlockFeatureType feature) {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
}

/// Zero, false or "never" where there is no entry.
template <class Value, class Key>
Value ValueOf(const engine::Map<int32_t, Value>& map, Key key) {
    const Value* value = map.find(int32_t(key));
    return value ? *value : Value();
}

/// 0 where there is no entry.
template <class Key>
double SecondsUntil(const engine::Map<int32_t, engine::DateTime>& times, Key key) {
    const engine::DateTime* time = times.find(int32_t(key));
    return time ? SecondsUntil(*time) : 0;
}

/// The list or map itself, made when it is absent.
template <class Collection>
Collection& Made(Collection& collection) {
    if (!collection) collection = Collection::make();
    return collection;
}

}  // namespace Runtime::ShopRules
