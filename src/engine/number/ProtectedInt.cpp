/*
 * Stores an integer XORed with a mask drawn afresh for each constructed value, and describes the
 * type to reflection through callbacks that unmask on reading and build a new value on writing.
 */
#include "engine/number/ProtectedInt.h"

#include <limits>

namespace engine {
namespace {

/// Another one for each value; it need not be good, only different.
uint32_t nextMask() {
    static uint32_t mask = 0x5bd1e995;
    return mask = mask * 1664525 + 1013904223;
}

}  // namespace

// mask_ is declared before masked_, so it is set by the time masked_ reads it.
ProtectedInt::ProtectedInt(int32_t value) : mask_(nextMask()), masked_(uint32_t(value) ^ mask_) {}

const TypeInfo& TypeOf<ProtectedInt>::info() {
    static const TypeInfo made = [] {
        using Limits = std::numeric_limits<int32_t>;
        TypeInfo info{.kind = Kind::Integer, .type = &typeid(ProtectedInt)};
        info.isZero = [](const void* value) { return *static_cast<const ProtectedInt*>(value) == 0; };
        info.integer = [](const void* value) { return int64_t(*static_cast<const ProtectedInt*>(value)); };
        info.setInteger = [](void* value, int64_t number) {
            *static_cast<ProtectedInt*>(value) = ProtectedInt(int32_t(number));
        };
        // setInteger cuts to 32 bits, so these bounds tell which numbers survive it.
        info.lowest = Limits::min();
        info.highest = Limits::max();
        return info;
    }();
    return made;
}

}  // namespace engine
