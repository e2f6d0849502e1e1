#include "data/operations/world/PlayerVaultOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/RowMessages.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/QuestManager.h"

namespace Runtime {

PlayerVaultOperation::PlayerVaultOperation(engine::Ref<PlayerWorldData> data) : _data(std::move(data)) {
    if (!_data->Vaults) _data->Vaults = decltype(_data->Vaults)::make();
}

int PlayerVaultOperation::GetVaultLevel(int vaultId) const {
    const int32_t* level = _data->Vaults.find(vaultId);
    return level ? *level : 0;
}

engine::Map<int32_t, int32_t> PlayerVaultOperation::GetVaultData() const { return _data->Vaults; }

int PlayerVaultOperation::GetHighestUnlockedVault() const {
    int highest = 0;
    for (const auto& [id, level] : _data->Vaults) highest = std::max(highest, id);
    return highest;
}

void PlayerVaultOperation::UnlockVault(const VaultConfigItem& configItem) {
    int32_t& level = _data->Vaults[configItem.vaultId];
    level = std::max(level, 1);
    const auto unlocked =
        std::count_if(_data->Vaults.begin(), _data->Vaults.end(), [](const auto& vault) { return vault.second > 0; });
    Get<QuestManager>().UpdateQuests(QuestType::UnlockVault, 0, unlocked, {.setValue = true});
    WorldMessenger::Publish(VaultScope{}, UpdatedVaultItemMessage{configItem, true});
}

void PlayerVaultOperation::IncreaseVaultLevel(const VaultConfigItem& configItem) {
    int32_t* level = _data->Vaults.find(configItem.vaultId);
    if (!level) return;
    ++*level;
    WorldMessenger::Publish(VaultScope{}, UpdatedVaultItemMessage{configItem, false});
}

}  // namespace Runtime
