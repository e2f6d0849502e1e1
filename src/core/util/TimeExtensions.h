/*
 * Converts between DateTime and Unix time; a delta is added after the conversion, so it counts in
 * the unit of the result.
 */
#pragma once
#include "engine/time/DateTime.h"

namespace Runtime {

struct TimeExtensions {
    static int64_t TimeInSeconds(engine::DateTime time, int64_t delta = 0) { return time.unixSeconds() + delta; }
    static int64_t TimeInMilliseconds(engine::DateTime time, int64_t delta = 0) {
        return time.unixMilliseconds() + delta;
    }
    static engine::DateTime FromUnixTimeSeconds(int64_t unixTimeSeconds) {
        return engine::DateTime::fromUnixSeconds(unixTimeSeconds);
    }
};

}  // namespace Runtime
