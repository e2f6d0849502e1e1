/*
 * Switches stage objects on or off as upgrades are bought. Both components look at the completed
 * upgrades when initialized and then follow the upgrade messages until they are deinitialized. One
 * waits for a single upgrade or for enough of a group, and may first drop a box whose click
 * completes the unlocking. The other just sets its two lists of objects afresh whenever one of its
 * two upgrades is reported.
 */
#include "gameplay/upgrades/TriggeredByUpgrade.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(TriggeredByUpgrade);
COMPONENT(ToggleByUpgrade);

void TriggeredByUpgrade::Initialize() {
    // Id 0 means available from the start, with no upgrade to wait for. Ids of 0 or less subscribe
    // to nothing and leave the object's active state alone, unless a group is used.
    if (upgradeIdTrigger == 0 && !multipleUpgrade) isAvailable = true;
    if (upgradeIdTrigger <= 0 && !multipleUpgrade) return;
    // Drops earlier subscriptions, so that a second call does not make each message count twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(
        DataScope{}, [this](const UpdatedUpgradeMessage& m) { OnUpgrade(m.Upgrade.upgradeId); });
    CheckAndUpgradeTrigger(false);
}

void TriggeredByUpgrade::DeIntialize() { _subscriptions.dispose(); }

int TriggeredByUpgrade::CompletedUpgrades() const {
    const std::vector<int>& ids = upgradeIdsIncludeInTriggeredProcess;
    return int(
        std::count_if(ids.begin(), ids.end(), [](int id) { return Get<GameplayManager>().IsCompletedUpgrade(id); }));
}

void TriggeredByUpgrade::CheckAndUpgradeTrigger(bool firedEvent) {
    isAvailable = multipleUpgrade ? CompletedUpgrades() >= requiredNumberIfMultipleUpgrade
                                  : Get<GameplayManager>().IsCompletedUpgrade(upgradeIdTrigger);
    // Activated before the points below it are triggered; while unavailable, none of them is.
    object().setActive(isAvailable);
    if (!isAvailable) return;
    for (const Ref<ICanTriggered>& point : object().findAllBelow<ICanTriggered>()) point->Trigger(firedEvent);
}

// With ids 5, 7 and 9 and two required, buying 5 gives one and does nothing, 7 gives two and
// triggers, and 9 gives three and does not trigger again. This relies on the upgrade being
// recorded as completed before the message arrives.
void TriggeredByUpgrade::OnUpgrade(int upgradeId) {
    const std::vector<int>& ids = upgradeIdsIncludeInTriggeredProcess;
    // Of several upgrades only the one counts that makes them enough.
    const bool isTriggered =
        multipleUpgrade ? std::find(ids.begin(), ids.end(), upgradeId) != ids.end() &&
                              CompletedUpgrades() == requiredNumberIfMultipleUpgrade
                        : upgradeId == upgradeIdTrigger && Get<GameplayManager>().IsCompletedUpgrade(upgradeId);
    if (!isTriggered) return;
    // With a box, the object stays as it is until the click.
    if (shouldOpenedByBox)
        run(DropBox());
    else
        CheckAndUpgradeTrigger(true);
}

Task<> TriggeredByUpgrade::DropBox() {
    const Ref<Object> box =
        co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_NEW_BOX, true, Get<GameplayManager>().StageToken());
    box->setPosition(object().position());
    // The click comes later, so the handler holds a Ref and tests it before use instead of relying
    // on `this`.
    const Ref<TriggeredByUpgrade> self(this);
    box->get<NewBox>()->Initialize(NewBoxType::NEW_RECEIVE_POINT, [self]() -> Task<> {
        if (self) self->OnClickBox();
        return {};
    });
}

void TriggeredByUpgrade::OnClickBox() {
    // A tableCount of 0 or less still counts as one table for the quest.
    if (!notCountTable) Get<QuestManager>().UpdateQuests(QuestType::UnlockCustomerTable, 0, std::max(tableCount, 1));
    CheckAndUpgradeTrigger(true);
}

void ToggleByUpgrade::Initialize() {
    _subscription.dispose();
    _subscription +=
        WorldMessenger::Subscribe<UpdatedUpgradeMessage>(DataScope{}, [this](const UpdatedUpgradeMessage& m) {
            const int id = m.Upgrade.upgradeId;
            if (id == _enableUpgradeId || id == _disableUpgradeId) Refresh();
        });
    // Upgrades bought earlier send no new message, so the present state is applied at once.
    Refresh();
}

void ToggleByUpgrade::DeInitialize() { _subscription.dispose(); }

// Sets both lists from the completed upgrades rather than flipping them, so repeated calls give
// the same result.
void ToggleByUpgrade::Refresh() {
    const auto& world = Get<GameplayManager>().CurrentWorldOperation();
    for (const Ref<Object>& thing : _disables) thing->setActive(!world->IsCompletedUpgrade(_disableUpgradeId));
    for (const Ref<Object>& thing : _enables) thing->setActive(world->IsCompletedUpgrade(_enableUpgradeId));
}

}  // namespace Runtime
