/*
 * Describes the opponents that the game makes up: how likely each is to appear, how far it may
 * differ from the player, and which skins and gear sets it has to choose from. PVPFakePlayerConfig
 * draws a row by weight, and the row's own methods then pick a skin or find the entry for a slot
 * or an item. Single ids are wrapped in small types so that each list element has its own FIELDS.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/tables/pvp/EquipmentId.h"
#include "core/types/LootingGear.h"

namespace Runtime {

struct PVPFakeSkinId {
    int32_t skinId = 0;
    FIELDS(PVPFakeSkinId, skinId)
};

// The differences for one gear slot. GetEquipmentData searches by gearSlotType, and the first
// entry counts if a slot is listed twice.
struct FakeEquipmentData {
    LootingEquipmentCostumeType gearSlotType{};
    int32_t gearRarityOffset = 0, gearLevelOffset = 0, gearMinLevel = 0;
    FIELDS(FakeEquipmentData, gearSlotType, gearRarityOffset, gearLevelOffset, gearMinLevel)
};

// The differences for one tactical item, found by tacticalId in the same way.
struct FakeTacticalEquipmentData {
    int32_t tacticalId = 0, tacticalLevelOffset = 0, tacticalMinLevel = 0;
    FIELDS(FakeTacticalEquipmentData, tacticalId, tacticalLevelOffset, tacticalMinLevel)
};

// Has the same shape as FakeWeakEquipmentSetId, but its id field has another name in FIELDS.
struct FakeStrongEquipmentSetId {
    int32_t strongSetId = 0;
    std::vector<EquipmentId> equipmentIds;
    FIELDS(FakeStrongEquipmentSetId, strongSetId, equipmentIds)
};

struct FakeWeakEquipmentSetId {
    int32_t weakSetId = 0;
    std::vector<EquipmentId> equipmentIds;
    FIELDS(FakeWeakEquipmentSetId, weakSetId, equipmentIds)
};

/// How an opponent that the game makes up differs from the player. Offsets are the largest differences.
struct PVPFakePlayerConfigItem {
    int32_t botId = 0;
    float appearRate = 0;  ///< weight
    int32_t eloOffset = 0, levelOffset = 0;
    // Must hold at least one entry, as GetRandomSkinId has nothing to pick from an empty list.
    std::vector<PVPFakeSkinId> skinIds;
    int32_t flagLevelOffset = 0, flagMinLevel = 0, flagRarityOffset = 0;
    int32_t petLevelOffset = 0, petMinLevel = 0, petRarityOffset = 0;
    std::vector<FakeEquipmentData> equipmentsData;
    std::vector<FakeTacticalEquipmentData> tacticalsData;
    std::vector<FakeStrongEquipmentSetId> strongSetIds;
    std::vector<FakeWeakEquipmentSetId> weakSetIds;

    int GetRandomSkinId() const;
    /// Asking for a slot or an item that the row lacks is a mistake of the table.
    const FakeEquipmentData& GetEquipmentData(LootingEquipmentCostumeType slot) const;
    const FakeTacticalEquipmentData& GetTacticalEquipmentData(int tacticalId) const;
    FIELDS(PVPFakePlayerConfigItem, botId, appearRate, eloOffset, levelOffset, skinIds, flagLevelOffset, flagMinLevel,
           flagRarityOffset, petLevelOffset, petMinLevel, petRarityOffset, equipmentsData, tacticalsData, strongSetIds,
           weakSetIds)
};

struct PVPFakePlayerConfig : engine::Table {
    std::vector<PVPFakePlayerConfigItem> items;

    // The result refers into items, so it is valid only while items is left unchanged.
    const PVPFakePlayerConfigItem& GetRandomData() const;
    FIELDS(PVPFakePlayerConfig, items)
};

}  // namespace Runtime
