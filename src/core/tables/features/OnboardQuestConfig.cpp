#include "core/tables/features/OnboardQuestConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(OnboardQuestConfig);

void OnboardQuestConfig::Convert() {
    for (OnboardQuestConfigItem& item : items)
        for (OnboardQuestByDays& day : item.questByDays) ConvertQuests(day.questConfigItem);
}

}  // namespace Runtime
