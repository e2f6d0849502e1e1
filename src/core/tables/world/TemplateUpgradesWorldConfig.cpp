/*
 * Converts the upgrades and main quests of each template row after loading.
 */
#include "core/tables/world/TemplateUpgradesWorldConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(TemplateUpgradesWorldConfig);

void TemplateUpgradesWorldConfig::Convert() {
    // The reference is not const, so the helpers work on the table's own rows and not on copies.
    for (TemplateStageUpgradesConfigItem& item : items) {
        ConvertUpgrades(item.upgrades);
        ConvertQuests(item.mainQuests);
    }
}

}  // namespace Runtime
