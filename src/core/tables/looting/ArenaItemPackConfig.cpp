#include "core/tables/looting/ArenaItemPackConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ArenaItemPackConfig);

}  // namespace Runtime
