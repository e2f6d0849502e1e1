/*
 * Holds the parts of reflection that need no templates: names of enumerations, integers as text,
 * the building of records and the descriptions of strings. RecordInfo::make runs a describe
 * function once, which fills the record through addField, addCall and addBase. From then on values
 * are handled through the function pointers in TypeInfo, with only their address known.
 */
#include <algorithm>
#include <charconv>

#include "engine/reflect/Fields.h"

namespace engine {
namespace {

std::string_view trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \t\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
}

}  // namespace

// Parses the text of the enumerators as ENUM captured it: "Calm, Angry = 5, Sad" gives 0, 5 and 6.
// The names are views into that text, which must therefore outlive this object; enumText returns a
// literal, which does.
EnumInfo::EnumInfo(std::string_view declaration) {
    int64_t next = 0;
    while (!declaration.empty()) {
        size_t comma = std::min(declaration.find(','), declaration.size());
        std::string_view entry = trim(declaration.substr(0, comma));
        declaration.remove_prefix(std::min(comma + 1, declaration.size()));
        // A trailing comma leaves an empty entry, which must not use up a value.
        if (entry.empty()) continue;
        size_t equals = entry.find('=');
        if (equals != std::string_view::npos) {
            std::string_view number = trim(entry.substr(equals + 1));
            // Writes straight into next, so the entries that follow count on from the explicit
            // value. Only plain decimal numbers pass; an expression or another enumerator's name
            // throws.
            auto [end, problem] = std::from_chars(number.data(), number.data() + number.size(), next);
            if (problem != std::errc() || end != number.data() + number.size())
                throw std::logic_error("an enumeration's value is no plain number: " + std::string(entry));
            entry = trim(entry.substr(0, equals));
        }
        entries_.push_back({entry, next++});
    }
    // name() searches by halves and needs ascending values. Being stable, the sort keeps declared
    // order among equal values, so name() answers the one declared first.
    std::stable_sort(entries_.begin(), entries_.end(),
                     [](const EnumEntry& a, const EnumEntry& b) { return a.value < b.value; });
}

std::string_view EnumInfo::name(int64_t value) const {
    auto found = std::lower_bound(entries_.begin(), entries_.end(), value,
                                  [](const EnumEntry& entry, int64_t v) { return entry.value < v; });
    return found != entries_.end() && found->value == value ? found->name : std::string_view();
}

std::optional<int64_t> EnumInfo::value(std::string_view name) const {
    for (const EnumEntry& entry : entries_)
        if (entry.name == name) return entry.value;
    return std::nullopt;
}

void appendInteger(std::string& out, const TypeInfo& type, const void* value) {
    char digits[24];
    const int64_t number = type.integer(value);
    // Only an unsigned 64-bit type has a highest value beyond the signed range. Its bits are
    // turned back before printing: a stored -1 comes out as 18446744073709551615.
    const bool isUnsigned = type.highest > uint64_t(std::numeric_limits<int64_t>::max());
    const auto end = isUnsigned ? std::to_chars(digits, digits + sizeof digits, uint64_t(number))
                                : std::to_chars(digits, digits + sizeof digits, number);
    out.append(digits, end.ptr);
}

std::string integerText(const TypeInfo& type, const void* value) {
    std::string text;
    appendInteger(text, type, value);
    return text;
}

// Tries a signed number, then a large unsigned one, then a name. Digits for an enumeration are
// checked against the range only, so a number without an entry is accepted.
bool setInteger(std::string_view text, const TypeInfo& type, void* value) {
    const char *start = text.data(), *end = start + text.size();
    int64_t number = 0;
    const auto read = std::from_chars(start, end, number);
    if (read.ec == std::errc() && read.ptr == end) {
        // The sign is tested before the cast, since a negative number would turn into a huge
        // unsigned one.
        if (number < type.lowest || (number > 0 && uint64_t(number) > type.highest)) return false;
        type.setInteger(value, number);
        return true;
    }
    // Reached by numbers above the signed maximum, and by names, which fail here and go on to the
    // lookup.
    uint64_t large = 0;
    const auto readLarge = std::from_chars(start, end, large);
    if (readLarge.ec == std::errc() && readLarge.ptr == end && large <= type.highest) {
        type.setInteger(value, int64_t(large));
        return true;
    }
    const auto named = type.enumeration ? type.enumeration()->value(text) : std::nullopt;
    if (named) type.setInteger(value, *named);
    return named.has_value();
}

