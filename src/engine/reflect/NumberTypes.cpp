/*
 * Adapts the general CustomType descriptions by copying each once and changing one member: big
 * numbers stand in JSON without quotes, and a date counts as zero by its microseconds alone.
 */
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace engine {

const TypeInfo& TypeOf<BigInt>::info() {
    static const TypeInfo made = [] {
        TypeInfo info = CustomType<BigInt>::info();
        info.isJson = true;
        return info;
    }();
    return made;
}

const TypeInfo& TypeOf<DateTime>::info() {
    static const TypeInfo made = [] {
        TypeInfo info = CustomType<DateTime>::info();
        // The zero date is "never", whatever it is marked as.
        info.isZero = [](const void* value) { return static_cast<const DateTime*>(value)->microseconds() == 0; };
        return info;
    }();
    return made;
}

}  // namespace engine
