/*
 * Registers a quest's id, progress and MaxClaimed as saved; CanClaimed, RequireNumber and both
 * type fields are not registered here.
 */
#include "data/documents/PlayerQuestData.h"

namespace Runtime {

void PlayerQuestData::describe(engine::Fields<PlayerQuestData>& f) {
    f.saved<&PlayerQuestData::Id>("Id", "0", "id");
    f.saved<&PlayerQuestData::CurrentValue>("CurrentValue", "1", "current_value", engine::CloudForm::BigLenient);
    f.saved<&PlayerQuestData::MaxClaimed>("MaxClaimed", "2", "max_claimed");
}

}  // namespace Runtime
