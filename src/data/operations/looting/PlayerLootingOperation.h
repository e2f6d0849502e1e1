#pragma once
#include <optional>
#include <vector>

#include "core/types/LootingGear.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/looting/LootingStatTotals.h"

namespace engine {
class BigInt;
}

namespace Runtime {

enum class IAPProductId : int32_t;
struct LootingBoxCharmLevelConfigItem;
struct LootingBoxLevelConfigItem;
struct LootingBoxLevelUpConfigItem;
struct LootingCharacterLevelConfigItem;
struct LootingEnemyConfigItem;
struct LootingEquipmentConfigItem;
struct LootingTacticalChestAdsLevelConfigItem;
struct LootingZombieRarityConfigItem;
struct PlayerLootingData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// What to leave out of the hero's stats or to swap, for windows that show what a thing is worth.
struct LootingStatOptions {
    bool withoutSkinSet = false;
    int32_t withSkinSetId = 0;  ///< counts in place of the worn sets
    int32_t withSkinSetType = 1;
    LootingEquipmentCostumeType withoutEquipmentType{};
    LootingEquipmentCostumeType selectSkinEquipmentType{};  ///< this slot counts the buffs of `selectSkinId`
    int32_t selectSkinId = 0;                               ///< below 1 for none
    int64_t withPetUid = 0;                                 ///< counts in place of the pet in use
    engine::Ref<PlayerLootingEquipmentData> withGear;       ///< counts in place of what its slot wears
    std::vector<int32_t> withSkins;                         ///< worn in place of those in their slots
};

/// One planned fusion of battle pets.
struct LootingPetFuseItemData {
    engine::Ref<PlayerLootingPetData> target, firstMaterial, secondMaterial;
};

/// What enhancing a tactical item did.
struct TacticalUpgradeData {
    int32_t equipmentId = 0, previousLevel = 0, currentLevel = 0;
    RarityType rarityType{};
    int32_t stars = 0;
};

/// All rules of the looting mode's saved state, one source for each theme. A rule counts its quests and tells the
/// `LootingScope`; `LootingUpgrades` sells, callers grant and save. Records that our tables don't know, from a save of
/// a newer game, stay in the document but are in no list and no total. Look-ups answer an empty reference for nothing.
/// `Better…` is the best of what the hero doesn't use, if he would be stronger with it.
class PlayerLootingOperation : public engine::Shared {
public:
    using Gear = engine::Ref<PlayerLootingEquipmentData>;
    using Pet = engine::Ref<PlayerLootingPetData>;
    using Zombie = engine::Ref<PlayerLootingZombiePetData>;
    using Flag = engine::Ref<PlayerLootingFlagData>;
    using Tactical = engine::Ref<PlayerLootingTacticalEquipmentData>;

    PlayerLootingOperation(engine::Ref<PlayerLootingData> lootingData, engine::Ref<PlayerWorldData> worldData,
                           engine::Ref<PlayerResourceInventoryData> resourceData);
    ~PlayerLootingOperation() override;

    // The hero, the bosses and the loot box: PlayerLootingOperation.cpp

    int LootingPlayerLevel() const;
    int CurrentLevelLootingTimes() const;  ///< experience within the level, in crates
    int GetMaxPlayerLevel() const;         ///< that the player's stage allows
    int MaxPlayerLevelCanReach() const;    ///< at all
    /// Names the stage that lifts the cap.
    const LootingCharacterLevelConfigItem& GetNextMaxPlayerLevelConfig() const;
    /// Its `requiredLootTime` is the length of the experience bar.
    const LootingCharacterLevelConfigItem& GetNextPlayerLevelConfigItem() const;
    bool AddPlayerExp(int exp);  ///< true for a new level: one at most, and the surplus is dropped

    int LootingEnemyIdNumber() const;  ///< the next boss, from 1
    LootingEnemyConfigItem GetCurrentEnemyConfigItem() const;
    void DefeatEnemy();
    void SetEnemyIdNumber(int enemyIdNumber);
    void DefeatedByEnemy();
    double GetRemainTimeToFightBoss() const;  ///< seconds; negative once passed
    bool CanFightBoss() const { return GetRemainTimeToFightBoss() <= 0; }
    void SkipAdsToFightBoss();