const RecordInfo& RecordInfo::make(const std::type_info& type, void (*describe)(RecordInfo&)) {
    auto made = std::make_unique<RecordInfo>();
    made->type = &type;
    describe(*made);
    // Deliberately never freed: recordInfo and the records' users keep references to it.
    return *made.release();
}

FieldInfo& RecordInfo::addField(std::string_view name, std::string_view saved, const TypeInfo& type,
                                std::ptrdiff_t offset, std::string_view cloud, CloudForm form) {
    fields.push_back({.name = name, .saved = saved, .cloud = cloud, .form = form, .type = &type, .offset = offset});
    // Valid only until the next field is added, since the vector may move; Fields::optional uses
    // it at once.
    return fields.back();
}

void RecordInfo::addCall(const CallInfo& call) { calls.push_back(call); }

// Copies the base's entries and moves them to where the base lies in the derived record: a field
// at 8 in a base at 16 ends up at 24. Calls keep the shift apart, because invoke expects a pointer
// to the base itself.
void RecordInfo::addBase(const RecordInfo& base, std::ptrdiff_t shift) {
    for (const FieldInfo& field : base.fields) fields.emplace_back(field).offset += shift;
    for (const CallInfo& call : base.calls) calls.emplace_back(call).shift += shift;
}

// The first field of a name wins, so one copied from a base earlier hides a later one, the reverse
// of findCall.
const FieldInfo* RecordInfo::find(std::string_view name) const {
    auto found = std::find_if(fields.begin(), fields.end(), [&](const FieldInfo& f) { return f.name == name; });
    return found == fields.end() ? nullptr : &*found;
}

const CallInfo* RecordInfo::findCall(std::string_view name) const {
    // The last one of a name is the most derived class's own.
    auto found = std::find_if(calls.rbegin(), calls.rend(), [&](const CallInfo& c) { return c.name == name; });
    return found == calls.rend() ? nullptr : &*found;
}

const TypeInfo& TypeOf<std::string>::info() {
    static const TypeInfo made = [] {
        TypeInfo info{.kind = Kind::Text, .type = &typeid(std::string)};
        info.isZero = [](const void* value) { return static_cast<const std::string*>(value)->empty(); };
        info.text = [](const void* value) { return *static_cast<const std::string*>(value); };
        info.setText = [](void* value, std::string_view text) {
            static_cast<std::string*>(value)->assign(text);
            return true;
        };
        return info;
    }();
    return made;
}

const TypeInfo& TypeOf<std::optional<std::string>>::info() {
    using Optional = std::optional<std::string>;
    static const TypeInfo made = [] {
        TypeInfo info{.kind = Kind::Text, .type = &typeid(Optional)};
        // Only a missing text counts as zero. An empty one is present, though text() gives "" for
        // both.
        info.isZero = info.absent = [](const void* value) { return !*static_cast<const Optional*>(value); };
        info.clear = [](void* value) { static_cast<Optional*>(value)->reset(); };
        info.text = [](const void* value) { return static_cast<const Optional*>(value)->value_or(""); };
        info.setText = [](void* value, std::string_view text) {
            static_cast<Optional*>(value)->emplace(text);
            return true;
        };
        return info;
    }();
    return made;
}

// Asks each field's type for its own zero, so a field that a constructor sets to 1 isn't zero. A
// record without fields is.
bool recordIsZero(const RecordInfo& info, const void* record) {
    return std::all_of(info.fields.begin(), info.fields.end(),
                       [&](const FieldInfo& field) { return field.type->isZero(field.in(record)); });
}

}  // namespace engine
