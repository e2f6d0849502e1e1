/*
 * Reads JSON straight into the memory that a TypeInfo describes, with no tree in between.
 * Reader::value() chooses by kind; records, lists and maps come back to it through replace() for
 * whatever they contain, so nesting in the text becomes recursion. One cursor runs forward through
 * the text and is set back only by replaceIfItFits(). What doesn't fit leaves as an exception, and
 * for progress that function catches it at the innermost field.
 */
#include <charconv>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/json/Json.h"
#include "engine/json/Text.h"

namespace engine::json {
namespace {

class Reader {
public:
    Reader(std::string_view text, Source source) : cursor_(text), source_(source) {}

    Cursor& cursor() { return cursor_; }

    void value(const TypeInfo& type, void* value) {
        switch (type.kind) {
            case Kind::Flag:
                type.setInteger(value, cursor_.flag());
                return;
            case Kind::Integer:
                integer(type, value, digits());
                return;
            case Kind::Enum:
                // An enum may stand there in quotes or as a bare number; setInteger() gets either
                // as text.
                integer(type, value, cursor_.peek() == '"' ? cursor_.text() : cursor_.number());
                return;
            case Kind::Float:
                type.setNumber(value, number<float>());
                return;
            case Kind::Double:
                type.setNumber(value, number<double>());
                return;
            case Kind::Text:
            case Kind::Custom:
                text(type, value);
                return;
            case Kind::Record:
                record(type.record(), value);
                return;
            case Kind::Reference:
                record(type.record(), type.create(value));
                return;
            case Kind::List:
                list(type, value);
                return;
            case Kind::Map:
                map(type, value);
                return;
            case Kind::SceneThing:
            case Kind::Event:
                // No JsonError, so reading progress doesn't swallow it as a field that fails to
                // fit.
                throw std::logic_error("a scene thing can't be read");
        }
    }

private:
    /// Replaces what is there. `null` makes a reference absent; plain values keep what the constructor set.
    void replace(const TypeInfo& type, void* value) {
        if (cursor_.takeNull()) {
            // Types without `clear` keep their value on `null`.
            if (type.clear) type.clear(value);
            return;
        }
        // Without this, members missing from the text would keep what the old record had. Lists
        // and maps reset themselves, and other values are overwritten. The outermost record comes
        // through value() instead and is not reset.
        if (type.kind == Kind::Record) type.reset(value);
        this->value(type, value);
    }

    [[noreturn]] void failMisfit(std::string_view text) const {
        cursor_.fail("\"" + std::string(text.substr(0, 40)) + "\" doesn't fit here");
    }

    void integer(const TypeInfo& type, void* value, std::string_view text) {
        if (!setInteger(text, type, value)) failMisfit(text);
    }

    /// What is a number now may have been a flag when progress was saved.
    bool isFlag() {
        // For all other sources the zero character matches neither letter, so a flag in a number's
        // place goes to the cursor as a number.
        const char first = source_ == Source::Progress ? cursor_.peek() : '\0';
        return first == 't' || first == 'f';
    }
    // Saved as `true`, a field that is an integer now becomes 1, and a float 1.0.
    std::string_view digits() { return !isFlag() ? cursor_.number() : cursor_.flag() ? "1" : "0"; }

    template <class Number>
    Number number() {
        const std::string_view digits = this->digits();
        Number number = 0;
        // Catches numbers too large for the type, such as 1e39 for a float.
        if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec != std::errc())
            cursor_.fail(std::string(digits) + " is out of range");
        return number;
    }

    void text(const TypeInfo& type, void* value) {
        // A type marked isJson gets its piece of the text as it stands, except that an old flag
        // comes as 1 or 0. Others expect a string in quotes.
        const std::string_view text = !type.isJson ? cursor_.text() : isFlag() ? digits() : cursor_.raw();
        if (!type.setText(value, text)) failMisfit(text);
    }

