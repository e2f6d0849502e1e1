#pragma once
#include <string>
#include <typeinfo>

namespace engine {

std::string typeName(const std::type_info& type);       ///< with its namespaces
std::string shortTypeName(const std::type_info& type);  ///< without them

}  // namespace engine
