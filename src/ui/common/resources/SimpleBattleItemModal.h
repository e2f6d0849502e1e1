#pragma once
#include <map>
#include <string>

#include "app/ui/WindowData.h"
#include "core/types/LootingStats.h"
#include "core/types/Resources.h"

namespace Runtime {

struct PlayerLootingEquipmentData;

/// One thing that is used in fights, with its stats: a flag, tactical gear, a piece of looting gear.
struct SimpleBattleItemModalData : IModalData {
    using Stats = std::map<Looting::StatType, float>;

    SimpleBattleItemModalData(std::string nameText, Stats statsValue, RarityType rarity, int32_t star)
        : nameText(std::move(nameText)), statsValue(std::move(statsValue)), rarity(rarity), star(star) {}
    explicit SimpleBattleItemModalData(const PlayerLootingEquipmentData& gear);

    std::string nameText;  ///< in the player's language
    Stats statsValue;
    RarityType rarity;
    int32_t star;
};

}  // namespace Runtime
