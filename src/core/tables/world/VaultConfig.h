/*
 * Describes the vault's buffs and the price factor they share. VaultConfig wraps a single set,
 * reached through Data(), and that set finds a buff by its id or by the stat it changes.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"

namespace Runtime {

/// A lasting buff of the stall world that is bought with gems.
struct VaultConfigItem {
    int32_t vaultId = 0;
    Gameplay::StatType statType{};
    StatModifyType statModifyType{};
    int32_t maxLevel = 0;
    // Counts in full at level 1; the step comes in from level 2 on.
    float baseBuffValue = 0;
    float initBuffValue = 0;  ///< at level 0
    float buffValueStep = 0;
    bool isMultiplyStep = false;  ///< the step multiplies instead of adding
    int32_t unlockPrice = 0;      ///< gems
    bool isForMain = false, isForEvent = false;

    float GetBuffValue(int level) const;
    FIELDS(VaultConfigItem, vaultId, statType, statModifyType, maxLevel, baseBuffValue, initBuffValue, buffValueStep,
           isMultiplyStep, unlockPrice, isForMain, isForEvent)
};

struct VaultConfigItems {
    // One factor for the whole set: the upgrade price depends on the level, not on the buff.
    int64_t upgradePriceFactor = 0;
    std::vector<VaultConfigItem> items;

    const VaultConfigItem& GetVaultConfigItem(int vaultId) const {
        return FirstRow(items, &VaultConfigItem::vaultId, vaultId);
    }
    // Finds one buff only, so a second row with the same stat is reached by its vaultId.
    const VaultConfigItem& GetVaultConfigItem(Gameplay::StatType statType) const {
        return FirstRow(items, &VaultConfigItem::statType, statType);
    }
    int64_t GetUpgradePrice(int level) const;
    FIELDS(VaultConfigItems, upgradePriceFactor, items)
};

struct VaultConfig : engine::Table {
    std::vector<VaultConfigItems> data;

    // Throws std::out_of_range when the table has no entry.
    const VaultConfigItems& Data() const { return data.at(0); }
    FIELDS(VaultConfig, data)
};

}  // namespace Runtime
