#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/time/DateTime.h"

namespace engine::json {

/// Any JSON value, with the order of members and the digits of numbers as written. Documents of the hosted database
/// hold dates too; in JSON they are texts.
class Value {
public:
    struct Number {
        std::string digits;
    };
    using Array = std::vector<Value>;
    using Member = std::pair<std::string, Value>;
    using Object = std::vector<Member>;

    Value();  ///< null
    Value(bool flag);
    Value(int32_t number);
    Value(int64_t number);
    Value(double number);
    Value(Number number);
    Value(std::string text);
    Value(std::string_view text);
    Value(const char* text);
    Value(DateTime time);
    Value(Array items);
    Value(Object members);
    // Not inline: the variant's copying and ending would be compiled in every source that holds a value.
    Value(const Value&);
    Value(Value&&) noexcept;
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();

    static Value parse(std::string_view text);
    std::string toJson() const;  ///< leaves nothing out

    template <class T>
    const T* as() const {
        return std::get_if<T>(&value_);
    }
    template <class T>
    T* as() {
        return std::get_if<T>(&value_);
    }
    bool isNull() const { return value_.index() == 0; }

    /// A member of an object; null when there is none.
    const Value& operator[](std::string_view name) const;
    /// The same, or none.
    const Value* find(std::string_view name) const;
    Value* find(std::string_view name);
    /// Replaces a member or adds it at the end. A value that is no object becomes one.
    void set(std::string_view name, Value value);

    // What callers mostly want, with an answer for every other kind of value.
    bool flag(bool otherwise = false) const;
    int64_t integer(int64_t otherwise = 0) const;  ///< drops a fraction
    double number(double otherwise = 0) const;
    std::string text(std::string otherwise = "") const;  ///< of texts and numbers

private:
    std::variant<std::monostate, bool, Number, std::string, DateTime, Array, Object> value_;
};

}  // namespace engine::json
