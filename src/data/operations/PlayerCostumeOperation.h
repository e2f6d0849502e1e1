/*
 * Offers adding and looking up costumes over documents that it shares with their other holders, so
 * changes show there at once.
 */
#pragma once
#include "core/types/Actors.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerCostumeData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// Costumes and blueprints of the stalls' main character.
class PlayerCostumeOperation : public engine::Shared {
public:
    PlayerCostumeOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData> worldData);

    // Returns the stored entry itself, not a copy; with publishEvent off, the caller has to
    // announce the change.
    engine::Ref<PlayerCostumeData> AddEquipment(int costumeId, int number, int level, bool publishEvent);
    void AddBlueprint(int costumeId, bool publishEvent);

    int CurrentSkinId() const;
    engine::Map<int64_t, engine::Ref<PlayerCostumeData>> GetAllEquipments() const;
    engine::Map<uint8_t, int64_t> GetEquippedEquipments() const;  ///< uids by CostumePositionType
    // Null for an unknown uid, so check before use.
    engine::Ref<PlayerCostumeData> TryGetData(int64_t uid) const;
    engine::Ref<PlayerCostumeData> TryGetEquippedData(CostumePositionType position) const;

private:
    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
