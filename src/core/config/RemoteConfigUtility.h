#pragma once
#include "engine/time/DateTime.h"

namespace Runtime {

/// Times as numbers that people can read and type: 20260301123000 is half past twelve on the first of March.
struct RemoteConfigUtility {
    static int64_t ToLongDateTimeConfig(engine::DateTime time);
    /// The clock's origin for what isn't a time.
    static engine::DateTime ToDateTimeFromConfig(int64_t value);
};

}  // namespace Runtime
