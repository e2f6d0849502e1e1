/*
 * Formats loot chances and costume profit bonuses as percent texts, rounding them on the way, so
 * callers pass plain values.
 */
#include "ui/rewards/storage/RateWords.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "engine/number/Round.h"
#include "engine/text/Format.h"
#include "looting/CharacterLootingExtensions.h"

namespace Runtime {

std::string RateText(float chance) {
    return engine::formatText("{0}%", CharacterLootingExtensions::RoundPercentFloat(chance));
}

std::string BestProfitText(RarityType rarity) {
    // GetBuffProfit gives a fraction: 3.0 at maxLevel becomes 300 and prints as "300%".
    const auto& row = Get<DataConfigManager>().GetData<CostumeRarityConfig>()->GetData(rarity, 0);
    return engine::formatText("{0}%", engine::roundEven(row.GetBuffProfit(row.maxLevel) * 100, 0));
}

}  // namespace Runtime
