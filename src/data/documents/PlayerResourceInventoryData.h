#pragma once
#include "core/resources/ResourceId.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/ResourceRecords.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// What the player owns in amounts, and the gear, pets and survivors of the stalls.
struct PlayerResourceInventoryData : BasePlayerComponent {
    engine::Map<uint32_t, engine::Ref<PlayerResourceData>> Resource =
        decltype(Resource)::make();  ///< by the raw value of a ResourceId
    engine::BigInt TotalGemEarned;
    int64_t EquipmentCurrentUid = 0;
    engine::Map<int64_t, engine::Ref<PlayerCostumeData>> Equipments;
    engine::Map<uint8_t, int64_t> EquippedEquipments;                          ///< uids by CostumePositionType
    engine::Map<int32_t, engine::Ref<PlayerCostumeBluePrintData>> BluePrints;  ///< by the costume they forge
    int64_t PetCurrentUid = 0;
    engine::Map<uint8_t, int64_t> EquippedPets;  ///< uids by PetPositionType
    engine::Map<int64_t, engine::Ref<PlayerPetData>> Pets;
    engine::Map<int32_t, int32_t> NumberOfGacha;  ///< opened, by box
    int32_t CurrentSkinId = 0;
    engine::List<int32_t> OwnedSkinIds;  ///< an older form of OwnedCharacters
    engine::Map<int32_t, engine::Ref<PlayerCharacterData>> OwnedCharacters;
    engine::Map<int32_t, int32_t> ClaimedFamilyRewards;  ///< levels by family

    // Whoever spends checks the amount first: nothing here stops at zero.
    void AddResource(ResourceId resourceId, const engine::BigInt& number);
    void RemoveResource(ResourceId resourceId, const engine::BigInt& number);
    engine::BigInt GetResource(ResourceId resourceId) const;
    void SetResource(ResourceId resourceId, const engine::BigInt& number);  ///< ignores a negative number

    static void describe(engine::Fields<PlayerResourceInventoryData>& f);
};

}  // namespace Runtime
