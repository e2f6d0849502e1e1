#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/reflect/Enum.h"

namespace engine {

struct RecordInfo;

/// How files, saves, tables and templates see a type.
enum class Kind : uint8_t {
    Flag,     ///< bool
    Integer,  ///< any width, signed or not
    Enum,     ///< an integer with names, if it was declared with ENUM
    Float,    ///< single precision
    Double,
    Text,
    Custom,      ///< a value with a text form of its own: colours, vectors, curves, big numbers, dates
    Record,      ///< a value with fields
    Reference,   ///< a shared, nullable record
    List,        ///< a List<T> (may be absent) or a std::vector<T>
    Map,         ///< keys are integers, enumerations or texts
    SceneThing,  ///< a reference to an object or component; only templates fill it
    Event        ///< templates wire it to member functions
};

/// What can be done with a value of some type when only its address is known. Operations that a kind doesn't
/// have are null.
struct TypeInfo {
    Kind kind = Kind::Record;
    const std::type_info* type = nullptr;

    bool (*isZero)(const void*) = nullptr;  ///< the type's zero, whatever a constructor sets

    // Flag, Integer, Enum. Unsigned 64-bit values travel in the bits of the signed ones.
    int64_t (*integer)(const void*) = nullptr;
    void (*setInteger)(void*, int64_t) = nullptr;
    int64_t lowest = 0;
    uint64_t highest = 0;
    const EnumInfo* (*enumeration)() = nullptr;

    // Float, Double
    double (*number)(const void*) = nullptr;
    void (*setNumber)(void*, double) = nullptr;

    // Text, Custom
    std::string (*text)(const void*) = nullptr;
    bool (*setText)(void*, std::string_view) = nullptr;  ///< false: unreadable, the value is untouched
    bool isJson = false;                                 ///< Custom: the text stands in JSON without quotes

    // Record, Reference
    const RecordInfo& (*record)() = nullptr;
    void* (*target)(const void*) = nullptr;  ///< Reference: the record, or none
    void* (*create)(void*) = nullptr;        ///< Reference: puts a new record in and answers it
    void (*clear)(void*) = nullptr;          ///< Reference, List, Map, SceneThing, optional Text: makes it absent

    // List, Map
    const TypeInfo& (*element)() = nullptr;
    const TypeInfo& (*key)() = nullptr;
    bool (*absent)(const void*) = nullptr;
    void (*reset)(void*) = nullptr;  ///< a new, empty one; Record: a freshly constructed one
    size_t (*size)(const void*) = nullptr;
    void* (*at)(const void*, size_t) = nullptr;
    void* (*append)(void*) = nullptr;  ///< List: adds a fresh element and answers it
    void (*eachEntry)(const void*, const std::function<void(const void* key, void* value)>&) = nullptr;
    /// Map: reads the key by `readKey` into a fresh key and answers the address of its value.
    void* (*insert)(void*, const std::function<void(void* key)>& readKey) = nullptr;

    // SceneThing: takes any scene object or component; false when it is of another type.
    bool (*assign)(void*, class Shared*) = nullptr;
    bool (*accepts)(class Shared*) = nullptr;  ///< whether assign would take it
    bool isObject = false;                     ///< refers to whole objects, not to a component

    // Event: adds a listener that ignores what the event hands over.
    void (*connect)(void*, std::function<void()>) = nullptr;
};

/// The digits of a Flag, Integer or Enum.
void appendInteger(std::string& out, const TypeInfo& type, const void* value);
std::string integerText(const TypeInfo& type, const void* value);
/// Takes digits or the name of an enumeration's entry; false, with the value untouched, when there is no such entry or
/// the number is out of range.
bool setInteger(std::string_view text, const TypeInfo& type, void* value);

/// How a field travels to the hosted document database.
enum class CloudForm : uint8_t {
    Native,
    JsonText,    ///< the value as saved text
    BigLenient,  ///< a big number; nonsense reads as 0
    BigStrict,   ///< a big number; nonsense fails
    StringMap    ///< a map under the decimal text of its keys
};

struct FieldInfo {
    std::string_view name;   ///< of the C++ member; design tables and templates use it
    std::string_view saved;  ///< in saved JSON; empty: not saved
    std::string_view cloud;  ///< in the hosted database; empty: stays on the device
    CloudForm form = CloudForm::Native;
    bool optional = false;  ///< a template may leave this reference empty
    const TypeInfo* type = nullptr;
    std::ptrdiff_t offset = 0;  ///< from the start of the record

    void* in(void* record) const { return static_cast<char*>(record) + offset; }
    const void* in(const void* record) const { return in(const_cast<void*>(record)); }
};

/// What an event wired in a template hands over: nothing, a number, a text, or an object or component.
using CallArgument = std::variant<std::monostate, double, std::string, Ref<Shared>>;

/// A member function that templates can wire an event to.
struct CallInfo {
    std::string_view name;
    void (*invoke)(void* record, const CallArgument& argument) = nullptr;
    const TypeInfo* argument = nullptr;  ///< none when it takes nothing
    std::ptrdiff_t shift = 0;

    void on(void* record, const CallArgument& argument) const { invoke(static_cast<char*>(record) + shift, argument); }
};

struct RecordInfo {
    const std::type_info* type = nullptr;
    std::vector<FieldInfo> fields;  ///< base fields first, in declared order
    std::vector<CallInfo> calls;

    const FieldInfo* find(std::string_view name) const;  ///< by member name
    const CallInfo* findCall(std::string_view name) const;

    // For Fields. No templates, because thousands of fields would each have them compiled again.
    static const RecordInfo& make(const std::type_info& type, void (*describe)(RecordInfo&));  ///< lasts for ever
    FieldInfo& addField(std::string_view name, std::string_view saved, const TypeInfo& type, std::ptrdiff_t offset,
                        std::string_view cloud = {}, CloudForm form = CloudForm::Native);
    void addCall(const CallInfo& call);
    void addBase(const RecordInfo& base, std::ptrdiff_t shift);
};

/// Specialise this for value types with a text form (see Custom above).
template <class T>
struct TypeOf;

template <class T>
const TypeInfo& typeInfo() {
    return TypeOf<T>::info();
}

}  // namespace engine
