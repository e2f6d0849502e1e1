/*
 * Works out the cards a level needs, from listed levels or a linear rule.
 */
#include "core/tables/characters/CharacterLevelUpConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CharacterLevelUpConfig);

int CharacterLevelUpConfigItem::GetCardRequired(int level) const {
    // Base 10 and step 5 make level 3 need 10 + 5 × 2 = 20.
    if (customLevelRequireds.empty()) return int(baseCardRequired + cardRequiredStep * float(level - 1));
    const CustomLevelRequiredConfigItem& last = customLevelRequireds.back();
    if (last.customLevel >= level) return RowAt(customLevelRequireds, level).customCardRequired;
    // Past the list, growth goes on from its last row: 40 cards at level 5 and step 10 make 60 at
    // level 7.
    return int(cardRequiredStep * float(level - last.customLevel) + float(last.customCardRequired));
}

}  // namespace Runtime
