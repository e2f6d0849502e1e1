/*
 * Draws a made-up opponent by weight and reads its parts: a random skin, and the offsets for a
 * gear slot or a tactical item. The lookups by slot and item throw when nothing matches instead of
 * returning an empty row.
 */
#include "core/tables/pvp/PVPFakePlayerConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/MathHelper.h"

namespace Runtime {

TABLE(PVPFakePlayerConfig);

// Needs a range that leaves out its upper bound, as size() itself is not a valid index.
int PVPFakePlayerConfigItem::GetRandomSkinId() const {
    return skinIds.at(size_t(engine::Random::range(0, int(skinIds.size())))).skinId;
}

const FakeEquipmentData& PVPFakePlayerConfigItem::GetEquipmentData(LootingEquipmentCostumeType slot) const {
    for (const FakeEquipmentData& data : equipmentsData)
        if (data.gearSlotType == slot) return data;
    throw std::out_of_range("no made-up gear for slot " + std::to_string(int(slot)));
}

const FakeTacticalEquipmentData& PVPFakePlayerConfigItem::GetTacticalEquipmentData(int tacticalId) const {
    for (const FakeTacticalEquipmentData& data : tacticalsData)
        if (data.tacticalId == tacticalId) return data;
    throw std::out_of_range("no made-up tactical item " + std::to_string(tacticalId));
}

const PVPFakePlayerConfigItem& PVPFakePlayerConfig::GetRandomData() const {
    std::vector<float> weights;
    // Pushed in the order of items, so the index drawn below points at the row that the weight
    // came from.
    for (const PVPFakePlayerConfigItem& item : items) weights.push_back(item.appearRate);
    return items.at(size_t(MathHelper::RandomChoiceFollowingDistribution(weights)));
}

}  // namespace Runtime