    int LootingBoxLevel() const;  ///< in force: a level-up that still runs doesn't count
    bool IsLootingBoxAtMaxLevel() const;
    bool IsLootingBoxLevelUp() const { return GetLootingBoxLevelUpRemainTime() > 0; }
    const LootingBoxLevelConfigItem& GetCurrentStateBoxLevel() const;      ///< the coming one during a level-up
    const LootingBoxLevelConfigItem& GetRealCurrentStateBoxLevel() const;  ///< the one in force
    double GetLootingBoxLevelUpRemainTime() const;                         ///< seconds; negative once passed
    void UpgradeLootingBoxLevel();                                         ///< starts the wait for the next level
    void LevelUpImmediateBoxLevel(int numberLevelUp);
    void SkipNowBoxLevelUp();
    void SkipAdsBoxLevelUp();

    IAPProductId GetCurrentSuitableIAPArenaItemOffer() const;  ///< a weapon better than all that is worn, or None
    const LootingBoxLevelUpConfigItem& GetCurrentSuitableIAPLootingBoxLevelUpOffer() const;  ///< or a row of zeros

    // Gear, auto-loot and the hero's stats: LootingGear.cpp

    engine::Map<uint8_t, Gear> GetLootingEquipmentsDictionaryData() const;  ///< by slot; the document's own
    Gear GetLootingEquipmentData(uint8_t slotIndex) const;
    std::vector<int32_t> GetEquippedEquipmentIds() const;
    static float GetEquipmentLootingDuration() { return 0.5f; }

    int HighestFoundGearLevel() const;  ///< of what crates drop at the hero's level

    // New gear; the player doesn't get it yet.
    Gear CreateNewLootingEquipmentData() const;  ///< what a crate drops
    Gear CreateNewLootingEquipmentData(int equipmentId, int level, RarityType rarity, int star,
                                       bool isRandom = true) const;
    Gear CreateNewLootingEquipmentData(int equipmentId, int level, RarityType rarity, int star, float hp, float attack,
                                       engine::List<PlayerEffectStatData> stats) const;
    /// Puts gear into its slot. Answers the charm coins for a skin that was owned already, if `reallyNewSkins`.
    int64_t AddLootingEquipment(Gear equipment, bool reallyNewSkins = false);
    /// `current` may be empty.
    float CalculateNewEquipmentCombatPowerDelta(const Gear& current, const Gear& fresh) const;

    bool IsInAutoLootMode = false;
    Runtime::PlayerLootingAutoLootSettingsData PlayerLootingAutoLootSettingsData() const;
    void UpdateAutoLootSettings(const Runtime::PlayerLootingAutoLootSettingsData& settings);
    /// Whether auto-loot stops for it: by the stored rarity and stats, combined as the mode in `settings` says.
    bool CheckNewLootingEquipmentMatched(const Gear& fresh,
                                         const Runtime::PlayerLootingAutoLootSettingsData& settings) const;

    LootingStats GetLootingPlayerStatsDictionary(const LootingStatOptions& options = {}) const;
    float GetCombatPower(const LootingStatOptions& options = {}) const;
    std::vector<WornSkinSet> GetCurrentSetsSkin() const;
    float GetStatBuffFromCharacters(Looting::StatType statType) const;  ///< without families

    // Skins and the charm that finds them: LootingSkins.cpp

    struct AddedSkins {
        int64_t Duplicates = 0;
        int64_t CharmCoins = 0;  ///< what the duplicates are worth; the caller grants them
        std::vector<int32_t> NewSkinIds;
        std::vector<int32_t> GivenSkinIds;  ///< each once, new or not
    };
    int LootingCurrentNumberToNextSkin() const;
    int LootingCurrentNumberToNextSkinRequired() const;
    int IncreaseCurrentNextToSkin(int number);  ///< counts crates; answers the skins that they earned
    std::vector<int32_t> CreateSkinBasedOnNumber(int number, bool isTut) const;
    AddedSkins GenerateSkins(int number, bool isTut);  ///< for so many crates
    AddedSkins AddSkins(const std::vector<int32_t>& skinIds);
    AddedSkins AddSkins(int skinId, int64_t number);
    AddedSkins AddSkinsByTier(SkinTierType tier, int64_t number);  ///< drawn from all of the tier

