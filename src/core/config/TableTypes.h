#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/tables/Table.h"

namespace Runtime {

/// A type of design table, known by its name.
struct TableType {
    std::string name;  ///< as in the addresses: "Runtime.DataConfig.PetConfig", for some followed by a number or event
    engine::Ref<engine::Table> (*read)(const std::string& address) = nullptr;
    const engine::TypeInfo& (*info)() = nullptr;
};

class TableTypes {
public:
    static void Add(TableType type);
    /// None when there is no such type.
    static const TableType* Find(std::string_view name);
    /// Whoever reads a table goes through this, so that the reading is compiled only in the table's own source.
    static const TableType& Of(const std::type_info& type);
    /// The type of a table's address: the longest name that it begins with.
    static const TableType* OfAddress(std::string_view address);
    static std::string Address(const std::type_info& type);
};

template <class T>
struct TableRegistration {
    TableRegistration() {
        TableTypes::Add({TableTypes::Address(typeid(T)),
                         [](const std::string& address) -> engine::Ref<engine::Table> {
                             return engine::AssetType<T>::read(address);
                         },
                         &engine::typeInfo<T>});
    }
};

/// Every table's source says `TABLE(PetConfig);`, so that the launch and the check of all files find it.
#define TABLE(Type) static const ::Runtime::TableRegistration<Type> registered##Type

}  // namespace Runtime
