/*
 * Builds the id index that PetConfig::GetData reads, and filters the pets by their start rarity.
 */
#include "core/tables/characters/PetConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(PetConfig);

void PetConfig::buildIndex() { map = engine::indexRows(_items, &PetConfigItem::petId); }

// Scans _items and not the map, so the pets keep their table order. The result holds copies and is
// empty when none match.
std::vector<PetConfigItem> PetConfig::GetPets(RarityType rarityType) const {
    std::vector<PetConfigItem> pets;
    for (const PetConfigItem& pet : _items)
        if (pet.startRarity == rarityType) pets.push_back(pet);
    return pets;
}

}  // namespace Runtime
