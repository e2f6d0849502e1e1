#pragma once
#include "data/operations/Refusal.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerWorldData;
struct VaultConfigItem;

/// Lasting bonuses of the stalls, sold for gems. Callers save.
class PlayerVaultOperation : public engine::Shared {
public:
    explicit PlayerVaultOperation(engine::Ref<PlayerWorldData> data);

    bool IsUnlockedVault(int vaultId) const { return GetVaultLevel(vaultId) > 0; }
    int GetVaultLevel(int vaultId) const;  ///< 0 when not unlocked
    engine::Map<int32_t, int32_t> GetVaultData() const;
    int GetHighestUnlockedVault() const;

    int64_t PriceOfNextLevel(const VaultConfigItem& configItem) const;  ///< gems; the first level unlocks it
    Refusal WhyNotBuyLevel(const VaultConfigItem& configItem) const;
    Refusal BuyLevel(const VaultConfigItem& configItem);

    // What is bought. These take no price, and go beyond the highest level.
    void UnlockVault(const VaultConfigItem& configItem);
    Refusal IncreaseVaultLevel(const VaultConfigItem& configItem);  ///< refuses only one that isn't unlocked

private:
    engine::Ref<PlayerWorldData> _data;
};

}  // namespace Runtime
