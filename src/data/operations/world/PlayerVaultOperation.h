#pragma once
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerWorldData;
struct VaultConfigItem;

/// Lasting bonuses of the stalls. Callers take the price first.
class PlayerVaultOperation : public engine::Shared {
public:
    explicit PlayerVaultOperation(engine::Ref<PlayerWorldData> data);

    bool IsUnlockedVault(int vaultId) const { return GetVaultLevel(vaultId) > 0; }
    int GetVaultLevel(int vaultId) const;  ///< 0 when not unlocked
    engine::Map<int32_t, int32_t> GetVaultData() const;
    int GetHighestUnlockedVault() const;
    void UnlockVault(const VaultConfigItem& configItem);
    void IncreaseVaultLevel(const VaultConfigItem& configItem);

private:
    engine::Ref<PlayerWorldData> _data;
};

}  // namespace Runtime
