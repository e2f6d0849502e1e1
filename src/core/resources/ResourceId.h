#pragma once
#include <cstdint>
#include <functional>

#include "core/types/Resources.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// Names every currency and every item: the kind in the high half, the id within the kind in the low half.
class ResourceId {
public:
    ResourceId() = default;
    explicit ResourceId(uint32_t value) : raw(value) {}
    ResourceId(Runtime::ResourceType type, uint16_t id) : raw(uint32_t(type) << 16 | id) {}
    ResourceId(Runtime::ResourceType type, MoneyType id) : ResourceId(type, uint16_t(id)) {}
    ResourceId(MoneyType money) : ResourceId(Runtime::ResourceType::Money, money) {}

    uint16_t Id() const { return uint16_t(raw); }
    Runtime::ResourceType ResourceType() const { return Runtime::ResourceType(raw >> 16); }

    friend bool operator==(ResourceId, ResourceId) = default;

    uint32_t raw = 0;

    static void describe(engine::Fields<ResourceId>& f) { f.saved<&ResourceId::raw>("raw", "0"); }
};

}  // namespace Runtime

template <>
struct std::hash<Runtime::ResourceId> {
    size_t operator()(Runtime::ResourceId id) const { return id.raw; }
};
