/*
 * Invokes the TABLE macro for CharacterGachaBoxConfig, whose box ids follow row order.
 */
#include "core/tables/characters/CharacterGachaBoxConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CharacterGachaBoxConfig);

}  // namespace Runtime
