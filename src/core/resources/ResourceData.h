#pragma once
#include <string>
#include <vector>

#include "core/resources/ResourceId.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// A reward, price or grant: which resource and how much. Granting and spending use the 64-bit amount; what is shown
/// and merged uses the big one where there is one.
struct ResourceData {
    Runtime::ResourceType resourceType = Runtime::ResourceType::None;
    uint16_t resourceId = 0;
    int64_t resourceNumber = 0;
    std::string description;
    engine::BigInt resourceNumberBigInt;

    ResourceData() = default;
    ResourceData(Runtime::ResourceType type, uint16_t id, int64_t number, std::string text = {});
    ResourceData(MoneyType money, int64_t number, std::string text = {});
    ResourceData(Runtime::ResourceId id, int64_t number, std::string text = {});
    ResourceData(Runtime::ResourceId id, const engine::BigInt& value, std::string text = {});

    Runtime::ResourceId ResourceId() const { return Runtime::ResourceId(resourceType, resourceId); }
    engine::BigInt ResourceNumberBigInt() const;
    ResourceData operator*(float factor) const;

    static void describe(engine::Fields<ResourceData>& f) {
        f.saved<&ResourceData::resourceType>("resourceType", "0");
        f.saved<&ResourceData::resourceId>("resourceId", "1");
        f.saved<&ResourceData::resourceNumber>("resourceNumber", "2");
    }
};

using ResourceRows = std::vector<ResourceData>;

struct ResourceDataExtenstions {
    /// One row for each resource, in the order of first appearance.
    static ResourceRows MergeRewards(const std::vector<ResourceRows>& rewards);
    /// The same, but all manager cards become one row, and so do all renovation cards.
    static ResourceRows MergeRewardsIgnoreTypes(const std::vector<ResourceRows>& rewards);
    static ResourceRows Multiply(const ResourceRows& rows, float factor);
};

}  // namespace Runtime
