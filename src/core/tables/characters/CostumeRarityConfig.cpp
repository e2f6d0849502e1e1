/*
 * Answers experience questions for one rarity step through the shared level curves, and finds the
 * step that follows on a tier-up.
 */
#include "core/tables/characters/CostumeRarityConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/LevelCurves.h"

namespace Runtime {

TABLE(CostumeRarityConfig);

int CostumeRarityConfigItem::GetRequiredExpUpgradeToNext(int level) const {
    return ExpToNextLevel(baseExp, expStep, level);
}

int CostumeRarityConfigItem::GetPreviousMileStoneUpgrade(int level) const {
    return ExpOfLevel(baseExp, expStep, level);
}

const CostumeRarityConfigItem& CostumeRarityConfig::GetNextRarityForTierUp(RarityType rarityType, int stars) const {
    // Checked first, so the step past the current rarity is computed just for rows that can rise.
    if (!GetData(rarityType, stars).canTierUp) return EmptyRow<CostumeRarityConfigItem>();
    // Stars run out at 2: 1 star leads to 2 stars of the same rarity, 2 stars to the next rarity
    // with 0.
    return stars >= 2 ? GetData(RarityType(int(rarityType) + 1), 0) : GetData(rarityType, stars + 1);
}

}  // namespace Runtime
