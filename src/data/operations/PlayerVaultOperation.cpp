/*
 * Reads the vaults in the world document, a map from vault id to level that is created when
 * missing.
 */
#include "data/operations/PlayerVaultOperation.h"

#include "data/documents/PlayerWorldData.h"

namespace Runtime {

PlayerVaultOperation::PlayerVaultOperation(engine::Ref<PlayerWorldData> data) : _data(std::move(data)) {
    if (!_data->Vaults) _data->Vaults = decltype(_data->Vaults)::make();
}

// A vault without an entry has level 0.
int PlayerVaultOperation::GetVaultLevel(int vaultId) const {
    const int32_t* level = _data->Vaults.find(vaultId);
    return level ? *level : 0;
}

engine::Map<int32_t, int32_t> PlayerVaultOperation::GetVaultData() const { return _data->Vaults; }

// An entry counts as unlocked whatever its level: ids 2 and 5 give 5, an empty map gives 0.
int PlayerVaultOperation::GetHighestUnlockedVault() const {
    int highest = 0;
    for (const auto& [id, level] : _data->Vaults) highest = std::max(highest, id);
    return highest;
}

void PlayerVaultOperation::UnlockVault(const VaultConfigItem&) {}
void PlayerVaultOperation::IncreaseVaultLevel(const VaultConfigItem&) {}

}  // namespace Runtime