    int LootingBoxCharmLevel() const;
    bool IsLootingBoxCharmAtMaxLevel() const;
    const LootingBoxCharmLevelConfigItem& GetCurrentCharmLevel() const;
    void UpgradeLootingBoxCharmLevel();

    bool ClearNewSkins(LootingEquipmentCostumeType slot);  ///< true when one was marked
    int NumberOfNewSkins(LootingEquipmentCostumeType slot) const;
    int NumberOfOwnedSkins(LootingEquipmentCostumeType slot) const { return int(GetSkins(slot).size()); }
    std::vector<int32_t> GetSkins(LootingEquipmentCostumeType slot) const;
    bool IsOwnedSkin(int skinId) const;
    bool IsSkinInUsed(int skinId) const;
    std::vector<int32_t> GetAllLootingSetOwned() const;    ///< those of which every skin is owned
    std::vector<int32_t> GetUnwornSkins(int setId) const;  ///< those of the set that the player owns
    int BetterSkinSet() const;                             ///< to wear all that he owns of it; 0 for none
    void UseSkins(const std::vector<int32_t>& skinIds);    ///< on the pieces that are worn
    void SetVisualSkin(const Gear& equipment, bool turnOff);
    bool IsSkinHatVisualOff() const;
    void ToggleSkinHatVisual(bool turnOff);

    // Battle pets: LootingPets.cpp

    struct FedPet {
        int ExpTaken = 0;  ///< what the caller pays
        bool IsLevelUp = false;
    };
    bool GachaPet();  ///< counts a draw; true when it is the promised epic one
    int LootingPetChestEpicItemDrawNumber() const;
    bool CheckAndResetEpicPet();  ///< true when a new interval has cleared the count
    int64_t GetRemainTimeToResetEpicPet() const;

    Pet CreateNewLootingPetData(int petId, RarityType rarityType, int star);  ///< and adds it
    engine::List<Pet> GetLootingPetsData() const;
    Pet GetLootingPetData(int64_t petUid) const;
    int64_t EquippedPetUid() const;  ///< -1 for none
    Pet GetEquippedLootingPetData() const { return GetLootingPetData(EquippedPetUid()); }
    Pet BetterPet() const;
    CharacterPetInfo GetPetInfo() const;
    void EquipLootingPet(int64_t petUid);
    FedPet FeedPet(int64_t petUid, int exp, bool isFuse = false);
    int GetTotalExpFeededCount(const Pet& pet) const;
    /// False, and nothing changes, unless these are three different pets of the player's.
    bool FusePet(int64_t mainUid, int64_t firstUid, int64_t secondUid, RarityType fusedRarityType, int fusedStars,
                 bool firedEventChangePetNumber);
    std::vector<LootingPetFuseItemData> GetAutoFusedItems() const;
    /// A preview; no owned pet changes, and materials may still be missing.
    Pet CalculateNextPetAfterAutoFuse(const Pet& target, const Pet& firstMaterial, const Pet& secondMaterial) const;
    std::vector<Pet> AutoFusePets(const std::vector<LootingPetFuseItemData>& items);  ///< answers the fused ones

    // Zombie pets, in stacks of equal ones: LootingZombies.cpp

    struct FedZombie {
        bool IsMaxLevel = false;
        int Levels = 0;
    };
    std::vector<Zombie> ListLootingZombiePets() const;
    std::vector<Zombie> ListLootingZombiePetsButNotEquipped() const;
    Zombie TryGetLootingZombiePetData(int64_t zombieUid) const;
    Zombie TryGetEquippedLootingZombiePetData(uint8_t slotIndex) const;
    engine::Map<uint8_t, int64_t> GetDictEquippedZombie() const;  ///< uids by slot; the document's own
    int GetMaxZombieSlotCanEquipped() const;
    Zombie BetterZombie() const;
    bool IsZombieEquipped(int64_t zombieUid) const;
    bool IsLootingZombiePetEquipped(int64_t zombieUid) const { return IsZombieEquipped(zombieUid); }
    uint8_t GetEquippedZombieIndex(int64_t zombieUid) const;  ///< 0 also when it is in no slot
    bool HasNewPet() const;
    bool CanLevelUpZombiePet(const Zombie& zombie, const engine::BigInt& food) const;

