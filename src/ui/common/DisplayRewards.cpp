/*
 * Shows rewards to the player without adding them to any balance here. A single row of money or
 * giving gold flies as particles from the spawn position; anything else, or a request for the
 * popup, opens the modal for received items. Either way the outcome is sent as messages.
 */
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "data/operations/DataUtils.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/common/ReceivedItemsModal.h"

namespace Runtime {

void DataUtils::DisplayRewards(const ResourceRows& rewards, const engine::vec3& spawnPosition,
                               const RewardDisplay& how) {
    if (rewards.empty()) return;
    // The choice below counts merged rows, so several rewards that merge into one row can still
    // fly as particles.
    ResourceRows merged = ResourceDataExtenstions::MergeRewards({rewards});
    if (!how.ignoreSound) run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));

    const ResourceData& first = merged.front();
    const bool isMoney = first.resourceType == ResourceType::Money;
    if (merged.size() > 1 || how.shouldOpenPopup || (!isMoney && first.resourceType != ResourceType::GivingGold)) {
        // `first` refers into `merged`, which is moved away here, so it must not be read after
        // this in the branch.
        const auto data = engine::make<ReceivedItemsModalData>(std::move(merged), how.title);
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::RECEIVED_ITEMS, data));
        return;
    }
    const MoneyType money = isMoney ? MoneyType(first.resourceId) : MoneyType::Gold;
    engine::BigInt amount = first.resourceNumber;
    // Giving gold is counted in units: 3 of them at 500 gold each are shown as 1500.
    if (!isMoney) amount *= Get<GameplayManager>().CalculateUnitToGivingGold();
    WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{how.worldSpace, amount, spawnPosition, money, 0});
    WorldMessenger::Publish(UIScope{},
                            DisplayResourceParticleMessage{how.worldSpace, amount, money, spawnPosition, false});
}

}  // namespace Runtime
