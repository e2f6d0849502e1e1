#pragma once
// One description of a record's fields, from which saves, the hosted database, design tables and templates
// follow. A class carries it as a static member:
//
//     struct StallRow {
//         int32_t stallId = 0;
//         std::string price;
//         FIELDS(StallRow, stallId, price)
//     };
//
// or, when names differ from the members' own:
//
//     static void describe(Fields<PlayerStallData>& f) {
//         f.base<Document>();
//         f.saved<&PlayerStallData::level>("level", "0", "stall_level");
//     }
#include <concepts>

#include "engine/base/Ref.h"
#include "engine/reflect/TypeInfo.h"

#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_FIELDS_EACH(Type, member, ...) \
    f.template field<&Type::member>(#member); \
    __VA_OPT__(ENGINE_FIELDS_AGAIN ENGINE_PARENS(Type, __VA_ARGS__))
#define ENGINE_FIELDS_AGAIN() ENGINE_FIELDS_EACH
#define ENGINE_CALLS_EACH(Type, member, ...) \
    f.template call<&Type::member>(#member); \
    __VA_OPT__(ENGINE_CALLS_AGAIN ENGINE_PARENS(Type, __VA_ARGS__))
#define ENGINE_CALLS_AGAIN() ENGINE_CALLS_EACH

// A template, so that a header's descriptions are compiled only where they are used, not in all that include it.
#define ENGINE_DESCRIPTION(name, Type)                    \
    template <std::same_as<::engine::Fields<Type>> List_> \
    static void name([[maybe_unused]] List_& f)

/// Describes members under their own names.
#define FIELDS(Type, ...) \
    ENGINE_DESCRIPTION(describe, Type) { __VA_OPT__(ENGINE_EXPAND(ENGINE_FIELDS_EACH(Type, __VA_ARGS__))) }

/// The same for a class whose base is described too.
#define FIELDS_AND_BASE(Type, Base, ...)                                 \
    ENGINE_DESCRIPTION(describe, Type) {                                 \
        f.template base<Base>();                                         \
        __VA_OPT__(ENGINE_EXPAND(ENGINE_FIELDS_EACH(Type, __VA_ARGS__))) \
    }

/// Names the member functions that templates may wire events to, beside FIELDS.
#define CALLS(Type, ...) \
    ENGINE_DESCRIPTION(describeCalls, Type) { ENGINE_EXPAND(ENGINE_CALLS_EACH(Type, __VA_ARGS__)) }

namespace engine {

template <class T>
const RecordInfo& recordInfo();

namespace detail {

template <class T>
T convertArgument(const CallArgument& argument) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
        return T(std::get<double>(argument));
    else if constexpr (std::is_same_v<T, std::string>)
        return std::get<std::string>(argument);
    else
        return std::get<Ref<Shared>>(argument).template as<typename T::Target>();
}

template <class T, class Result>
void invokeMember(T* self, Result (T::*member)(), const CallArgument&) {
    static_cast<void>((self->*member)());
}
template <class T, class Result, class Argument>
void invokeMember(T* self, Result (T::*member)(Argument), const CallArgument& argument) {
    static_cast<void>((self->*member)(convertArgument<std::remove_cvref_t<Argument>>(argument)));
}

template <class T, class Result>
const TypeInfo* argumentType(Result (T::*)()) {
    return nullptr;
}
template <class T, class Result, class Argument>
const TypeInfo* argumentType(Result (T::*)(Argument)) {
    return &typeInfo<std::remove_cvref_t<Argument>>();
}

template <class Value, class Owner>
const TypeInfo& memberType(Value Owner::*) {
    return typeInfo<std::remove_cv_t<Value>>();
}

/// On all systems that we build for, a pointer to a data member is its distance from the start of the record.
template <class T, class Value, class Owner>
std::ptrdiff_t memberOffset(Value Owner::* member) {
    return __builtin_bit_cast(std::ptrdiff_t, static_cast<Value T::*>(member));
}

}  // namespace detail

template <class T>
class Fields {
public:
    explicit Fields(RecordInfo& info) : info_(info) {}

    template <class Base>
    void base() {
        // Any aligned address will do: only the distance counts, and nothing is read.
        T* record = reinterpret_cast<T*>(uintptr_t(1) << 20);
        std::ptrdiff_t shift = reinterpret_cast<char*>(static_cast<Base*>(record)) - reinterpret_cast<char*>(record);
        info_.addBase(recordInfo<Base>(), shift);
    }

    /// A member function for event wires: without arguments, or with one number, text or reference. Routines
    /// that wait must be wrapped in a plain function that runs them.
    template <auto Member>
    void call(std::string_view name) {
        const auto invoke = [](void* self, const CallArgument& argument) {
            detail::invokeMember(static_cast<T*>(self), Member, argument);
        };
        info_.addCall({name, invoke, detail::argumentType(Member)});
    }

    /// A member under its own name, in files and tables alike.
    template <auto Member>
    FieldInfo& field(std::string_view name) {
        return info_.addField(name, name, detail::memberType(Member), detail::memberOffset<T>(Member));
    }

    /// A member that a template may leave empty.
    template <auto Member>
    void optional(std::string_view name) {
        field<Member>(name).optional = true;
    }

    /// A member of a saved document.
    template <auto Member>
    void saved(std::string_view name, std::string_view savedName, std::string_view cloudName = {},
               CloudForm form = CloudForm::Native) {
        info_.addField(name, savedName, detail::memberType(Member), detail::memberOffset<T>(Member), cloudName, form);
    }

    /// A member that is kept as another type and saved as text: `std::string Get() const` and `void Set(std::string)`.
    template <auto Get, auto Set>
    void savedText(std::string_view name, std::string_view savedName, std::string_view cloudName = {}) {
        static const TypeInfo type{
            .kind = Kind::Text,
            .type = &typeid(T),
            .isZero = [](const void* record) { return (static_cast<const T*>(record)->*Get)().empty(); },
            .text = [](const void* record) { return std::string((static_cast<const T*>(record)->*Get)()); },
            .setText =
                [](void* record, std::string_view text) {
                    (static_cast<T*>(record)->*Set)(std::string(text));
                    return true;
                }};
        info_.addField(name, savedName, type, 0, cloudName);
    }

private:
    RecordInfo& info_;
};

template <class T>
concept Described = requires(Fields<T>& f) { T::describe(f); };

template <class T>
const RecordInfo& recordInfo() {
    static const RecordInfo& info = RecordInfo::make(typeid(T), [](RecordInfo& made) {
        Fields<T> fields(made);
        T::describe(fields);
        if constexpr (requires { T::describeCalls(fields); }) T::describeCalls(fields);
    });
    return info;
}

}  // namespace engine

#include "engine/reflect/TypeOf.h"
