// Upgrades, the next stage and the vaults.
#include <algorithm>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/world/VaultConfig.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageUpgradeSale.h"
#include "gameplay/stage/Worlds.h"

namespace Runtime {
namespace {

struct NotificationCheckCanUnlockAnyUpgrade : NotificationCheck {
    // Both gold currencies are listed because an upgrade may be paid in either, depending on the
    // world.
    NotificationCheckCanUnlockAnyUpgrade()
        : NotificationCheck(2, {MoneyType::Gold, MoneyType::GoldWorldEvent},
                            {FinishedPrepareStage, UpdatedUpgrade, UpdatedStallLevel}) {}

    bool IsDue() const override {
        // Asks the same WhyNot as a sale would, so price and other conditions are not repeated
        // here. A stage without upgrades gives false.
        return std::ranges::any_of(Get<GameplayManager>().UpgradeConfigItems(), [](const auto& upgrade) {
            return StageUpgradeSale::WhyNot(upgrade) == Refusal::None;
        });
    }
};
NOTIFICATION_CHECK(CanUnlockUpgrade, NotificationCheckCanUnlockAnyUpgrade);

struct NotificationCheckCanUpgradeNextStage : NotificationCheck {
    NotificationCheckCanUpgradeNextStage()
        : NotificationCheck(2, {MoneyType::Gold}, {UpdatedStallLevel, FinishedPrepareStage}) {}

    bool IsDue() const override {
        const GameplayManager& game = Get<GameplayManager>();
        const auto isAtTop = [&](const StallConfigItem& row) {
            // A stall with no saved data yet counts as not at the top, which keeps the whole check
            // off.
            const engine::Ref<PlayerStallData> stall = game.TryGetStallData(row.stallId);
            return stall && stall->Level >= game.CurrentStallMaxLevel();
        };
        // all_of is true for an empty range, so without the first test a stage with no stalls
        // loaded would count as complete.
        if (game.CurrentStallsConfig().empty() || !std::ranges::all_of(game.CurrentStallsConfig(), isAtTop))
            return false;
        // The last stage has no further price in gold: an event world is due at once, a normal one
        // only if another world follows.
        if (game.CurrentStageIsFinal()) return game.IsInEventWorld() || HasWorldAfter(game.CurrentWorldId());
        return Owns(MoneyType::Gold, game.CurrentCompleteStageGoldRequired());
    }
};
NOTIFICATION_CHECK(CanUpgradeToNextStage, NotificationCheckCanUpgradeNextStage);

// Base of both vault checks. The flag picks the vaults to look at: false for those still to be
// unlocked, true for those that can rise a level.
struct NotificationCheckVault : NotificationCheck {
    explicit NotificationCheckVault(bool isUnlocked)
        : NotificationCheck(1, {MoneyType::Gem}, {UpdatedVault}), _isUnlocked(isUnlocked) {}

    // Overrides CheckUpdate and not IsDue, because the table may have to be loaded first and that
    // takes a co_await. The save is read only after the wait, so the answer rests on its current
    // state.
    engine::Task<bool> CheckUpdate(engine::Token) override {
        const engine::Ref<VaultConfig> table = co_await Get<DataConfigManager>().Load<VaultConfig>();
        const PlayerVaultOperation& vaults = *Player().PlayerVaultOperation;
        co_return std::ranges::any_of(table->Data().items, [&](const VaultConfigItem& vault) {
            // Buying the first level and a later one pass the same test, so an affordable vault
            // lights exactly one of the two dots.
            return vaults.IsUnlockedVault(vault.vaultId) == _isUnlocked &&
                   vaults.WhyNotBuyLevel(vault) == Refusal::None;
        });
    }

    const bool _isUnlocked;
};

struct NotificationCheckCanUnlockVault : NotificationCheckVault {
    NotificationCheckCanUnlockVault() : NotificationCheckVault(false) {}
};
NOTIFICATION_CHECK(UnlockVault, NotificationCheckCanUnlockVault);

struct NotificationCheckCanUpgradeVault : NotificationCheckVault {
    NotificationCheckCanUpgradeVault() : NotificationCheckVault(true) {}
};
NOTIFICATION_CHECK(UpgradeVault, NotificationCheckCanUpgradeVault);

}  // namespace
}  // namespace Runtime
