/*
 * Keeps JSON as a tree of values that can be parsed, searched, changed and written again. parse()
 * sends one Cursor through the recursive parseNext(), and toJson() walks the finished tree with
 * append(). Numbers stay digits until number() or integer() converts them, so a parsed number is
 * written exactly as it was read. Objects are lists of pairs searched from the front: order is
 * kept, and where a parsed text repeats a name, find() gives the first.
 */
#include "engine/json/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/json/Text.h"

namespace engine::json {
namespace {

Value parseNext(Cursor& cursor) {
    switch (cursor.peek()) {
        case '{': {
            Value::Object members;
            cursor.object([&](std::string_view name) {
                // The name is copied before the value is read, because it may be a view into the
                // cursor's buffer, which texts inside the value can overwrite.
                members.emplace_back(name, Value());
                members.back().second = parseNext(cursor);
            });
            return members;
        }
        case '[': {
            Value::Array items;
            cursor.array([&] { items.push_back(parseNext(cursor)); });
            return items;
        }
        case '"':
            return cursor.text();
        case 't':
        case 'f':
            return cursor.flag();
        case 'n':
            return cursor.takeNull(), Value();
        // The end of the text and stray characters land here too, and number() refuses them with
        // their place.
        default:
            return Value::Number{std::string(cursor.number())};
    }
}

void append(std::string& out, const Value& value) {
    if (const auto* members = value.as<Value::Object>()) {
        out += '{';
        for (const auto& [name, member] : *members) {
            // Comparing addresses tells the first member without a counter, even when names
            // repeat.
            if (&name != &members->front().first) out += ',';
            appendQuoted(out, name);
            out += ':';
            append(out, member);
        }
        out += '}';
    } else if (const auto* items = value.as<Value::Array>()) {
        out += '[';
        for (const Value& item : *items) {
            if (&item != &items->front()) out += ',';
            append(out, item);
        }
        out += ']';
    } else if (const auto* flag = value.as<bool>()) {
        out += *flag ? "true" : "false";
    } else if (const auto* number = value.as<Value::Number>()) {
        out += number->digits;
    } else if (const auto* text = value.as<std::string>()) {
        appendQuoted(out, *text);
    } else if (const auto* time = value.as<DateTime>()) {
        // Dates go out as texts and come back from parse() as texts, not as DateTime.
        appendQuoted(out, toText(*time));
    } else {
        out += "null";
    }
}

}  // namespace

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;

Value::Value(bool flag) : value_(flag) {}
Value::Value(int32_t number) : Value(int64_t(number)) {}
Value::Value(int64_t number) : value_(Number{std::to_string(number)}) {}
Value::Value(Number number) : value_(std::move(number)) {}
Value::Value(std::string text) : value_(std::move(text)) {}
Value::Value(std::string_view text) : value_(std::string(text)) {}
// Without this one a literal would become a bool, since C++ prefers that conversion of a pointer
// to one through a class.
Value::Value(const char* text) : value_(std::string(text)) {}
Value::Value(DateTime time) : value_(time) {}
Value::Value(Array items) : value_(std::move(items)) {}
Value::Value(Object members) : value_(std::move(members)) {}
// The digits are written straight into the variant. An infinite number gets the digits "null"; it
// stays a Number, and number() then answers with its fallback.
Value::Value(double number) : value_(Number{}) { appendNumber(std::get<Number>(value_).digits, number); }

Value Value::parse(std::string_view text) {
    Cursor cursor(text);
    Value value = parseNext(cursor);
    cursor.expectEnd();
    return value;
}

std::string Value::toJson() const {
    std::string text;
    append(text, *this);
    return text;
}

const Value* Value::find(std::string_view name) const {
    const Object* members = as<Object>();
    if (!members) return nullptr;
    auto found = std::find_if(members->begin(), members->end(), [&](const Member& m) { return m.first == name; });
    return found == members->end() ? nullptr : &found->second;
}

// Casting const away is allowed because this overload is called on a value that is not const.
Value* Value::find(std::string_view name) { return const_cast<Value*>(std::as_const(*this).find(name)); }

const Value& Value::operator[](std::string_view name) const {
    // One null shared by all failed lookups. It lets lookups be chained: in value["a"]["b"] a
    // missing "a" simply has no "b".
    static const Value none;
    const Value* found = find(name);
    return found ? *found : none;
}

void Value::set(std::string_view name, Value value) {
    // Whatever the value held before is dropped. The new member arrives as a copy, so it may come
    // from this same value.
    if (!as<Object>()) value_ = Object();
    if (Value* found = find(name))
        *found = std::move(value);
    else
        as<Object>()->emplace_back(name, std::move(value));
}

bool Value::flag(bool otherwise) const { return as<bool>() ? *as<bool>() : otherwise; }

double Value::number(double otherwise) const {
    const Number* number = as<Number>();
    if (!number) return otherwise;
    // from_chars leaves this untouched when the digits are unreadable or out of range, so 1e999
    // gives the fallback.
    double read = otherwise;
    std::from_chars(number->digits.data(), number->digits.data() + number->digits.size(), read);
    return read;
}

int64_t Value::integer(int64_t otherwise) const {
    const Number* number = as<Number>();
    if (!number) return otherwise;
    int64_t whole = 0;
    const char* end = number->digits.data() + number->digits.size();
    const auto read = std::from_chars(number->digits.data(), end, whole);
    // Plain whole numbers are read exactly, also beyond 2^53 where a double would round. "1.5"
    // stops at the point and "1e3" at the e, so both go on through the double and give 1 and 1000.
    if (read.ec == std::errc() && read.ptr == end) return whole;
    const double size = this->number();
    // The bound lies just below 2^63, about 9.22e18; casting a larger double to int64_t would be
    // undefined.
    return std::abs(size) < 9.2e18 ? int64_t(size) : otherwise;
}

std::string Value::text(std::string otherwise) const {
    if (const auto* text = as<std::string>()) return *text;
    return as<Number>() ? as<Number>()->digits : otherwise;
}

}  // namespace engine::json
