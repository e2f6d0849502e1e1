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
#include "gameplay/stage/Worlds.h"

namespace Runtime {
namespace {

struct NotificationCheckCanUnlockAnyUpgrade : NotificationCheck {
    NotificationCheckCanUnlockAnyUpgrade()
        : NotificationCheck(2, {MoneyType::Gold, MoneyType::GoldWorldEvent},
                            {FinishedPrepareStage, UpdatedUpgrade, UpdatedStallLevel}) {}

    bool IsDue() const override {
        const GameplayManager& game = Get<GameplayManager>();
        if (game.UpgradeConfigItems().empty() || !game.HasOpenStall())
            return false;  // none is sold before the first stall
        const MoneyType gold = game.IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold;
        return std::ranges::any_of(game.UpgradeConfigItems(), [&](const StageUpgradeConfigItem& upgrade) {
            return Owns(gold, upgrade.goldRequiredBigInt) && !game.IsCompletedUpgrade(upgrade.upgradeId);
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
            const engine::Ref<PlayerStallData> stall = game.TryGetStallData(row.stallId);
            return stall && stall->Level >= game.CurrentStallMaxLevel();
        };
        if (game.CurrentStallsConfig().empty() || !std::ranges::all_of(game.CurrentStallsConfig(), isAtTop))
            return false;
        if (game.CurrentStageIsFinal()) return game.IsInEventWorld() || HasWorldAfter(game.CurrentWorldId());
        return Owns(MoneyType::Gold, game.CurrentCompleteStageGoldRequired());
    }
};
NOTIFICATION_CHECK(CanUpgradeToNextStage, NotificationCheckCanUpgradeNextStage);

struct NotificationCheckVault : NotificationCheck {
    NotificationCheckVault() : NotificationCheck(1, {MoneyType::Gem}, {UpdatedVault}) {}

    virtual bool CanBuy(const VaultConfigItems& vaults, const VaultConfigItem& vault, int level) const = 0;

    engine::Task<bool> CheckUpdate(engine::Token) override {
        const engine::Ref<VaultConfig> table = co_await Get<DataConfigManager>().Load<VaultConfig>();
        co_return std::ranges::any_of(table->Data().items, [&](const VaultConfigItem& vault) {
            return CanBuy(table->Data(), vault, Player().PlayerVaultOperation->GetVaultLevel(vault.vaultId));
        });
    }
};

struct NotificationCheckCanUnlockVault : NotificationCheckVault {
    bool CanBuy(const VaultConfigItems&, const VaultConfigItem& vault, int level) const override {
        return level == 0 && Owns(MoneyType::Gem, vault.unlockPrice);
    }
};
NOTIFICATION_CHECK(UnlockVault, NotificationCheckCanUnlockVault);

struct NotificationCheckCanUpgradeVault : NotificationCheckVault {
    bool CanBuy(const VaultConfigItems& vaults, const VaultConfigItem& vault, int level) const override {
        return level >= 1 && level < vault.maxLevel && Owns(MoneyType::Gem, vaults.GetUpgradePrice(level + 1));
    }
};
NOTIFICATION_CHECK(UpgradeVault, NotificationCheckCanUpgradeVault);

}  // namespace
}  // namespace Runtime
