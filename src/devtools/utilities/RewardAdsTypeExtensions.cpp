/*
 * Turns the reasons for an ad into names, numbers and fixed-size texts, and parses them back. The
 * lists are gathered from the reflected entries of the enum, and the views share static copies
 * built on first use. Formatting and parsing mirror each other: a value without a name is written
 * as its number, and a number is accepted where no name matches.
 */
#include "devtools/utilities/RewardAdsTypeExtensions.h"

#include <algorithm>

#include "devtools/Numbers.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

using AdTypes = RewardAdsTypeExtensions;

// Takes the member to collect as a pointer, so one loop serves values and names alike. T is built
// from it by an explicit conversion, which FixedString64 needs.
template <class T, class Field>
std::vector<T> OfEveryAdType(Field engine::EnumEntry::* field) {
    std::vector<T> all;
    for (const engine::EnumEntry& entry : engine::enumInfo<RewardAdsType>().entries()) all.push_back(T(entry.*field));
    return all;
}

}  // namespace

static_assert(sizeof(FixedString64) == 64);

// copy returns how many bytes it took, at most 61, so the last byte stays zero. A text of 70 bytes
// ends with length 61.
FixedString64::FixedString64(std::string_view text) { length = uint16_t(text.copy(bytes, sizeof bytes - 1)); }

std::span<const RewardAdsType> AdTypes::Values::AsMemory() {
    // The span points into this static vector, so it stays valid after the call.
    static const std::vector<RewardAdsType> s_values = AsNativeArray();
    return s_values;
}

std::span<const int32_t> AdTypes::UnderlyingValues::AsMemory() {
    static const std::vector<int32_t> s_values = AsNativeArray();
    return s_values;
}

std::vector<int32_t> AdTypes::UnderlyingValues::AsNativeArray() {
    return OfEveryAdType<int32_t>(&engine::EnumEntry::value);
}

std::string AdTypes::Names::Get(RewardAdsType value) {
    return IsDefined(value) ? std::string(engine::enumName(value)) : std::to_string(int32_t(value));
}

std::span<const std::string_view> AdTypes::Names::AsMemory() {
    static const auto s_names = OfEveryAdType<std::string_view>(&engine::EnumEntry::name);
    return s_names;
}

FixedString64 AdTypes::FixedNames::Get(RewardAdsType value) {
    return IsDefined(value) ? FixedString64(engine::enumName(value)) : ToFixedString(int32_t(value));
}

std::vector<FixedString64> AdTypes::FixedNames::AsNativeArray() {
    return OfEveryAdType<FixedString64>(&engine::EnumEntry::name);
}

bool AdTypes::TryFormat(RewardAdsType value, std::span<char16_t> destination, int& charsWritten,
                        std::string_view format) {
    // The format counts only for a value without a name: "X" becomes "{0:X}" and is applied to the
    // number. A named value ignores it.
    const std::string text = IsDefined(value) || format.empty()
                                 ? Names::Get(value)
                                 : engine::formatInvariant("{0:" + std::string(format) + "}", int32_t(value));
    // Set before the size is checked, so a caller that gets false also reads 0.
    charsWritten = 0;
    if (text.size() > destination.size()) return false;
    std::ranges::copy(text, destination.begin());
    charsWritten = int(text.size());
    return true;
}

bool AdTypes::IsDefinedRewardAdsType(std::string_view name) {
    return engine::parseEnum<RewardAdsType>(name).has_value();
}

bool AdTypes::TryParse(std::string_view name, RewardAdsType& value, bool ignoreCase) {
    // The parameter is unsigned because std::tolower must not be given a negative char.
    const auto fold = [ignoreCase](uint8_t c) { return ignoreCase ? std::tolower(c) : int(c); };
    for (const RewardAdsType member : Values::AsMemory()) {
        if (!std::ranges::equal(engine::enumName(member), name, {}, fold, fold)) continue;
        value = member;
        return true;
    }
    const std::optional<int32_t> number = TypedNumber<int32_t>(name);
    // Any number that fits is taken, whether or not a member has it. When nothing matches, value
    // is still overwritten, with 0.
    value = RewardAdsType(number.value_or(0));
    return number.has_value();
}

}  // namespace Runtime
