#pragma once
#include <map>
#include <vector>

#include "core/tables/world/DefaultConfig.h"
#include "core/tables/world/StageInfo.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/tables/world/WorldUpgradeConfig.h"
#include "core/types/Products.h"
#include "core/types/Stats.h"

namespace Runtime {

class CharacterHelper;
class CharacterMain;
enum class EntityBuffSourceType : int32_t;
class EntityStatBig;
class IWorldOperation;
struct PlayerStallData;
class PlayerWorldEventOperation;
struct VaultConfig;

/// What the stalls of the running stage or event map cost and earn. It knows the saved world, the stage's tables and
/// whose stats count, but nothing of the map: `GameplayManager` fills it in.
class StallEconomy {
public:
    // Where the player is

    bool IsFirstStage() const;    ///< of the first world
    bool IsInEventOffer() const;  ///< on the event's map
    bool IsInEventWorld() const;
    MoneyType StageGold() const;  ///< what the stalls of this world earn
    MoneyType MapGold() const { return IsInEventOffer() ? MoneyType::GoldEventOffer : StageGold(); }
    int CurrentWorldId() const;
    int CurrentStageId() const;
    int CurrentVisualWorldId() const;
    const engine::Ref<IWorldOperation>& CurrentWorldOperation() const { return _currentWorldOperation; }

    const engine::Ref<Runtime::CharacterMain>& CharacterMain() const { return _characterMain; }
    const engine::Ref<Runtime::CharacterHelper>& CharacterHelper() const { return _characterHelper; }

    const DefaultConfigItem& DefaultConfig() const { return _defaultConfig; }
    const std::vector<StageUpgradeConfigItem>& UpgradeConfigItems() const { return _currentUpgradeConfigs; }
    const std::vector<StallConfigItem>& CurrentStallsConfig() const { return _currentStallsConfig; }
    const std::vector<StallStarConfig>& CurrentStarsConfig() const { return _currentStarsConfig; }
    int CurrentStallMaxLevel() const { return _currentStallMaxLevel; }
    const std::vector<StageInfo>& CurrentStagesInWorldConfig() const { return _currentStagesInWorldConfig; }

    // The stalls of a stage: StallEconomy.cpp

    struct StallChange {
        float bonusRatio = 0;  ///< by which its bonus profit grew
        int addedMachines = 0;
        bool starChanged = false;
    };
    bool IsCompletedUpgrade(int upgradeId) const;
    bool CompleteUpgrade(int upgradeId);
    engine::Ref<PlayerStallData> TryGetStallData(int stallId) const;
    void CheckAndAddStalls(bool isInitializedStage);
    engine::Ref<PlayerStallData> AddStall(int stallId);
    void CalculateProfitAndUpgradeGoldRequired(int stallId, const StallConfigItem& config);
    StallChange Calculate(int stallId, const StallConfigItem& config);
    /// Neither spends gold nor saves nor tells: that is the panel's.
    StallChange AddLevelToStall(int stallId, const StallConfigItem& config, int level);

    bool HasOpenStall() const;                ///< on the map that is played: until then nothing earns
    float GetBoostMultiplierProfit() const;   ///< of all boosts that were watched for or bought
    float GetGlobalMultiplierProfit() const;  ///< of each item that is served
    float GetGlobalMultiplierProduceFoodTime() const;
    bool IsEnableBoostProfit(NormalProductId productId) const;
    engine::BigInt CalculateGoldGainInSecond() const;  ///< at least 1
    engine::BigInt CalculateUnitToGivingGold() const;  ///< in which rewards are measured
    engine::BigInt CalculateUnitToGivingGoldEventMiniGame() const;
    double GetMainStatValue(Gameplay::StatType statType) const;
    float GetStageStat(Gameplay::StatType statType) const;  ///< the main character's with the helper's
    float GetOptimalPercent() const;
    int GetHighestProfitPerSecondStallId() const;  ///< 0: none earns

    bool IsJustOpened(int stallId, int machineIndex) const;
    void AddJustOpened(int stallId, int machineIndex);
    void RemoveJustOpened(int stallId, int machineIndex);
    bool IsDisplayingNewBox(int stallId, int machineIndex) const;
    void AddDisplayedBox(int stallId, int machineIndex);  ///< until the stage is built anew

    // Those of the event's map: EventOfferEconomy.cpp

    struct EventStallChange {
        engine::BigInt bonusRatio = 1;  ///< by which its bonus profit grew
        bool starChanged = false;
    };
    /// Neither spends gold nor saves nor tells: that is the panel's.
    EventStallChange AddLevelToStallEventOffer(int stallId, int levels);
    EventStallChange CalculateEventOfferStall(int stallId) const;
    void AutomateStallEventOffer(int stallId);  ///< costs nothing; the caller saves
    double GetGlobalMultiplierProduceFoodTimeEventOffer() const;
    double GetGlobalMultiplierProfitEventOffer() const;
    engine::BigInt CalculateGoldGainInSecondEventOffer(bool includeNotAutomated) const;  ///< at least 1

    engine::Ref<PlayerWorldEventOperation> WorldEventOperation;  ///< retired: none for players

protected:
    ~StallEconomy() = default;

    void CreateEventOfferStats(const VaultConfig& vaults);
    void BuffStatEventOffer(double value, Gameplay::StatType statType, StatModifyType modifyType,
                            EntityBuffSourceType source, int sourceId);
    void UpdateStatsFromManagersEventOffer();
    void CheckAndAddStallsEventOffer();
    void CalculateEventOfferStalls();

    engine::Ref<IWorldOperation> _currentWorldOperation;
    engine::Ref<Runtime::CharacterMain> _characterMain;
    engine::Ref<Runtime::CharacterHelper> _characterHelper;
    std::map<Gameplay::StatType, engine::Ref<EntityStatBig>> _eventOfferStats;

    DefaultConfigItem _defaultConfig;
    std::vector<StageUpgradeConfigItem> _currentUpgradeConfigs;
    std::vector<StallStarConfig> _currentStarsConfig;
    std::vector<StallConfigItem> _currentStallsConfig;
    int _currentStallMaxLevel = 0;
    std::vector<StageInfo> _currentStagesInWorldConfig;
};

}  // namespace Runtime
