#pragma once
#include <vector>

#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerCostumeBluePrintData;
struct PlayerCostumeData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// Costumes and blueprints of the stalls' main character, and its looks. Equal copies of a costume always lie in one
/// stack; a copy that changes leaves its stack first. Callers save.
class PlayerCostumeOperation : public engine::Shared {
public:
    using Costumes = std::vector<engine::Ref<PlayerCostumeData>>;

    PlayerCostumeOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData> worldData);

    engine::Ref<PlayerCostumeData> TryGetData(int64_t uid) const;
    engine::Ref<PlayerCostumeBluePrintData> TryGetBlueprintData(int costumeId) const;
    engine::Ref<PlayerCostumeData> TryGetEquippedData(CostumePositionType position) const;
    engine::Map<uint8_t, int64_t> GetEquippedEquipments() const;  ///< uids by CostumePositionType

    Costumes GetAllEquipments() const;
    Costumes GetEquipments(CostumeType type, RarityType rarityAbove = RarityType::None) const;
    Costumes GetEquipmentsButNotEquipped(int costumeId) const;
    Costumes GetEquipmentsButIncludeEquipped(int costumeId) const;  ///< without stars
    Costumes GetEquipmentsButNotEquipped(CostumeType type, RarityType rarityType, int stars) const;
    Costumes GetEquipmentsButIncludeEquipped(CostumeType type, RarityType rarityType, int stars) const;
    std::vector<engine::Ref<PlayerCostumeBluePrintData>> GetBluePrints(CostumeType type) const;
    bool HasEquipment() const;
    bool HasCostume(int costumeId) const;
    bool HaveNewCostume(CostumeType type) const;
    /// The best that isn't worn, if the chef would bring more profit in it.
    engine::Ref<PlayerCostumeData> BetterCostume(CostumeType type) const;
    /// Whether some blueprint that the player has uses this costume up.
    bool IsFragmentOfABlueprint(int costumeId) const;

    /// Answers the stack that holds the new copies.
    engine::Ref<PlayerCostumeData> AddEquipment(int costumeId, int number, int level, bool publishEvent);
    void AddBlueprint(int costumeId, bool publishEvent);
    void TurnOffNewEquipment(engine::Ref<PlayerCostumeData> costume, bool triggerEvent);

    // Materials are listed once for each copy that is used up.
    /// The experience that they give. `blueprintMap` holds numbers by costume id, and may be none.
    int ExpOfMaterials(const Costumes& selectedCostumes, const engine::Map<int32_t, int32_t>& blueprintMap) const;
    struct Growth {
        int Levels = 0;      ///< counted on beyond the highest level
        float Progress = 0;  ///< from there to the next level, 0 to 1
    };
    static Growth GrowthBy(const PlayerCostumeData& costume, int exp);
    struct UpgradeAnswer {
        bool IsMaxLevel = false;
        int Levels = 0;  ///< counted on beyond the highest level
    };
    UpgradeAnswer Upgrade(int64_t uid, const Costumes& selectedCostumes,
                          const engine::Map<int32_t, int32_t>& blueprintMap);
    bool CanTierUp(const PlayerCostumeData& costume) const;
    struct TierUpAnswer {
        engine::Ref<PlayerCostumeData> Costume;  ///< none when there is no such costume
        Costumes UsedCostumes;
    };
    TierUpAnswer TierUp(int64_t uid, Costumes selectedCostumes);

    /// The costumes that the player may forge, the best first. Blueprints of others are only materials.
    static std::vector<int32_t> GetForgeableIds(CostumeType type);
    int CountCopiesForForge(int costumeId, bool includeEquipped) const;  ///< those without stars
    /// Whether the blueprint and all that it asks for are there, if need be after taking something off.
    bool HasAllToForge(int costumeId) const;
    /// Makes a costume from a blueprint and other costumes.
    void Forge(int costumeId);

    void Equip(int64_t costumeUid);
    void UnEquip(int64_t costumeUid, bool shouldNotCheckDuplicate, bool fireEvent);
    void EquipForTest(int costumeId);

    int CurrentSkinId() const;
    void ChangeSkin(int skinId, bool isFemale);

private:
    void NormaliseLoadedData();
    engine::Ref<PlayerCostumeData> Split(const engine::Ref<PlayerCostumeData>& stack);
    /// Puts equal copies together, into `priority` if it is one of them. Answers the stack that holds `searched`.
    engine::Ref<PlayerCostumeData> MergeDuplicates(const engine::Ref<PlayerCostumeData>& priority = {},
                                                   const engine::Ref<PlayerCostumeData>& searched = {});
    void Take(const engine::Ref<PlayerCostumeData>& stack, int number);
    int LevelUp(const engine::Ref<PlayerCostumeData>& costume, int exp);

    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
