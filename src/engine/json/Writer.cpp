/*
 * Turns objects into JSON by walking their type descriptions beside untyped pointers. value()
 * picks the form by the kind of type, and records, lists and maps call it again for their parts,
 * while everything is appended to one string. write() uses a Writer for a single call and takes
 * the string out at the end. The pointer has to match the description, because the casts here
 * check nothing.
 */
#include "engine/json/Json.h"
#include "engine/json/Text.h"

namespace engine::json {
namespace {

class Writer {
public:
    explicit Writer(Style style) : style_(style) {}

    std::string text;

    void value(const TypeInfo& type, const void* value) {
        switch (type.kind) {
            case Kind::Flag:
                text += type.integer(value) ? "true" : "false";
                return;
            case Kind::Integer:
            case Kind::Enum:
                appendInteger(text, type, value);
                return;
            case Kind::Float:
                // Narrowed first so that the float overload picks the digits: 0.1f gives 0.1,
                // where as a double it would give 0.10000000149011612.
                appendNumber(text, float(type.number(value)));
                return;
            case Kind::Double:
                appendNumber(text, type.number(value));
                return;
            case Kind::Text:
                plainText(type, value);
                return;
            case Kind::Custom:
                custom(type, value);
                return;
            case Kind::Record:
                record(type.record(), value);
                return;
            case Kind::Reference:
                // The target is written in place, so two references to one record write it twice.
                if (const void* target = type.target(value))
                    record(type.record(), target);
                else
                    text += "null";
                return;
            case Kind::List:
                list(type, value);
                return;
            case Kind::Map:
                map(type, value);
                return;
            case Kind::SceneThing:
            case Kind::Event:
                throw std::logic_error("a scene thing can't be saved");
        }
    }

private:
    void plainText(const TypeInfo& type, const void* value) {
        // Text types may come without an absent function, so it is tested before the call. list()
        // and map() call theirs untested and rely on it being set.
        if (type.absent && type.absent(value))
            text += "null";
        else if (type.type == &typeid(std::string))  // no copy for the usual kind
            appendQuoted(text, *static_cast<const std::string*>(value));
        else
            appendQuoted(text, type.text(value));
    }

    void custom(const TypeInfo& type, const void* value) {
        // Such a text goes in without quotes or checks, so it has to be one complete JSON value
        // already.
        if (type.isJson)
            text += type.text(value);
        else
            appendQuoted(text, type.text(value));
    }

    void record(const RecordInfo& info, const void* record) {
        text += '{';
        // The comma hangs on this flag and not on the field's index, because skipped fields would
        // otherwise leave a comma at the front.
        bool first = true;
        for (const FieldInfo& field : info.fields) {
            // A field without a saved name stays out in every style.
            if (field.saved.empty()) continue;
            const void* member = field.in(record);
            // Zero members are left out in the Saved style alone; a record with nothing else
            // becomes {}.
            if (style_ == Style::Saved && field.type->isZero(member)) continue;
            if (!first) text += ',';
            first = false;
            appendQuoted(text, field.saved);
            text += ':';
            value(*field.type, member);
        }
        text += '}';
    }

    void list(const TypeInfo& type, const void* value) {
        if (type.absent(value)) {
            text += "null";
            return;
        }
        text += '[';
        const TypeInfo& element = type.element();
        for (size_t i = 0, size = type.size(value); i < size; ++i) {
            if (i) text += ',';
            // The parameter hides the method of the same name, hence this->.
            this->value(element, type.at(value, i));
        }
        text += ']';
    }

    void map(const TypeInfo& type, const void* value) {
        if (type.absent(value)) {
            text += "null";
            return;
        }
        text += '{';
        const TypeInfo &keyType = type.key(), &element = type.element();
        bool first = true;
        type.eachEntry(value, [&](const void* key, const void* item) {
            if (!first) text += ',';
            first = false;
            // Names in JSON must be texts. plainText() brings its own quotes, while integers and
            // enums get them here: the key 7 becomes "7".
            if (keyType.kind == Kind::Text) {
                plainText(keyType, key);
            } else {
                text += '"';
                appendInteger(text, keyType, key);
                text += '"';
            }
            text += ':';
            this->value(element, item);
        });
        text += '}';
    }

    Style style_;
};

}  // namespace

std::string write(const TypeInfo& type, const void* value, Style style) {
    Writer writer(style);
    writer.value(type, value);
    // The string is a member and no local variable, so without the move it would be copied.
    return std::move(writer.text);
}

}  // namespace engine::json
