// JSON has no dates: in a database they lie as objects with one member.
#pragma once
#include "engine/json/Value.h"

namespace engine::cloud {

json::Value withMarkedDates(const json::Value& value);
void restoreDates(json::Value& value);

}  // namespace engine::cloud
