#include "core/tables/looting/LootingFlagConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingFlagConfig);

void LootingFlagConfig::buildIndex() { map = engine::indexRows(_items, &LootingFlagConfigItem::id); }

Looting::StatType LootingFlagConfigItem::OwnedBattleStatType() const {
    using enum Looting::StatType;
    if (antiStun) return AntiStun;
    if (antiCrit) return AntiCrit;
    if (antiDodge) return AntiDodge;
    if (antiCombo) return AntiCombo;
    if (antiRegen) return AntiRegen;
    if (antiLifeSteal) return AntiSteal;
    if (antiPoison) return AntiPoison;
    return None;
}

}  // namespace Runtime
