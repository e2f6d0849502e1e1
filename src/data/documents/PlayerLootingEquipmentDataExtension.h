#pragma once
#include "data/documents/LootingRecords.h"
#include "data/documents/PVPPlayer.h"

namespace Runtime {

struct PlayerLootingEquipmentDataExtension {
    /// A piece of an arena profile, as slots and the gear window show it.
    static engine::Ref<PlayerLootingEquipmentData> Convert(const PVPPlayerEquipmentData& piece) {
        const auto gear = engine::make<PlayerLootingEquipmentData>();
        gear->Id = piece.Id;
        gear->Level = piece.Level;
        gear->Hp = piece.Hp;
        gear->Atk = piece.Atk;
        if (piece.EffectStatsData) gear->EffectStatsData = piece.EffectStatsData;
        gear->RarityType = piece.RarityType;
        gear->Stars = piece.Stars;
        gear->TurnOffVisual = piece.TurnOffVisual;
        return gear;
    }
};

}  // namespace Runtime
