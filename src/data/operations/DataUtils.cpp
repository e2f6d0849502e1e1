#include "data/operations/DataUtils.h"

#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerWorldOperation.h"

namespace Runtime {

bool DataUtils::CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel,
                                              const PlayerWorldOperation& playerWorldOperation) {
    const std::pair current(playerWorldOperation.CurrentWorldId(), playerWorldOperation.CurrentStageId());
    const std::pair required(requiredWorldId, requiredStageId);
    if (current != required) return current > required;
    if (requiredStallId == 0) return true;
    const engine::Ref<PlayerStallData> stall = playerWorldOperation.TryGetStallData(requiredStallId);
    return stall && stall->Level >= requiredStallLevel;
}

void DataUtils::TriggerGoToLackResource(MoneyType, bool) {
    WorldMessenger::Publish(
        UIScope{},
        ShowToastMessage{LocalizationManager::GetLocalize(LocalizeKeys::KEY_NOT_ENOUGH_RESOURCE), ToastType::Err});
}

}  // namespace Runtime
