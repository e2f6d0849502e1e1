// Records to database fields and back.
#include <cmath>

#include "engine/cloud/Documents.h"
#include "engine/json/Json.h"
#include "engine/number/BigInt.h"
#include "engine/number/Round.h"

namespace engine::cloud {
namespace {

using json::Value;

// Declared ahead because lists and maps call it for their items while it calls their functions in
// turn.
Value store(const TypeInfo& type, const void* value);

// Member names are text, so a key of any other kind is written as an integer, 42 as "42"; loadMap
// reads it back with setInteger.
std::string keyText(const TypeInfo& type, const void* key) {
    return type.kind == Kind::Text ? type.text(key) : integerText(type, key);
}

Value storeCustom(const TypeInfo& type, const void* value) {
    if (*type.type == typeid(DateTime)) return static_cast<const DateTime*>(value)->toUtc();
    return type.text(value);
}

Value storeList(const TypeInfo& type, const void* value) {
    Value::Array items;
    // An absent item is stored in its place, so the stored list has as many items as the one in
    // memory. Loading is what leaves lost records out.
    for (size_t i = 0; i < type.size(value); ++i) items.push_back(store(type.element(), type.at(value, i)));
    return items;
}

Value storeMap(const TypeInfo& type, const void* value) {
    Value::Object members;
    type.eachEntry(value, [&](const void* key, const void* item) {
        members.emplace_back(keyText(type.key(), key), store(type.element(), item));
    });
    return members;
}

Value store(const TypeInfo& type, const void* value) {
    // Comes before the switch so that an absent list or map stays different from an empty one,
    // which is stored as an empty array or object.
    if (type.absent && type.absent(value)) return {};
    switch (type.kind) {
        case Kind::Flag:
            return type.integer(value) != 0;
        case Kind::Integer:
        case Kind::Enum:
            return type.integer(value);
        case Kind::Float:
        case Kind::Double:
            return type.number(value);
        case Kind::Text:
            return type.text(value);
        case Kind::Custom:
            return storeCustom(type, value);
        case Kind::Record:
            return toFields(type.record(), value);
        case Kind::Reference:
            return type.target(value) ? toFields(type.record(), type.target(value)) : Value();
        case Kind::List:
            return storeList(type, value);
        case Kind::Map:
            return storeMap(type, value);
        default:
            throw std::logic_error("a scene thing can't be stored");
    }
}

// Throws a runtime_error, which fromFields catches for a single field. The logic_error for an
// unsupported kind passes through it to the caller.
[[noreturn]] void fail(const std::string& problem) { throw std::runtime_error(problem); }

/// Nobody's money begins anew: whoever loads the record must know.
struct LostAmount : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void load(const Value& stored, const TypeInfo& type, void* value, json::Source source);

void loadInteger(const Value& stored, const TypeInfo& type, void* value) {
    std::string digits = stored.text();
    // Flags are loaded here as well, so true becomes "1" and false "0" before the digits are read.
    if (const auto* flag = stored.as<bool>()) digits = *flag ? "1" : "0";
    // Only a stored number is rounded: one whose text is 1e3 becomes the digits 1000. A stored
    // text such as "2.5" keeps its point and is left for setInteger to judge.
    if (digits.find_first_of(".eE") != std::string::npos && stored.as<Value::Number>())
        digits = BigInt(roundEven(stored.number())).toString();
    if (!setInteger(digits, type, value)) fail("\"" + digits + "\" is no whole number of the right size");
}

void loadCustom(const Value& stored, const TypeInfo& type, void* value) {
    // A stored time fits nothing but a DateTime, while a DateTime may also be read from text.
    const auto* time = stored.as<DateTime>();
    if (time && *type.type == typeid(DateTime))
        *static_cast<DateTime*>(value) = *time;
    else if (time || !type.setText(value, stored.text()))
        fail("\"" + stored.text() + "\" doesn't fit");
}

/// A record of a list or map that was lost: without its place, for nobody expects an empty one.
bool isLost(const Value& item, const TypeInfo& type) {
    // Other kinds keep their place: a null between two integers still gives a list of three, but
    // between two records a list of two.
    return item.isNull() && (type.kind == Kind::Reference || type.kind == Kind::Record);
}

void loadList(const Value& stored, const TypeInfo& type, void* value, json::Source source) {
    const auto* items = stored.as<Value::Array>();
    if (!items) fail("a list was expected");
    // Comes after the check, so a value of the wrong kind leaves the old items alone, and before
    // the loop, so old and new items don't mix.
    type.reset(value);
    for (const Value& item : *items)
        if (!isLost(item, type.element())) load(item, type.element(), type.append(value), source);
}

void loadMap(const Value& stored, const TypeInfo& type, void* value, json::Source source) {
    const auto* members = stored.as<Value::Object>();
    if (!members) fail("a map was expected");
    type.reset(value);
    for (const Value::Member& member : *members) {
        if (isLost(member.second, type.element())) continue;
        const std::string& name = member.first;
        const auto readKey = [&](void* key) {
            const bool isRead =
                type.key().kind == Kind::Text ? type.key().setText(key, name) : setInteger(name, type.key(), key);
            // One unreadable key fails the whole map; the entry isn't just skipped.
            if (!isRead) fail("\"" + name + "\" is no key of this map");
        };
        load(member.second, type.element(), type.insert(value, readKey), source);
    }
}

void load(const Value& stored, const TypeInfo& type, void* value, json::Source source) {
    if (stored.isNull()) {
        // A type that can't be absent keeps the value it had, and null is no failure for it.
        if (type.clear) type.clear(value);
        return;
    }
    switch (type.kind) {
        case Kind::Flag:
        case Kind::Integer:
        case Kind::Enum:
            return loadInteger(stored, type, value);
        case Kind::Float:
        case Kind::Double:
            // A flag passes for a number here, but a text with digits in it doesn't.
            if (!stored.as<Value::Number>() && !stored.as<bool>()) fail("a number was expected");
            return type.setNumber(value, stored.number(stored.flag()));
        case Kind::Text:
            if (!stored.as<std::string>() && !stored.as<Value::Number>()) fail("a text was expected");
            type.setText(value, stored.text());
            return;
        case Kind::Custom:
            return loadCustom(stored, type, value);
        case Kind::Record:
            // Needed because fromFields skips what isn't stored, and those fields would otherwise
            // keep values from before.
            type.reset(value);
            return fromFields(stored, type.record(), value, source);
        case Kind::Reference:
            return fromFields(stored, type.record(), type.create(value), source);
        case Kind::List:
            return loadList(stored, type, value, source);
        case Kind::Map:
            return loadMap(stored, type, value, source);
        default:
            throw std::logic_error("a scene thing can't be stored");
    }
}

Value storeField(const FieldInfo& field, const void* value) {
    // A zero value is left empty only if its type can be absent; otherwise its JSON is written.
    // The two Big forms matter only for loading and go through store like the rest.
    if (field.form == CloudForm::JsonText)
        return field.type->isZero(value) && field.type->clear ? Value() : Value(json::write(*field.type, value));
    return store(*field.type, value);
}

void loadField(const FieldInfo& field, const Value& stored, void* value, json::Source source) {
    switch (field.form) {
        case CloudForm::JsonText:
            // Text that can't be read makes the value absent where the type allows it, and isn't
            // reported as a failure.
            if (!json::read(stored.text(), *field.type, value, source) && field.type->clear) field.type->clear(value);
            return;
        case CloudForm::BigLenient:
            // An amount that can't be read becomes 0 here, where BigStrict throws.
            if (!field.type->setText(value, stored.text())) field.type->setText(value, "0");
            return;
        case CloudForm::BigStrict:
            // The amount has to be stored as text: "250" can load, but the number 250 throws even
            // though its digits would fit.
            if (!stored.as<std::string>() || !field.type->setText(value, stored.text()))
                throw LostAmount(std::string(field.cloud) + " is no amount");
            return;
        default:
            load(stored, *field.type, value, source);
    }
}

}  // namespace

Value toFields(const RecordInfo& info, const void* record) {
    Value::Object fields;
    // A field without a cloud name is never stored, and fromFields passes over it in the same way.
    for (const FieldInfo& field : info.fields)
        if (!field.cloud.empty()) fields.emplace_back(field.cloud, storeField(field, field.in(record)));
    return fields;
}

void fromFields(const Value& fields, const RecordInfo& info, void* record, json::Source source) {
    if (!fields.as<Value::Object>()) fail("a record was expected");
    for (const FieldInfo& field : info.fields) {
        const Value* stored = field.cloud.empty() ? nullptr : fields.find(field.cloud);
        // A field that isn't stored keeps its present value. One stored as null does go on to
        // loadField.
        if (!stored) continue;
        // Made before loading, since a load that fails halfway may already have emptied or partly
        // filled the field.
        const json::ProgressField before(info, field, field.in(record));
        try {
            loadField(field, *stored, field.in(record), source);
        } catch (const LostAmount&) {
            // LostAmount is a runtime_error too, so this has to stand before the general handler,
            // which would let the amount begin anew for Progress.
            throw;
        } catch (const std::runtime_error& problem) {
            // Each level puts its own name in front, so a bad field b inside a reads "a: b: a
            // number was expected". For Progress the failure ends at the innermost field, and the
            // fields around it still load.
            if (source != json::Source::Progress) fail(std::string(field.cloud) + ": " + problem.what());
            before.beginAnew();
        }
    }
}

}  // namespace engine::cloud
