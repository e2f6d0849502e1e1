#pragma once
#include "core/tables/world/DefaultConfig.h"
#include "engine/bus/Hub.h"
#include "engine/scene/LayerMask.h"
#include "gameplay/actors/staff/Staff.h"

namespace Runtime {

struct CharacterFamilyDetailConfigItem;
class CharacterMain;
struct PlayerCostumeData;
struct PlayerPetData;
struct UpdatedEquipmentMessage;
struct UpdatedPetMessage;
struct VaultConfigItem;

struct MainCharacterData : CharacterData {
    MainCharacterData(WorkerRole role, const DefaultConfigItem& defaultConfig, float highOffset)
        : CharacterData(highOffset), role(std::move(role)), defaultConfig(defaultConfig) {}

    WorkerRole role;
    DefaultConfigItem defaultConfig;
};

/// A place beside the main character where one of its pets stands.
class CharacterMainPetTarget : public TargetPoint {
public:
    using TargetPoint::ProcessWhenReach;
    bool ProcessWhenReach(Pet& pet) override;
    FIELDS(CharacterMainPetTarget)
};

/// The player's own character. Works like others, and holds the stats that count for the whole stage.
class CharacterMain : public RoleWorker, public ITarget {
public:
    engine::Ref<BaseCharacter> Main() const override;
    int Id() const override { return 0; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;
    engine::Task<> ChangeToState(CharacterStateType state) override;
    engine::Object& Transform() const override { return object(); }

    /// Its pets come once the staff stand.
    engine::Task<> UpdateAfterInitStaffs();

    bool GuestOrderInstantly() const { return _guestOrderInstantly > 0; }
    float PercentProfitBuffedForWorkerHired() const { return _numberOfWorker * _percentBuffedForEachWorker; }
    const std::vector<engine::Ref<Pet>>& Pets() const { return _pets; }
    /// The free place on that side that is nearest to a point; the character itself when all are blocked.
    engine::Ref<ITarget> GetPetPositionTarget(PetPositionType positionType, const engine::vec3& checkCenter);

    // The buffs of one thing that the player owns.
    void BuffStatByVault(const VaultConfigItem& item);
    void BuffStatByFamily(const CharacterFamilyDetailConfigItem& family);
    void BuffStatByEquipment(const PlayerCostumeData& costume, CostumePositionType position);
    void RemoveBuffStatByEquipment(int costumeId, CostumePositionType position);
    void BuffStatByPet(const PlayerPetData& pet, PetPositionType position);
    void RemoveBuffStatByPet(const PlayerPetData& pet, PetPositionType position);
    void RemoveBuffStatByStaffCostume(int costumeId);

    static void describe(engine::Fields<CharacterMain>& f);

private:
    void Subscribe();
    void UpdateMoveSpeed() override;
    engine::Task<> Load3DVisual();
    void Wear(CostumePositionType position, int costumeId);  ///< 0: nothing
    void ReloadPets();

    // What the player owns lends it its stats: MainCharacterBuffs.cpp

    static StatsMap StartStats(float speed);
    void UpdateStatsFromVaults();
    void UpdateStatsFromEquipments();
    void UpdateStatsFromCharacterFamily();
    void UpdateStatsFromPets();
    void OnUpdatedEquipment(const UpdatedEquipmentMessage& message);
    void OnUpdatedPet(const UpdatedPetMessage& message);
    int WholePercentProfit() const;
    void CheckProfit();  ///< tells the player when it has changed

    engine::LayerMask checkMask;  ///< what blocks a pet's place
    std::vector<engine::Ref<CharacterMainPetTarget>> _petTargets;
    std::vector<engine::Ref<Pet>> _pets;
    int _guestOrderInstantly = 0;  ///< pets that make guests order at once
    float _percentBuffedForEachWorker = 0;
    float _numberOfWorker = 0;
    int _currentTotalProfit = 0;  ///< whole percents that were told last
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