    void record(const RecordInfo& info, void* record) {
        size_t next = 0;  // texts have the members in order, so the next one is nearly always the right one
        cursor_.object([&](std::string_view name) {
            const FieldInfo* field = find(info, name, next);
            if (!field && (source_ == Source::Table || source_ == Source::Current))
                cursor_.fail("unknown member \"" + std::string(name) + "\" in " + shortTypeName(*info.type));
            if (!field) {
                // The value has to be passed over, or the cursor would stand on it when the next
                // member is due.
                cursor_.skip();
                return;
            }
            if (source_ == Source::Progress)
                replaceIfItFits(info, *field, field->in(record));
            else
                replace(*field->type, field->in(record));
        });
    }

    // Records inside go through here too, so a misfit costs only the innermost field. List
    // elements are no fields: one bad number in a list of numbers costs the whole list.
    void replaceIfItFits(const RecordInfo& info, const FieldInfo& field, void* value) {
        // Made before reading, because it notes whether the field was empty, which replace() may
        // change.
        const ProgressField before(info, field, value);
        const char* const start = cursor_.place();
        try {
            replace(*field.type, value);
        } catch (const JsonError&) {
            // The failure may have come from deep inside the value. Back at its start, the whole
            // of it can be skipped and reading goes on with the next member. If the skip throws,
            // the error goes on to the caller.
            cursor_.returnTo(start);
            cursor_.skip();  // fails again where the text itself is broken
            before.beginAnew();
        }
    }

    const FieldInfo* find(const RecordInfo& info, std::string_view name, size_t& next) const {
        for (size_t i = 0, count = info.fields.size(); i < count; ++i) {
            // Starts at the expected field and wraps around: with five fields and `next` at 3 it
            // tries 3, 4, 0, 1, 2.
            const size_t at = next + i < count ? next + i : next + i - count;
            const FieldInfo& field = info.fields[at];
            // An empty name never matches, so it can't reach a field whose saved name is empty.
            if ((source_ == Source::Table ? field.name : field.saved) != name || name.empty()) continue;
            next = at + 1 < count ? at + 1 : 0;
            return &field;
        }
        return nullptr;
    }

    void list(const TypeInfo& type, void* value) {
        const TypeInfo& element = type.element();
        type.reset(value);
        // Each element is appended first and then read in place.
        cursor_.array([&] { replace(element, type.append(value)); });
    }

    void map(const TypeInfo& type, void* value) {
        const TypeInfo &keyType = type.key(), &element = type.element();
        type.reset(value);
        cursor_.object([&](std::string_view name) {
            // The key is read before the element, whose value still lies ahead in the text.
            replace(element, type.insert(value, [&](void* key) { readKey(keyType, key, name); }));
        });
    }

    // JSON has only texts for names, so a number or enum as key is read from the name, as in {"7":
    // ...}, and fails if it doesn't fit.
    void readKey(const TypeInfo& type, void* key, std::string_view name) {
        if (type.kind == Kind::Text)
            type.setText(key, name);
        else
            integer(type, key, name);
    }

    Cursor cursor_;
    Source source_;
};

}  // namespace

void ProgressField::beginAnew() const {
    const TypeInfo& type = *field_.type;
    // wasAbsent_ is true only for types that have `clear`, so it needs no test here.
    if (wasAbsent_)
        type.clear(value_);
    else if (type.reset)
        type.reset(value_);
    // Logs the exception being handled, hence the rule to call this inside a catch block.
    log::exception(shortTypeName(*record_.type) + "." + std::string(field_.name) + " begins anew");
}

bool read(std::string_view text, const TypeInfo& type, void* value, Source source) {
    Reader reader(text, source);
    if (text.empty() || reader.cursor().takeNull()) return false;
    reader.value(type, value);
    // Text after the value is an error, but by then the value has already been filled.
    reader.cursor().expectEnd();
    return true;
}

}  // namespace engine::json
