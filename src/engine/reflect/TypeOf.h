/*
 * Describes types at run time: a TypeOf specialisation fills one TypeInfo with a kind and small
 * functions on void pointers, so that generic code can read, write and grow a value without
 * knowing its type. The description is built at the first call of info() and shared from then on.
 * Nested types are stored as functions that aren't called while building, which lets a record hold
 * a list of its own type. Which functions are set depends on the kind, and the pointers given to
 * them must point to exactly the described type.
 */
#pragma once
// The type descriptions of plain values, records, references, lists and maps. Included by Fields.h.
#include <limits>
#include <type_traits>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Object;
class Component;
class BigInt;
class DateTime;

// T has to be complete where this is asked, unless it is Object or Component itself: is_base_of
// can't look into a class that is only declared.
template <class T>
concept SceneType = std::is_same_v<T, Object> || std::is_base_of_v<Component, T>;

/// Interfaces that components implement may be named by a template too; mark them with `using SceneInterface`.
template <class T>
concept SceneInterface = requires { typename T::SceneInterface; };

bool recordIsZero(const RecordInfo& info, const void* record);

template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
struct TypeOf<T> {
    static const TypeInfo& info() {
        static const TypeInfo made = make();
        return made;
    }

private:
    static TypeInfo make() {
        TypeInfo info{.type = &typeid(T)};
        // T{} is 0, false or the enum value 0; a negative zero counts as zero too.
        info.isZero = [](const void* value) { return *static_cast<const T*>(value) == T{}; };
        if constexpr (std::is_floating_point_v<T>) {
            info.kind = std::is_same_v<T, float> ? Kind::Float : Kind::Double;
            info.number = [](const void* value) { return double(*static_cast<const T*>(value)); };
            info.setNumber = [](void* value, double number) { *static_cast<T*>(value) = T(number); };
        } else {
            info.kind = std::is_same_v<T, bool> ? Kind::Flag : std::is_enum_v<T> ? Kind::Enum : Kind::Integer;
            // All integers pass through int64_t. A uint64_t beyond the signed range reads as
            // negative, but setInteger's cast restores it: 2^64 - 1 reads as -1, and writing -1
            // gives 2^64 - 1 again.
            info.integer = [](const void* value) { return int64_t(*static_cast<const T*>(value)); };
            // The cast wraps instead of failing: 300 put into a uint8_t becomes 44. Callers have
            // to compare with lowest and highest first.
            info.setInteger = [](void* value, int64_t number) { *static_cast<T*>(value) = T(number); };
            using Limits = std::numeric_limits<typename Number<T>::type>;
            info.lowest = int64_t(Limits::min());
            // Unsigned, because the maximum of uint64_t doesn't fit into int64_t. A uint8_t gives
            // 0 and 255, an int8_t -128 and 127.
            info.highest = uint64_t(Limits::max());
            if constexpr (NamedEnum<T>) info.enumeration = [] { return &enumInfo<T>(); };
        }
        return info;
    }
    // numeric_limits knows no enums and would answer 0 for both ends, so their limits come from
    // the underlying type. The specialisation keeps underlying_type from being asked about plain
    // numbers.
    template <class U, bool = std::is_enum_v<U>>
    struct Number {
        using type = U;
    };
    template <class U>
    struct Number<U, true> {
        using type = std::underlying_type_t<U>;
    };
};

template <>
struct TypeOf<std::string> {
    static const TypeInfo& info();
};

/// Builds the description of a value type with a text form: give `std::string toText(const T&)` and
/// `bool fromText(std::string_view, T&)` in the type's own namespace, then specialise
/// `template <> struct TypeOf<T> : CustomType<T> {};`
template <class T>
struct CustomType {
    static const TypeInfo& info() {
        static const TypeInfo made = [] {
            TypeInfo info{.kind = Kind::Custom, .type = &typeid(T)};
            info.isZero = [](const void* value) { return *static_cast<const T*>(value) == T{}; };
            info.text = [](const void* value) { return toText(*static_cast<const T*>(value)); };
            info.setText = [](void* value, std::string_view text) { return fromText(text, *static_cast<T*>(value)); };
            return info;
        }();
        return made;
    }
};

/// A text that may be absent, which differs from an empty one.
template <>
struct TypeOf<std::optional<std::string>> {
    static const TypeInfo& info();
};

// Only declared, so that a forward declaration of the class is enough here. This has to be seen
// before the first use of TypeOf<BigInt>.
template <>
struct TypeOf<BigInt> {
    static const TypeInfo& info();
};
template <>
struct TypeOf<DateTime> {
    static const TypeInfo& info();
};

template <Described T>
struct TypeOf<T> {
    static const TypeInfo& info() {
        static const TypeInfo made = [] {
            TypeInfo info{.kind = Kind::Record, .type = &typeid(T)};
            info.record = &recordInfo<T>;
            // Decided through the record's description, so T needs no operator==.
            info.isZero = [](const void* value) { return recordIsZero(recordInfo<T>(), value); };
            // A record that lacks either ability gets no reset, so callers have to test for it.
            if constexpr (std::is_default_constructible_v<T> && std::is_copy_assignable_v<T>)
                info.reset = [](void* value) { *static_cast<T*>(value) = T(); };
            return info;
        }();
        return made;
    }
};

