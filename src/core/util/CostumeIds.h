/*
 * Splits costume and gear ids into type and number by integer arithmetic, and maps types to body
 * positions. Callers must know which set an id belongs to, as the id doesn't say.
 */
#pragma once
#include <cstdint>

#include "core/types/Actors.h"
#include "core/types/LootingGear.h"

namespace Runtime {

/// Costume and gear ids are type × 1000 + number; the number tells hats, glasses and both apart.
struct CostumeConfigExtensions {
    // Division drops the number: 3105 gives 3. The cast doesn't check that the enum has such a
    // value.
    static CostumeType GetCostumeType(int costumeId) { return CostumeType(costumeId / 1000); }
    static LootingEquipmentCostumeType GetLootingCostumeType(int costumeId) {
        return LootingEquipmentCostumeType(costumeId / 1000);
    }
    // 1150 passes; 1099 is below the range, and 1200 already counts as hat and glass.
    static bool IsMainGameGlass(int id) { return id / 1000 == 1 && id % 1000 >= 100 && id % 1000 <= 199; }
    static bool IsMainGameHatAndGlass(int id) { return id / 1000 == 1 && id % 1000 >= 200; }
    static bool IsLootingGameGlass(int id) { return id / 1000 == 3 && id % 1000 >= 100 && id % 1000 <= 199; }
    static bool IsLootingGameHatAndGlass(int id) { return id / 1000 == 3 && id % 1000 >= 200; }
    static CostumePositionType ConvertToCostumePositionType(LootingEquipmentCostumeType type);
};

struct CostumePositionTypeExtenstions {
    static CostumeType GetCostumeType(CostumePositionType position);
    static CostumePositionType GetCostumePositionType(CostumeType type);
};

}  // namespace Runtime
