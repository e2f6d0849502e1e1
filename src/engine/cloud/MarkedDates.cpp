/*
 * Turns dates anywhere within a value into objects with the single member @time, which JSON can
 * hold, and turns such objects back after parsing.
 */
#include "engine/cloud/MarkedDates.h"

namespace engine::cloud {

using json::Value;

constexpr const char* TimeMark = "@time";

Value withMarkedDates(const Value& value) {
    if (const auto* time = value.as<DateTime>()) return Value::Object{{TimeMark, toText(*time)}};
    if (const auto* items = value.as<Value::Array>()) {
        Value::Array copy;
        for (const Value& item : *items) copy.push_back(withMarkedDates(item));
        return copy;
    }
    if (const auto* members = value.as<Value::Object>()) {
        Value::Object copy;
        for (const auto& [name, member] : *members) copy.emplace_back(name, withMarkedDates(member));
        return copy;
    }
    return value;
}

void restoreDates(Value& value) {
    if (auto* items = value.as<Value::Array>()) {
        for (Value& item : *items) restoreDates(item);
    } else if (auto* members = value.as<Value::Object>()) {
        DateTime time;
        // An object with more members, or with a text there that is no date, stays an object, and
        // its members are searched instead.
        if (members->size() == 1 && members->front().first == TimeMark &&
            fromText(members->front().second.text(), time)) {
            // `members` points into `value` and is gone after this, hence the return.
            value = time;
            return;
        }
        for (auto& [name, member] : *members) restoreDates(member);
    }
}

}  // namespace engine::cloud
