/*
 * Keeps the registry of table types, which the static objects of `TABLE` fill at start-up and
 * which is then searched by name, C++ type or address.
 */
#include "core/config/TableTypes.h"

#include <map>

#include "engine/base/TypeName.h"

namespace Runtime {
namespace {

std::map<std::string, TableType, std::less<>>& Types() {
    // Built on first use, so registration from other sources works in any order of static
    // initialisation.
    static std::map<std::string, TableType, std::less<>> types;
    return types;
}

}  // namespace

void TableTypes::Add(TableType type) {
    std::string name = type.name;
    // A name that is already there keeps its first type.
    Types().emplace(std::move(name), std::move(type));
}

const TableType* TableTypes::Find(std::string_view name) {
    const auto found = Types().find(name);
    return found == Types().end() ? nullptr : &found->second;
}

const TableType& TableTypes::Of(const std::type_info& type) {
    const TableType* found = Find(Address(type));
    if (!found) throw std::logic_error("no source says TABLE(" + engine::shortTypeName(type) + ")");
    return *found;
}

const TableType* TableTypes::OfAddress(std::string_view address) {
    // Shortening from the end makes the longest name win: "PetConfig12" is tried before
    // "PetConfig1", then "PetConfig".
    for (size_t length = address.size(); length > 0; --length)
        if (const TableType* type = Find(address.substr(0, length))) return type;
    return nullptr;
}

std::string TableTypes::Address(const std::type_info& type) {
    return "Runtime.DataConfig." + engine::shortTypeName(type);
}

}  // namespace Runtime
