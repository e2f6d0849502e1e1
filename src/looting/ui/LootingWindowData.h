#pragma once
#include "app/ui/WindowData.h"
#include "core/tables/shop/ShopNormalConfig.h"

namespace Runtime {

struct LootingPetChestInfoModalData : IModalData {
    explicit LootingPetChestInfoModalData(int32_t selectedPetChestId, ShopNormalConfigItem normalConfigItem = {})
        : selectedPetChestId(selectedPetChestId), normalConfigItem(std::move(normalConfigItem)) {}
    int32_t selectedPetChestId;
    ShopNormalConfigItem normalConfigItem;  ///< what sells the chest; empty where it is only explained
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
