/*
 * Invokes the TABLE macro for CharacterFamilyConfig, whose GetData reads the first row.
 */
#include "core/tables/characters/CharacterFamilyConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CharacterFamilyConfig);

}  // namespace Runtime
