/*
 * Invokes the TABLE macro for CharacterConfig inside namespace Runtime.
 */
#include "core/tables/CharacterConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CharacterConfig);

}  // namespace Runtime
