/*
 * Converts times to decimal numbers and back, two digits for each part after the year. Numbers out
 * of range or naming no real time become the start of 1970.
 */
#include "core/config/RemoteConfigUtility.h"

#include "core/time/TimeManager.h"

namespace Runtime {

using engine::DateTime;

int64_t RemoteConfigUtility::ToLongDateTimeConfig(DateTime time) {
    const int64_t day = (time.year() * 100 + time.month()) * 100 + time.day();
    return ((day * 100 + time.hour()) * 100 + time.minute()) * 100 + time.second();
}

DateTime RemoteConfigUtility::ToDateTimeFromConfig(int64_t value) {
    if (value < 1 || value > 99991231235959) return TimeConstant::JAN1St1970;
    const auto next = [&value] {
        const int part = int(value % 100);
        value /= 100;
        return part;
    };
    // Declarators are evaluated from left to right, which peeling from the end needs:
    // 20300102030405 yields 5, 4, 3, 2, 1 and leaves 2030. As function arguments, the calls would
    // have no fixed order.
    const int second = next(), minute = next(), hour = next(), day = next(), month = next();
    return DateTime::tryMake(int(value), month, day, hour, minute, second).value_or(TimeConstant::JAN1St1970);
}

}  // namespace Runtime
