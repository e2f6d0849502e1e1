#include "core/tables/looting/AutoLootNumberConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(AutoLootNumberConfig);

int AutoLootNumberConfig::GetUnlockedNumberLoot(int characterLevel) const {
    for (auto row = items.rbegin(); row != items.rend(); ++row)
        if (row->characterLevel <= characterLevel) return row->numberLoot;
    return 1;
}

}  // namespace Runtime
