/*
 * Keeps the level of each vault in the player's world data and sells further levels for gems.
 * BuyLevel is the paid path: it asks WhyNotBuyLevel, takes the price, then hands over to
 * UnlockVault for a first level or IncreaseVaultLevel for a later one. Those two change the saved
 * level and publish it, and can be called without payment. A vault counts as unlocked from level
 * 1.
 */
#include "data/operations/world/PlayerVaultOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/RowMessages.h"
#include "core/tables/world/VaultConfig.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

PlayerVaultOperation::PlayerVaultOperation(engine::Ref<PlayerWorldData> data) : _data(std::move(data)) {
    if (!_data->Vaults) _data->Vaults = decltype(_data->Vaults)::make();
}

int PlayerVaultOperation::GetVaultLevel(int vaultId) const {
    const int32_t* level = _data->Vaults.find(vaultId);
    return level ? *level : 0;
}

engine::Map<int32_t, int32_t> PlayerVaultOperation::GetVaultData() const { return _data->Vaults; }

// The highest id, not the highest level. Ids are compared without looking at the level, and 0
// means that there are no entries.
int PlayerVaultOperation::GetHighestUnlockedVault() const {
    int highest = 0;
    for (const auto& [id, level] : _data->Vaults) highest = std::max(highest, id);
    return highest;
}

int64_t PlayerVaultOperation::PriceOfNextLevel(const VaultConfigItem& configItem) const {
    const int level = GetVaultLevel(configItem.vaultId);
    if (level < 1) return configItem.unlockPrice;
    // Prices are looked up by the level to be reached: a vault at level 3 asks for the price of
    // level 4.
    return Get<DataConfigManager>().GetData<VaultConfig>()->Data().GetUpgradePrice(level + 1);
}

Refusal PlayerVaultOperation::WhyNotBuyLevel(const VaultConfigItem& configItem) const {
    // Tested before the price, so no price is looked up beyond the highest level.
    if (GetVaultLevel(configItem.vaultId) >= configItem.maxLevel) return Refusal::AtTop;
    const PlayerResourceOperation& wallet = *Get<SaveLoadManager>().PlayerResourceOperation;
    return wallet.IsEnoughResource(MoneyType::Gem, PriceOfNextLevel(configItem)) ? Refusal::None : Refusal::CantPay;
}

Refusal PlayerVaultOperation::BuyLevel(const VaultConfigItem& configItem) {
    if (const Refusal refusal = WhyNotBuyLevel(configItem); refusal != Refusal::None) return refusal;
    // Read before anything changes, as it decides the spending source, the quest and the method
    // that raises the level.
    const bool isUnlocked = IsUnlockedVault(configItem.vaultId);
    // A free level skips the wallet, so no spending of 0 gems is recorded.
    if (const int64_t price = PriceOfNextLevel(configItem); price > 0)
        Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(
            MoneyType::Gem, price,
            isUnlocked ? ResourceSpendSourceType::LevelUpVault : ResourceSpendSourceType::UnlockVault,
            std::to_string(configItem.vaultId));
    if (isUnlocked) {
        Get<QuestManager>().UpdateQuests(QuestType::UpgradeVault, 0, 1);
        IncreaseVaultLevel(configItem);
    } else {
        UnlockVault(configItem);
    }
    return Refusal::None;
}

void PlayerVaultOperation::UnlockVault(const VaultConfigItem& configItem) {
    int32_t& level = _data->Vaults[configItem.vaultId];
    // A vault that already has a higher level keeps it, so unlocking twice does no harm to
    // progress.
    level = std::max(level, 1);
    const auto unlocked =
        std::count_if(_data->Vaults.begin(), _data->Vaults.end(), [](const auto& vault) { return vault.second > 0; });
    // The quest receives the full count of unlocked vaults as its value, not a step of 1, so a
    // repeated unlock doesn't count twice.
    Get<QuestManager>().UpdateQuests(QuestType::UnlockVault, 0, unlocked, {.setValue = true});
    WorldMessenger::Publish(VaultScope{}, UpdatedVaultItemMessage{configItem, true});
}

Refusal PlayerVaultOperation::IncreaseVaultLevel(const VaultConfigItem& configItem) {
    int32_t* level = _data->Vaults.find(configItem.vaultId);
    if (!level) return Refusal::NotOwned;
    ++*level;
    WorldMessenger::Publish(VaultScope{}, UpdatedVaultItemMessage{configItem, false});
    return Refusal::None;
}

}  // namespace Runtime
