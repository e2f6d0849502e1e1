#pragma once
#include <functional>

#include "core/tables/features/InvestorConfig.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/tables/world/WorldUpgradeConfig.h"
#include "engine/task/Task.h"

namespace Runtime {

struct BalanceSettings {
    float TimeOneSecond = 1;  ///< real seconds before each simulated one
    int StageId = 1, WorldId = 1, VisualWorldId = 1;
    bool EnableOptimizeBuy = false;  ///< buy what pays for itself soon, instead of all that can be paid
    float OptimizeBuyTime = 1;       ///< how soon
    float EquipmentBuffValue = 0, MultiplyValue = 1;
    float TimeToAutoStop = 0;  ///< 0: never
    bool EnableUsingInvestor = false;
    float InvestorRateClaim = 1;
};

/// From this simulated second on, the buyer looks so far ahead.
struct SpecialInputData {
    float timeMilestone = 0, optimizeTime = 0;
    FIELDS(SpecialInputData, timeMilestone, optimizeTime)
};

/// A stage as its tables describe it.
struct BalanceStage {
    std::vector<StallConfigItem> stalls;
    std::vector<StallStarConfig> stars;
    std::vector<StageUpgradeConfigItem> upgrades;
    int64_t startGold = 0;
    InvestorConfigItem investor;
    DefaultConfigItem defaults;

    static engine::Task<BalanceStage> Load(BalanceSettings settings);  ///< fails when the tables lack any of it
};

/// Plays one stage as a pure economy, with an automatic buyer. It knows neither the player nor a screen.
class BalanceModel {
public:
    struct StallData {
        int StallId = 0;
        float ProduceTime = 0;
        double CurrentProduceTime = 0;
        engine::BigInt CurrentProfit, CurrentGoldGain, CurrentGoldUpgrade, UnlockedRequired;
        float BonusProfit = 1;
        int Star = 0, Level = 1;
        bool IsUnlocked = false;

        engine::BigInt GetGoldGainIncludeBonusProfit() const;
    };

    BalanceSettings Settings;
    std::vector<SpecialInputData> Schedule;  ///< where there is one, it replaces the horizon of the settings
    bool LogsPurchases = false;

    void Start(BalanceStage stage);
    bool RunUpdate(float deltaTime);  ///< false when the run is over
    std::string Summary() const;
    std::string TimeText() const;
    float OptimizeBuyTime() const;
    engine::BigInt IncomeOf(const StallData& stall) const;  ///< of one cycle
    bool IsClaimed(int upgradeId) const;
    float InvestorCycle() const { return Stage.investor.interval + Stage.investor.lifeTime; }

    // The run so far; only to be read.
    BalanceStage Stage;
    std::vector<StallData> Stalls;
    std::vector<int> ClaimedUpgrades;  ///< in the order bought
    int MaxLevel = 0;
    double Time = 0, InvestorTime = 0;
    engine::BigInt Gold, ProfitPerSecond, InvestorProfit, InvestorEarned;

private:
    enum class Round { BoughtNothing, Bought, SavesUp };

    const StallConfigItem& RowOf(const StallData& stall) const;
    void CalculateStallStats(StallData& stall) const;
    void AddLevelToStall(StallData& stall) const;
    float Multiplier() const { return (Settings.EquipmentBuffValue + 1) * Settings.MultiplyValue; }
    engine::BigInt CalculateProfitPerSecond() const;
    engine::BigInt CalculateProfitPerSecond(const StallData& stall) const;
    engine::BigInt CalculateDeltaProfitPerSecond(const StageUpgradeConfigItem& upgrade) const;
    engine::BigInt CalculateDeltaProfitPerSecond(StallData& stall) const;
    void Produce(float deltaTime);
    void VisitInvestor(float deltaTime);

    // BalanceBuyer.cpp
    void CheckBuy();
    bool TryPay(const engine::BigInt& price);
    bool PaysBack(const engine::BigInt& gain, const engine::BigInt& price) const;
    bool TryBuy(const StageUpgradeConfigItem& upgrade);
    Round UnlockStalls();
    Round BuyBestUpgrade();
    Round BuyBestLevel();
    bool BuyAllThatCanBePaid();
    Round SaveUpFor(const char* kind, int id, const engine::BigInt& gain) const;
};

}  // namespace Runtime
