#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// A pet that walks beside the main character.
struct PetConfigItem {
    int32_t petId = 0;
    RarityType startRarity{};  ///< of a granted pet, and of the eggs it hatches from
    float deliverFoodBonusProfit = 0;
    bool canDeliverFood = false;
    bool guestOrderInstant = false;
    float collectTipCooldown = 0;  ///< seconds; 0: it collects no tips
    float bonusProfitEachHiredWorker = 0;
    std::vector<StatBuffItem> buffs;
    FIELDS(PetConfigItem, petId, startRarity, deliverFoodBonusProfit, canDeliverFood, guestOrderInstant,
           collectTipCooldown, bonusProfitEachHiredWorker, buffs)
};

struct PetConfig : engine::Table {
    std::vector<PetConfigItem> _items;
    engine::Map<int32_t, PetConfigItem> map;

    /// A row of zeros for 0, which stands for an egg.
    const PetConfigItem& GetData(int petId) const { return petId == 0 ? EmptyRow<PetConfigItem>() : map.at(petId); }
    std::vector<PetConfigItem> GetPets(RarityType rarityType) const;
    void buildIndex() override;
    FIELDS(PetConfig, _items)
};

}  // namespace Runtime
