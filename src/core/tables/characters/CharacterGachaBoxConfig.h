#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct CharaccterGachaBoxRateConfigItem {
    RarityType boxRarityType{};
    float boxRate = 0;  ///< a fraction; those of a box add up to 1
    FIELDS(CharaccterGachaBoxRateConfigItem, boxRarityType, boxRate)
};

struct SpecialCharacterId {
    int32_t specialCharacterId = 0;
    FIELDS(SpecialCharacterId, specialCharacterId)
};

struct ForceCharacterId {
    int32_t forceCharacterId = 0;
    FIELDS(ForceCharacterId, forceCharacterId)
};

/// A box of survivor cards.
struct CharacterGachaBoxConfigItem {
    int32_t gachaBoxId = 0;
    int32_t itemNumber = 0;
    int32_t bonusZombieHunt = 0, bonusTournamentPoint = 0;
    std::vector<CharaccterGachaBoxRateConfigItem> rates;
    std::vector<SpecialCharacterId> specialCharacterIds;  ///< may come although other boxes leave them out
    std::vector<ForceCharacterId> forceCharacterIds;      ///< when there are any, the box holds exactly these
    FIELDS(CharacterGachaBoxConfigItem, gachaBoxId, itemNumber, bonusZombieHunt, bonusTournamentPoint, rates,
           specialCharacterIds, forceCharacterIds)
};

struct CharacterGachaBoxConfig : engine::Table {
    std::vector<CharacterGachaBoxConfigItem> items;

    const CharacterGachaBoxConfigItem& GetData(int gachaBoxId) const { return RowAt(items, gachaBoxId); }
    FIELDS(CharacterGachaBoxConfig, items)
};

}  // namespace Runtime
