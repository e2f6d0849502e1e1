#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/reflect/Fields.h"

/// Reads and writes records by their descriptions. Texts are compact, and a record always gives the same text: saves
/// are compared by their digests.
namespace engine::json {

/// Text that is no JSON or doesn't fit the record. The message says where.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class Style {
    Saved,  ///< members that are absent or their type's zero are left out, whatever a constructor sets
    Plain   ///< every member is written; dates have no zone
};

/// Which names a text uses and how it is checked.
enum class Source {
    Saved,     ///< saved names; unknown members are skipped
    Progress,  ///< also: a field may have had another type then. What doesn't fit costs only its field, and is logged
    Current,   ///< saved names; an unknown one is damage, or of another version
    Table      ///< the members' own names; an unknown one is a typing mistake
};

/// A field of progress that is about to be read.
class ProgressField {
public:
    ProgressField(const RecordInfo& record, const FieldInfo& field, void* value)
        : record_(record), field_(field), value_(value), wasAbsent_(field.type->clear && field.type->isZero(value)) {}
    /// What was saved doesn't fit: the field is again as the constructor made it. Call inside a catch block.
    void beginAnew() const;

private:
    const RecordInfo& record_;
    const FieldInfo& field_;
    void* value_;
    bool wasAbsent_;
};

std::string write(const TypeInfo& type, const void* value, Style style = Style::Saved);
/// False for an empty text and for `null`; the value is untouched then. Members missing from the text keep what the
/// constructor set; lists, maps and records in it replace what was there.
bool read(std::string_view text, const TypeInfo& type, void* value, Source source = Source::Saved);

template <class T>
std::string write(const T& value, Style style = Style::Saved) {
    return write(typeInfo<T>(), &value, style);
}

/// A Ref for shared records, else an optional; empty for an empty text and for `null`.
template <class T>
auto read(std::string_view text, Source source = Source::Saved) {
    if constexpr (std::is_base_of_v<Shared, T>) {
        Ref<T> record = make<T>();
        return read(text, typeInfo<T>(), record.get(), source) ? record : Ref<T>();
    } else {
        std::optional<T> value(std::in_place);
        if (!read(text, typeInfo<T>(), &*value, source)) value.reset();
        return value;
    }
}

}  // namespace engine::json
