#pragma once
#include <string>
#include <vector>

#include "engine/reflect/Enum.h"

namespace Runtime {

ENUM(NameType, int32_t, FemaleOldName = 1, FemaleNewName = 2, MaleOldName = 3, MaleNewName = 4, FemaleFantasyName = 5,
     MaleFantasyName = 6, SciFiName = 7)

/// Makes up names of people from the lists in assets/devtools/names: an entry on each line, "-" for an empty one.
struct NamingGenerator {
    static std::string GetNameByType(NameType nameType);
    static std::string GetNameRandomly();  ///< of any kind, and never the same twice
    static void ClearCachedNames();
    static std::string UppercaseName(std::string name);  ///< its first letter

    static const std::vector<std::string>& List(const std::string& name);  ///< of the file names-NAME.txt
};

}  // namespace Runtime
