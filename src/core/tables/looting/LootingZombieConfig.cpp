/*
 * Builds a map by id from the loaded rows and answers the lookups from it, so buildIndex has to
 * run before them.
 */
#include "core/tables/looting/LootingZombieConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingZombieConfig);

void LootingZombieConfig::buildIndex() { map = engine::indexRows(_items, &LootingZombieConfigItem::id); }

// Id 0 is answered before the map is asked, so it needs no row in the table.
const LootingZombieConfigItem& LootingZombieConfig::GetData(int petId) const {
    return petId == 0 ? EmptyRow<LootingZombieConfigItem>() : map.at(petId);
}

// Returns copies in the map's order, and an empty list when no zombie has the rarity.
std::vector<LootingZombieConfigItem> LootingZombieConfig::GetZombies(RarityType rarityType) const {
    std::vector<LootingZombieConfigItem> zombies;
    for (const auto& [id, zombie] : map)
        if (zombie.rarity == rarityType) zombies.push_back(zombie);
    return zombies;
}

std::vector<LootingZombieConfigItem> LootingZombieConfig::GetAllZombieConfigItems() const {
    std::vector<LootingZombieConfigItem> zombies;
    for (const auto& [id, zombie] : map) zombies.push_back(zombie);
    return zombies;
}

const LootingZombieConfigItem& LootingZombieConfig::GetRandomData() const { return RandomRow(map); }

}  // namespace Runtime