    Zombie AddZombie(int zombieId, int number, int level, bool publishEvent);  ///< answers the stack that holds them
    void EquipZombiePet(uint8_t positionIndex, int64_t zombieUid);
    void UnequipZombiePet(int64_t zombieUid, bool shouldNotCheckDuplicate = false, bool fireEvent = true);
    FedZombie AddExpToZombie(int64_t zombieUid, int bonusExp);  ///< to one copy, which keeps the uid
    // The food that they sell for; each entry stands for one copy.
    int CalculateZombiesToConvertToExp(const std::vector<Zombie>& selectedZombies) const;
    int RemoveZombiesToConvertToExp(const std::vector<int64_t>& selectedZombieUids);

    // Flags, which share one level: LootingFlags.cpp

    engine::Ref<PlayerLootingFlagLevelData> GetGeneralLootingFlagData() const;
    RarityType FlagRarity() const;
    engine::List<Flag> GetLootingFlagsData() const;
    Flag GetLootingFlagData(int flagId) const;
    bool HasLootingFlagData(int flagId) const { return bool(GetLootingFlagData(flagId)); }
    int EquippedFlagId() const;  ///< -1 for none
    Flag GetEquippedLootingFlagData() const { return GetLootingFlagData(EquippedFlagId()); }
    Flag BetterFlag() const;
    void AddFlag(int flagId);
    void EquipLootingFlag(int flagId);
    void UpgradeLootingFlag(int upgradedLevel, RarityType upgradedRarityType, int upgradedStars);

    // Tactical items and their chest: LootingTacticals.cpp

    struct DrawnTacticals {
        bool IsChestLevelUp = false;
        std::vector<int32_t> Ids;  ///< in the order drawn
    };
    int LootingTacticalChestLevel() const;
    int LootingTacticalChestLevelExp() const;
    int LootingTacticalChestLegendItemDrawNumber() const;
    DrawnTacticals DrawTacticals(int number, bool fromAds);
    void IncreaseLootingTacticalChest();
    bool CheckAndResetLegendTactical();
    int64_t GetRemainTimeToResetLegendTactical() const;

    int CurrentDailyWatchedAdsTactical() const;
    int GetCurrentTacticalWatchedAds() const;  ///< ever
    const LootingTacticalChestAdsLevelConfigItem& GetCurrentTacticalAdsItem() const;
    const LootingTacticalChestAdsLevelConfigItem& GetNextTacticalAdsItem() const;
    double GetRemainTimeToWatchAdsTacticalDaily() const;
    bool ShouldWatchAdsTacticalByTimeCondition() const { return GetRemainTimeToWatchAdsTacticalDaily() <= 0; }
    bool CheckAndUpdateWatchAdsTactical();  ///< true when a new day has brought new ones

    engine::Map<int32_t, Tactical> GetLootingTacticalEquipments() const;
    engine::Map<uint8_t, int32_t> GetEquippedLootingTacticalEquipments() const;  ///< ids by slot; the document's own
    Tactical TryGetLootingTacticalEquipmentData(int id) const;
    Tactical TryGetEquippedLootingTacticalEquipmentData(uint8_t positionId) const;
    bool IsTacticalEquipped(int id) const;
    Tactical BetterTactical() const;
    uint8_t GetEquippedLootingTacticalEquipmentPosition(int id) const;   ///< 0 also when it is in no slot
    void AddLootingTacticalEquipments(const std::vector<int32_t>& ids);  ///< owned ones become fragments
    /// As far as its fragments pay; nothing when they pay for no level.
    std::optional<TacticalUpgradeData> UpgradeLootingTacticalEquipment(int id, bool publishedEvent);
    std::vector<TacticalUpgradeData> UpgradeAllTacticalEquipments();
    bool CanEnhanceAllTactical() const;  ///< true when there is any to enhance
    void EquipLootingTacticalEquipment(int id, uint8_t equippedPositionId);
    void UnequipLootingTacticalEquipment(int id);

private:
    void InitData();
    void InitFlags();
    void InitZombiePetData();
    LootingStatTotals::SurvivorLevels GetSurvivorLevels() const;
    void CheckAndUpdateDuplicates(const Zombie& prioritizeZombiePet = {});
    void SplitOffOtherCopies(const Zombie& zombie);
    int UpgradeZombie(const Zombie& zombie, int bonusExp, const LootingZombieRarityConfigItem& rarity);

    engine::Ref<PlayerLootingData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
};

}  // namespace Runtime
