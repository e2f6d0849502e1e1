#include "core/tables/features/ReturnRewardConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(ReturnRewardConfig);

void ReturnRewardConfig::Convert() {
    for (ReturnRewardConfigItem& item : items)
        for (ReturnRewardQuestByDays& day : item.questByDays) ConvertQuests(day.questConfigItem);
}

}  // namespace Runtime
