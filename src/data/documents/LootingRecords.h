#pragma once
#include <tuple>

#include "core/types/LootingStats.h"
#include "core/types/Resources.h"
#include "engine/base/List.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// An extra battle stat of a gear item.
struct PlayerEffectStatData {
    Looting::StatType EffectStatType{};
    float EffectStatValue = 0;  ///< a fraction for percent stats

    static void describe(engine::Fields<PlayerEffectStatData>& f);
};

/// A gear item.
struct PlayerLootingEquipmentData : engine::Shared {
    int32_t Id = 0;  ///< slot × 1000 + number
    int32_t Level = 0;
    float Hp = 0;
    float Atk = 0;
    engine::List<PlayerEffectStatData> EffectStatsData = decltype(EffectStatsData)::make();
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;
    bool TurnOffVisual = false;  ///< worn but not drawn

    static void describe(engine::Fields<PlayerLootingEquipmentData>& f);
};

/// One level for all flags.
struct PlayerLootingFlagLevelData : engine::Shared {
    int32_t Level = 0;
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;

    static void describe(engine::Fields<PlayerLootingFlagLevelData>& f);
};

struct PlayerLootingFlagData : engine::Shared {
    int32_t Id = 0;
    engine::Ref<PlayerLootingFlagLevelData> OwnerLootingFlagLevelData;

    int32_t& Level() const { return OwnerLootingFlagLevelData->Level; }
    Runtime::RarityType& RarityType() const { return OwnerLootingFlagLevelData->RarityType; }
    int32_t& Stars() const { return OwnerLootingFlagLevelData->Stars; }

    static void describe(engine::Fields<PlayerLootingFlagData>& f);
};

/// An extra stat of a battle pet.
struct PlayerLootingPetStatData : engine::Shared {
    PlayerLootingPetStatData() = default;
    PlayerLootingPetStatData(Looting::StatType type, int32_t times)
        : StatType(type), NumberOfLevelUpdatedTimes(times) {}

    Looting::StatType StatType{};
    int32_t NumberOfLevelUpdatedTimes = 1;

    static void describe(engine::Fields<PlayerLootingPetStatData>& f);
};

/// A battle pet. Its further stats wake as its rarity grows.
struct PlayerLootingPetData : engine::Shared {
    int64_t Uid = 0;
    int32_t Id = 0;
    int32_t Level = 0;
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;
    int32_t ExpFeedCount = 0;   ///< toward the next level
    bool IsFuseLocked = false;  ///< never taken as material
    engine::Ref<PlayerLootingPetStatData> FirstStatData;
    engine::Ref<PlayerLootingPetStatData> SecondStatData;
    engine::Ref<PlayerLootingPetStatData> ThirdStatData;
    engine::Ref<PlayerLootingPetStatData> FourStatData;

    bool IsRarityStatDataUnlocked(Runtime::RarityType checkedRarityType, int checkRarityStars) const;
    /// The stat that a step of rarity unlocks.
    engine::Ref<PlayerLootingPetStatData> GetUnlockedRarityStatData(Runtime::RarityType checkedRarityType,
                                                                    int checkRarityStars) const;
    engine::List<engine::Ref<PlayerLootingPetStatData>> UnlockedStatsData() const;
    void UpdateRandomStatDataOnLevelUp() const;

    static void describe(engine::Fields<PlayerLootingPetData>& f);
};

struct PlayerLootingTacticalEquipmentData : engine::Shared {
    int32_t Id = 0;
    int32_t Level = 0;
    int32_t Fragments = 0;  ///< spare copies, spent to level up

    bool CanLevelUp() const { return Level < 100 && Fragments >= Level; }

    static void describe(engine::Fields<PlayerLootingTacticalEquipmentData>& f);
};

/// A stack of equal zombie pets.
struct PlayerLootingZombiePetData : engine::Shared {
    int64_t ZombieUid = 0;
    int32_t ZombieId = 0;
    int32_t Level = 0;
    int32_t CurrentExp = 0;
    bool IsNew = false;
    int32_t Number = 0;
    Runtime::RarityType RarityType{};
    int32_t EquippedSlotId = -1;

    /// Equal for two stacks that can become one.
    auto GetCheckDuplicateKey() const { return GetCheckDuplicateKey(CurrentExp); }
    std::tuple<int32_t, int32_t, int32_t> GetCheckDuplicateKey(int32_t checkExp) const {
        return {EquippedSlotId, checkExp, ZombieId};
    }

    static void describe(engine::Fields<PlayerLootingZombiePetData>& f);
};

/// When looting by itself stops.
struct PlayerLootingAutoLootSettingsData {
    int32_t crowbarNumber = 0;         ///< crates opened at once
    Runtime::RarityType rarityType{};  ///< the lowest that is kept
    int32_t stars = 0;
    bool matchAllSelectedSettings = false;
    bool matchPowerAndAllSelectedSettings = false;
    bool matchPowerOrAllSelectedSettings = false;
    bool isSpeedStatSelected = false;
    bool isComboStatSelected = false;
    bool isDodgeStatSelected = false;
    bool isRegenStatSelected = false;
    bool isCritStatSelected = false;
    bool isStealStatSelected = false;
    bool isStunStatSelected = false;
    bool isPoisonStatSelected = false;

    static void describe(engine::Fields<PlayerLootingAutoLootSettingsData>& f);
};

}  // namespace Runtime
