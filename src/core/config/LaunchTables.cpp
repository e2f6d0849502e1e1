/*
 * Lists the design tables needed from the start and loads them into `DataConfigManager`. `Load`
 * turns each short name into a full address, looks up its type and collects one load per type
 * found, then waits for them together. Tables whose address ends in a world, event or data set
 * aren't listed, as their names are only known later.
 */
#include "core/config/LaunchTables.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"

namespace Runtime {
namespace {

// Short names without the prefix that `Load` puts in front. A misspelt name finds no type and is
// skipped without a word, so it shows only when `GetData` returns none.
constexpr const char* NAMES[] = {
    // the stall world
    "TemplateInfoWorldConfig", "DefaultConfig", "HelperConfig", "DummyHelperConfig", "ReceiveStageRewardModeConfig",
    "UnlockFeatureConfig", "CurrencyGuideConfig",
    // costumes, survivors, pets
    "CostumeConfig", "CostumeRarityConfig", "CostumeForgeConfig", "CharacterConfig", "CharacterFamilyConfig",
    "CharacterLevelUpConfig", "PetConfig", "PetRarityConfig",
    // looting and arena
    "LootingTacticalEquipmentConfig", "LootingTacticalChestConfig", "LootingTacticalChestAdsConfig",
    "LootingCharacterLevelConfig", "LootingBoxLevelConfig", "LootingBoxCharmLevelConfig", "LootingBoxLevelUpConfig",
    "LootingSkinSetConfig", "LootingRarityEquipmentConfig", "LootingEquipmentConfig", "LootingPetChestConfig",
    "LootingPetConfig", "LootingRarityPetConfig", "LootingPetLevelConfig", "LootingFlagConfig",
    "LootingRarityFlagConfig", "LootingEnemyConfig", "LootingZombieConfig", "LootingZombieRarityConfig",
    "ArenaItemPackConfig", "FightRewardsConfig", "MasterRewardsBattleRankConfig", "PVPFakePlayerConfig",
    "DailyRewardsBattleRankConfig", "SeasonalRewardsBattleRankConfig",
    // shop
    "IAPConfig", "SubscriptionIAPConfig", "LoopOfferIAPConfig", "ShopNormalConfig", "ShopBoostProfitConfig",
    "ShopIntervalRewardsConfig", "FlashPacksConfig", "ExclusivePacksConfig", "PiggyBankConfig", "UpsaleConfig",
    "HiddenStashConfig", "VipConfig",
    // rewards and tasks
    "OnlineStreakRewardsConfig", "LuckyDrawNewConfig", "ClaimHoursConfig", "SevenDaysRewardsConfig",
    "LoopBattlePassConfig", "DailyTasksConfig", "ReturnRewardConfig", "OnboardQuestConfig", "BattlePassConfig",
    "AchievementConfig",
    // events
    "OnboardEventConfig", "IntervalActivityEventConfig", "IntervalTournamentEventConfig", "BoatBreakerEventConfig",
    "EasterEggEventConfig", "SlotMachineEventConfig", "ZombieHuntEventConfig", "ZombieZoneConfig",
    "MiniEventBattlePassConfig", "MiniEventLuckyWheelConfig", "SpecialEventOfferConfig", "RushEventConfig",
    "RushShopEventConfig",
    // what the home screen would wait for, a frame each
    "VaultConfig", "RatingTriggerConfig", "InvestorConfig", "LoopAdsOfferConfig", "ChestConfig", "StageChestConfig",
    "CharacterGachaBoxConfig", "ConversationTutConfig"};

}  // namespace

// The span points into the constant array, so it stays valid for the whole run.
std::span<const char* const> LaunchTables::Names() { return NAMES; }

engine::Task<> LaunchTables::Load() {
    std::vector<engine::Task<>> loads;
    // `Load` of the manager takes the type by reference and its coroutine keeps only that
    // reference, so the types found here have to live until the wait below is over.
    for (const char* name : NAMES) {
        // One without a type belongs to a feature that isn't there: nobody can ask for it.
        if (const TableType* type = TableTypes::Find(std::string("Runtime.DataConfig.") + name))
            loads.push_back(Get<DataConfigManager>().Load(*type));
    }
    // The tasks are moved in because this wait takes over their ownership; `loads` mustn't be used
    // afterwards.
    co_await engine::whenAll(std::move(loads));
}

}  // namespace Runtime
