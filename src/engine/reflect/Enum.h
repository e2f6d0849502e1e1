#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

/// Declares an enumeration that knows its names: ENUM(Mood, int32_t, Calm, Angry = 5). Values are plain numbers.
#define ENUM(Name, Base, ...)               \
    enum class Name : Base { __VA_ARGS__ }; \
    [[maybe_unused]] inline constexpr std::string_view enumText(Name) { return #__VA_ARGS__; }

namespace engine {

struct EnumEntry {
    std::string_view name;
    int64_t value;
};

/// The names of one enumeration, in ascending order of their values.
class EnumInfo {
public:
    explicit EnumInfo(std::string_view declaration);

    const std::vector<EnumEntry>& entries() const { return entries_; }
    std::string_view name(int64_t value) const;  ///< empty when no entry has the value
    std::optional<int64_t> value(std::string_view name) const;

private:
    std::vector<EnumEntry> entries_;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { enumText(e); };

template <NamedEnum E>
const EnumInfo& enumInfo() {
    static const EnumInfo info(enumText(E{}));
    return info;
}

/// The name as declared; the number's digits are the caller's business when there is none.
template <NamedEnum E>
std::string_view enumName(E value) {
    return enumInfo<E>().name(int64_t(value));
}

template <NamedEnum E>
std::optional<E> parseEnum(std::string_view name) {
    if (auto value = enumInfo<E>().value(name)) return E(*value);
    return std::nullopt;
}

template <NamedEnum E>
std::vector<E> enumValues() {
    std::vector<E> values;
    for (const EnumEntry& entry : enumInfo<E>().entries()) values.push_back(E(entry.value));
    return values;
}

}  // namespace engine
