/*
 * Defines what callers hand to the looting windows when opening them. Each window has its own
 * type, even where two hold the same fields, so the data of one can't be passed for that of
 * another. The constructors with one required argument are explicit, so a bare number or enum
 * doesn't turn into window data unnoticed.
 */
#pragma once
#include <functional>

#include "app/ui/WindowData.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "core/types/LootingGear.h"
#include "core/util/CharacterLootingConstant.h"
#include "data/documents/LootingRecords.h"

namespace Runtime {

struct LootingPlayerStatsInfoModalData : IModalData {
    // Takes its own copy of the stats, so later changes to the fighter don't reach the open
    // window.
    explicit LootingPlayerStatsInfoModalData(LootingStats stats) : playerStatsDictionary(std::move(stats)) {}
    LootingStats playerStatsDictionary;  ///< of any fighter
};

struct LootingEquipmentRewardModalData : IModalData {
    using Gear = engine::Ref<PlayerLootingEquipmentData>;

    // The worn piece comes before the new one. Both have the same type, so the compiler won't
    // notice if they are swapped.
    LootingEquipmentRewardModalData(LootingEquipmentCostumeType type, Gear current, Gear fresh,
                                    std::function<void()> completed, bool showInfo = false)
        : type(type),
          currentPlayerEquipmentData(std::move(current)),
          newPlayerLootingEquipmentData(std::move(fresh)),
          completedHandleNewEquipmentAction(std::move(completed)),
          showInfo(showInfo) {}
    LootingEquipmentCostumeType type;
    Gear currentPlayerEquipmentData, newPlayerLootingEquipmentData;  ///< each may be empty
    std::function<void()> completedHandleNewEquipmentAction;         ///< once, however the window closes
    bool showInfo;                                                   ///< only the worn piece, and no choice
};

struct LootingEquipmentInfoModalData : IModalData {
    LootingEquipmentInfoModalData(engine::Ref<PlayerLootingEquipmentData> equipmentData, bool isPlayerEquipment)
        : equipmentData(std::move(equipmentData)), isPlayerEquipment(isPlayerEquipment) {}
    engine::Ref<PlayerLootingEquipmentData> equipmentData;
    bool isPlayerEquipment;  ///< false for a rival's
};

/// What a run of auto-loot has granted beside gear.
struct LootingAutoLootSkinsResultModalData : IModalData {
    // The order is duplicates, coins, tickets. All three are plain 64-bit numbers, so a mix-up
    // compiles.
    LootingAutoLootSkinsResultModalData(int64_t numberOfDuplicates, int64_t numberOfCoins, int64_t numberTicketGet,
                                        std::vector<int32_t> newSkinIds)
        : numberOfDuplicates(numberOfDuplicates),
          numberOfCoins(numberOfCoins),
          numberTicketGet(numberTicketGet),
          newSkinIds(std::move(newSkinIds)) {}
    int64_t numberOfDuplicates, numberOfCoins, numberTicketGet;
    std::vector<int32_t> newSkinIds;
};

struct FightSelectRewardModalData : IModalData {
    explicit FightSelectRewardModalData(bool isArena) : isArena(isArena) {}
    bool isArena;
};

struct LootingPetChestInfoModalData : IModalData {
    // Without a second argument the shop item is default-made, which is the case of a chest that
    // is only explained.
    explicit LootingPetChestInfoModalData(int32_t selectedPetChestId, ShopNormalConfigItem normalConfigItem = {})
        : selectedPetChestId(selectedPetChestId), normalConfigItem(std::move(normalConfigItem)) {}
    int32_t selectedPetChestId;
    ShopNormalConfigItem normalConfigItem;  ///< what sells the chest; empty where it is only explained
};

struct LootingSkinReviewModalData : IModalData {
    LootingSkinReviewModalData(int64_t numberOfCoins, bool isDuplicate, int32_t equipmentId)
        : numberOfCoins(numberOfCoins), isDuplicate(isDuplicate), equipmentId(equipmentId) {}
    // Carried apart from isDuplicate, so neither is derived from the other here.
    int64_t numberOfCoins;
    bool isDuplicate;
    int32_t equipmentId;
};

struct LootingSkinSetModalData : IModalData {
    LootingSkinSetModalData(int32_t skinSetId, int32_t setType, bool canEquip)
        : skinSetId(skinSetId), setType(setType), canEquip(canEquip) {}
    // Without this, a call such as (5, true, 2) would compile, turning true into step 1 and 2 into
    // true. The deleted overload matches it exactly, so the compiler refuses it.
    LootingSkinSetModalData(int32_t, bool, int32_t) = delete;  // swapped by mistake
    int32_t skinSetId;
    int32_t setType;  ///< the step of its bonus that is shown first
    bool canEquip;
};

// Names a whole slot type, whereas LootingSkinInfoModalData below names a single skin by its id.
struct LootingSkinTypeInfoModalData : IModalData {
    explicit LootingSkinTypeInfoModalData(LootingEquipmentCostumeType type) : type(type) {}
    LootingEquipmentCostumeType type;
};

struct LootingSkinInfoModalData : IModalData {
    explicit LootingSkinInfoModalData(int32_t equipmentId) : equipmentId(equipmentId) {}
    int32_t equipmentId;
};

struct LootingSkinTierInfoModalData : IModalData {
    explicit LootingSkinTierInfoModalData(SkinTierType tier) : tier(tier) {}
    SkinTierType tier;
};

}  // namespace Runtime