template <class T>
struct TypeOf<Ref<T>> {
    static const TypeInfo& info() {
        static const TypeInfo made = make();
        return made;
    }

private:
    static TypeInfo make() {
        TypeInfo info{.type = &typeid(Ref<T>)};
        info.isZero = [](const void* value) { return !*static_cast<const Ref<T>*>(value); };
        info.clear = [](void* value) { *static_cast<Ref<T>*>(value) = nullptr; };
        // Scene things exist already and are only pointed at, hence assign and accepts. Other
        // targets are described records that can be made on the spot, hence target and create.
        if constexpr (SceneType<T> || SceneInterface<T>) {
            info.kind = Kind::SceneThing;
            info.isObject = std::is_same_v<T, Object>;
            // Null or a thing of another type answers false and leaves the reference as it was;
            // emptying it is the job of clear.
            info.assign = [](void* value, Shared* thing) {
                T* target = dynamic_cast<T*>(thing);
                if (target) *static_cast<Ref<T>*>(value) = Ref<T>(target);
                return target != nullptr;
            };
            info.accepts = [](Shared* thing) { return dynamic_cast<T*>(thing) != nullptr; };
        } else {
            info.kind = Kind::Reference;
            info.record = &recordInfo<T>;
            info.target = [](const void* value) -> void* { return static_cast<const Ref<T>*>(value)->get(); };
            // Replaces what was referred to by a new T, which the reference owns, and returns its
            // address for filling in.
            info.create = [](void* value) -> void* {
                *static_cast<Ref<T>*>(value) = Ref<T>(new T());
                return static_cast<Ref<T>*>(value)->get();
            };
        }
        return info;
    }
};

template <class... Arguments>
struct TypeOf<Event<Arguments...>> {
    static const TypeInfo& info() {
        using Handle = Event<Arguments...>;
        static const TypeInfo made = [] {
            TypeInfo info{.kind = Kind::Event, .type = &typeid(Handle)};
            info.isZero = [](const void* value) { return static_cast<const Handle*>(value)->empty(); };
            info.clear = [](void* value) { static_cast<Handle*>(value)->removeAll(); };
            // The event's arguments are dropped: a listener to Event<int> is called without the
            // number. The lambda keeps its own copy of the listener.
            info.connect = [](void* value, std::function<void()> listener) {
                static_cast<Handle*>(value)->add([listener](Arguments...) { listener(); });
            };
            return info;
        }();
        return made;
    }
};

namespace detail {

template <class Container, class T>
TypeInfo listInfo() {
    TypeInfo info{.kind = Kind::List, .type = &typeid(Container)};
    info.element = &typeInfo<T>;
    info.size = [](const void* value) { return static_cast<const Container*>(value)->size(); };
    // One accessor serves reading and writing, so const is cast away; write only if the container
    // itself isn't const. A vector doesn't check the index, which must stay below size.
    info.at = [](const void* value, size_t index) -> void* {
        return const_cast<T*>(&(*static_cast<const Container*>(value))[index]);
    };
    return info;
}

}  // namespace detail

template <class T>
struct TypeOf<std::vector<T>> {
    static const TypeInfo& info() {
        using Vector = std::vector<T>;
        static const TypeInfo made = [] {
            TypeInfo info = detail::listInfo<Vector, T>();
            info.isZero = [](const void* value) { return static_cast<const Vector*>(value)->empty(); };
            // A vector is always there: an empty one is zero but not absent, and clear and reset
            // do the same.
            info.absent = [](const void*) { return false; };
            info.clear = info.reset = [](void* value) { static_cast<Vector*>(value)->clear(); };
            // The address holds only until the vector grows again, so fill the element in before
            // appending the next.
            info.append = [](void* value) -> void* { return &static_cast<Vector*>(value)->emplace_back(); };
            return info;
        }();
        return made;
    }
};

template <class T>
struct TypeOf<List<T>> {
    static const TypeInfo& info() {
        static const TypeInfo made = [] {
            TypeInfo info = detail::listInfo<List<T>, T>();
            // Zero and absent are the same question here, whether the handle is set, and don't
            // depend on the number of items as they do for a vector.
            info.isZero = info.absent = [](const void* value) { return !*static_cast<const List<T>*>(value); };
            info.clear = [](void* value) { *static_cast<List<T>*>(value) = {}; };
            info.reset = [](void* value) { *static_cast<List<T>*>(value) = List<T>::make(); };
            info.append = [](void* value) -> void* { return &static_cast<List<T>*>(value)->items().emplace_back(); };
            return info;
        }();
        return made;
    }
};

template <class K, class V>
struct TypeOf<Map<K, V>> {
    static const TypeInfo& info() {
        using Handle = Map<K, V>;
        static const TypeInfo made = [] {
            TypeInfo info{.kind = Kind::Map, .type = &typeid(Handle)};
            info.key = &typeInfo<K>;
            info.element = &typeInfo<V>;
            info.isZero = info.absent = [](const void* value) { return !*static_cast<const Handle*>(value); };
            info.clear = [](void* value) { *static_cast<Handle*>(value) = {}; };
            info.reset = [](void* value) { *static_cast<Handle*>(value) = Handle::make(); };
            info.size = [](const void* value) { return static_cast<const Handle*>(value)->size(); };
            info.eachEntry = [](const void* value, const std::function<void(const void*, void*)>& visit) {
                for (auto& [key, item] : *static_cast<const Handle*>(value)) visit(&key, &item);
            };
            // The key decides the entry, so it is read completely before the lookup. If readKey
            // throws, the map is still untouched.
            info.insert = [](void* value, const std::function<void(void*)>& readKey) -> void* {
                K key{};
                readKey(&key);
                return &(*static_cast<Handle*>(value))[key];
            };
            return info;
        }();
        return made;
    }
};

}  // namespace engine
