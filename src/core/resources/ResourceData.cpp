/*
 * Builds resource amounts and adds up lists of them. A row has a 64-bit amount and may also have a
 * big one; ResourceNumberBigInt picks which counts, and both merging calls hand over to Merge,
 * which sums what it picks. Merged rows are built anew from an id and a sum and so carry both
 * amounts, while multiplied rows are built from a 64-bit amount alone.
 */
#include "core/resources/ResourceData.h"

#include <algorithm>
#include <limits>

namespace Runtime {
namespace {

ResourceRows Merge(const std::vector<ResourceRows>& rewards, bool joinEventCards) {
    ResourceRows merged;
    for (const ResourceRows& rows : rewards) {
        for (const ResourceData& row : rows) {
            const bool joined = joinEventCards && (row.resourceType == ResourceType::EventCharacterCard ||
                                                   row.resourceType == ResourceType::EventMachineShard);
            // A joined row takes id 0, so cards 3 and 7 of one kind meet in one row; the two
            // joined kinds stay apart because the type is part of the id.
            const ResourceId id(row.resourceType, joined ? uint16_t(0) : row.resourceId);
            const auto found =
                std::find_if(merged.begin(), merged.end(), [&](const auto& other) { return other.ResourceId() == id; });
            engine::BigInt sum = row.ResourceNumberBigInt();
            if (found == merged.end()) {
                merged.emplace_back(id, sum);
            } else {
                // The field can be read directly here, since every merged row was built from a big
                // sum. Rebuilding the row keeps its 64-bit amount in step, and descriptions are
                // not carried over.
                sum += found->resourceNumberBigInt;
                *found = ResourceData(id, sum);
            }
        }
    }
    return merged;
}

}  // namespace

ResourceData::ResourceData(Runtime::ResourceType type, uint16_t id, int64_t number, std::string text)
    : resourceType(type), resourceId(id), resourceNumber(number), description(std::move(text)) {}

ResourceData::ResourceData(MoneyType money, int64_t number, std::string text)
    : ResourceData(Runtime::ResourceId(money), number, std::move(text)) {}

ResourceData::ResourceData(Runtime::ResourceId id, int64_t number, std::string text)
    : ResourceData(id, engine::BigInt(number), std::move(text)) {}

ResourceData::ResourceData(Runtime::ResourceId id, const engine::BigInt& value, std::string text)
    : resourceType(id.ResourceType()),
      resourceId(id.Id()),
      resourceNumber(value.toInt64()),
      description(std::move(text)),
      resourceNumberBigInt(value) {}

// A big amount of zero or less counts as not given, and the 64-bit one is used instead.
engine::BigInt ResourceData::ResourceNumberBigInt() const {
    return resourceNumberBigInt > 0 ? resourceNumberBigInt : engine::BigInt(resourceNumber);
}

// Scales the 64-bit amount, so 10 times 1.5 gives 15; the description is not copied.
ResourceData ResourceData::operator*(float factor) const {
    return {resourceType, resourceId, engine::BigInt(float(resourceNumber) * factor).toInt64()};
}

ResourceRows ResourceDataExtenstions::MergeRewards(const std::vector<ResourceRows>& rewards) {
    return Merge(rewards, false);
}

ResourceRows ResourceDataExtenstions::MergeRewardsIgnoreTypes(const std::vector<ResourceRows>& rewards) {
    return Merge(rewards, true);
}

ResourceRows ResourceDataExtenstions::Multiply(const ResourceRows& rows, float factor) {
    ResourceRows result;
    for (const ResourceData& row : rows) result.push_back(row * factor);
    return result;
}

}  // namespace Runtime
