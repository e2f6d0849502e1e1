#pragma once
#include <cstdint>

#include "engine/reflect/Fields.h"

namespace engine {

/// A number that never lies in memory as it is, so that cheating tools which search for its value don't find it.
class ProtectedInt {
public:
    ProtectedInt(int32_t value = 0);
    operator int32_t() const { return int32_t(masked_ ^ mask_); }

private:
    uint32_t mask_;
    uint32_t masked_;
};

template <>
struct TypeOf<ProtectedInt> {
    static const TypeInfo& info();
};

}  // namespace engine
