/*
 * Works out a pet's buff and experience needs from the base and step values of its rarity.
 */
#include "core/tables/characters/PetRarityConfig.h"

#include <cmath>

#include "core/config/TableTypes.h"
#include "core/tables/LevelCurves.h"

namespace Runtime {

TABLE(PetRarityConfig);

float PetRarityConfigItem::GetBuffProfit(int level) const {
    if (level <= 1) return baseBuffProfit;
    // Counts in percent, so that rounding lands on whole percents.
    float percent = baseBuffProfit * 100;
    for (int reached = 1; reached < level; ++reached) {
        const float grown = std::nearbyint(percent * buffProfitStep);
        // Rounding could swallow a small step, hence the forced extra percent. With a base of 0.1
        // and a step of 1.02, 10 grows to 10.2, rounds back to 10 and becomes 11, so level 2 gives
        // 0.11 and level 3 gives 0.12.
        percent = grown == percent ? grown + 1 : grown;
    }
    return percent / 100;
}

int PetRarityConfigItem::GetRequiredExpUpgradeToNext(int level) const {
    return level < 1 ? expRequiredUnlock : ExpToNextLevel(baseExp, expStep, level);
}

int PetRarityConfigItem::GetPreviousMileStoneUpgrade(int level) const { return ExpOfLevel(baseExp, expStep, level); }

}  // namespace Runtime
