/*
 * Runs the economy of one stage in steps of simulated time. Start fills the stalls from the
 * tables, and RunUpdate then lets the buyer spend, the stalls produce and the investor call. What
 * a stall earns is rebuilt from its table row, its level and the claimed upgrades, so the list of
 * claims must be right before the stats are counted. The estimates of gain use the same formulas,
 * and Summary puts the state into words.
 */
#include "devtools/balance/BalanceModel.h"

#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"
#include "engine/text/Format.h"
#include "gameplay/stage/StageTemplates.h"
#include "gameplay/stage/StallFormulas.h"

namespace Runtime {

using engine::BigInt;

BigInt BalanceModel::StallData::GetGoldGainIncludeBonusProfit() const {
    return MathHelper::MultiplyCeil(CurrentProfit, BonusProfit);
}

// Also serves as a reset when given an empty stage. The settings and the schedule stay, and they
// already count here, since the profit at the end uses the multiplier.
void BalanceModel::Start(BalanceStage stage) {
    Stage = std::move(stage);
    MaxLevel = HighestLevel(Stage.stars);
    Stalls.clear();
    ClaimedUpgrades.clear();
    Time = InvestorTime = 0;
    Gold = Stage.startGold;
    InvestorEarned = 0;
    for (const StallConfigItem& row : Stage.stalls) {
        StallData& stall = Stalls.emplace_back();
        stall.StallId = row.stallId;
        stall.ProduceTime = row.orderProduceTime;
        stall.CurrentProfit = row.baseGoldProfitBigInt;
        stall.CurrentGoldUpgrade = row.baseGoldUpgradeRequiredBigInt;
        stall.UnlockedRequired = row.unlockGoldRequiredBigInt;
    }
    // The buyer weighs its first unlock with this value, before any step has set it.
    ProfitPerSecond = CalculateProfitPerSecond();
}

bool BalanceModel::RunUpdate(float deltaTime) {
    if (Settings.TimeToAutoStop > 0 && Time >= Settings.TimeToAutoStop) return false;
    // Locked stalls count too, so the run goes on while one of them is below the highest level.
    // Without stalls this is true at once, and an empty model ends on its first step.
    if (std::ranges::none_of(Stalls, [this](const StallData& stall) { return stall.Level < MaxLevel; })) {
        engine::log::error(Summary());
        return false;
    }
    Time += deltaTime;
    // Buying comes before producing, so what a step earns can be spent in the next one at the
    // earliest. The profit is counted after both, and the investor's offer follows from it.
    CheckBuy();
    Produce(deltaTime);
    ProfitPerSecond = CalculateProfitPerSecond();
    VisitInvestor(deltaTime);
    return true;
}

void BalanceModel::Produce(float deltaTime) {
    for (StallData& stall : Stalls) {
        // The condition also advances the stall's clock, which stands still while the stall is
        // locked. With steps of 1 second and a cycle of 2.5, the stall pays at 3 seconds and
        // begins again from 0.
        if (!stall.IsUnlocked || (stall.CurrentProduceTime += deltaTime) < stall.ProduceTime) continue;
        const BigInt income = IncomeOf(stall);
        Gold += income;
        stall.CurrentGoldGain += income;
        stall.CurrentProduceTime = 0;  // time beyond the cycle is lost
    }
}

void BalanceModel::VisitInvestor(float deltaTime) {
    // Renewed at every step, not only at a visit, because the screen shows the current offer.
    InvestorProfit = MathHelper::Multiply(ProfitPerSecond, Stage.investor.profitFactor);
    if ((InvestorTime += deltaTime) <= InvestorCycle()) return;
    // The cycle begins again even if the investor is switched off or the draw goes against the
    // claim; a missed visit isn't made up for.
    InvestorTime = 0;
    if (!Settings.EnableUsingInvestor || engine::Random::value() > Settings.InvestorRateClaim) return;
    Gold += InvestorProfit;
    InvestorEarned += InvestorProfit;
}

// The last record in the list whose milestone has passed wins, so the schedule must be in rising
// order. With 30 from second 100 and 60 from second 500, the horizon is 30 at second 200 and 60 at
// 500. Before the first milestone the first record holds already.
float BalanceModel::OptimizeBuyTime() const {
    float horizon = Schedule.empty() ? Settings.OptimizeBuyTime : Schedule.front().optimizeTime;
    for (const SpecialInputData& record : Schedule)
        if (record.timeMilestone <= Time) horizon = record.optimizeTime;
    return horizon;
}

bool BalanceModel::IsClaimed(int upgradeId) const { return std::ranges::count(ClaimedUpgrades, upgradeId) > 0; }

// ---- Formulas

const StallConfigItem& BalanceModel::RowOf(const StallData& stall) const {
    return FirstRow(Stage.stalls, &StallConfigItem::stallId, stall.StallId);
}

// Starts afresh from the table row and applies the claims in the order bought, so calling it again
// changes nothing.
void BalanceModel::CalculateStallStats(StallData& stall) const {
    StallRates rates(RowOf(stall), stall.Level, Stage.stars, Stage.defaults);
    for (const int id : ClaimedUpgrades)
        rates.Apply(FirstRow(Stage.upgrades, &StageUpgradeConfigItem::upgradeId, id), stall.StallId);
    stall.Star = rates.star;
    stall.BonusProfit = rates.bonusProfit;
    stall.ProduceTime = rates.produceTime;
}

void BalanceModel::AddLevelToStall(StallData& stall) const {
    const LevelFactors factors(RowOf(stall), Stage.defaults);
    // The level rises first, since the price and the stats below are those of the new level. The
    // profit instead grows from its previous value, so levels must be added one at a time.
    ++stall.Level;
    stall.CurrentProfit = factors.ProfitAfter(1, stall.CurrentProfit);
    stall.CurrentGoldUpgrade = factors.PriceAt(stall.Level, RowOf(stall));
    CalculateStallStats(stall);
}

BigInt BalanceModel::IncomeOf(const StallData& stall) const {
    return MathHelper::Multiply(stall.GetGoldGainIncludeBonusProfit(), Multiplier());
}

static BigInt PlainProfitPerSecond(const BalanceModel::StallData& stall) {
    if (stall.ProduceTime <= 0) return 0;
    return MathHelper::Multiply(stall.GetGoldGainIncludeBonusProfit(), 1 / stall.ProduceTime);
}

BigInt BalanceModel::CalculateProfitPerSecond() const {
    BigInt sum;
    for (const StallData& stall : Stalls)
        if (stall.IsUnlocked && stall.StallId >= 1) sum += PlainProfitPerSecond(stall);
    // Never below 1, even while no stall is unlocked, so the first unlock can still seem worth
    // saving for.
    return std::max(MathHelper::Multiply(sum, Multiplier()), BigInt(1));
}

BigInt BalanceModel::CalculateProfitPerSecond(const StallData& stall) const {
    return MathHelper::Multiply(PlainProfitPerSecond(stall), Multiplier());
}

BigInt BalanceModel::CalculateDeltaProfitPerSecond(const StageUpgradeConfigItem& upgrade) const {
    using enum UpgradeType;
    // A target below 1 means all stalls, and the type has to agree: an upgrade for all that names
    // a single stall, or the reverse, counts as no gain.
    const bool isForAll = upgrade.target < 1;
    const bool isQuicker = upgrade.upgradeType == (isForAll ? DecreaseProduceTimeAll : DecreaseProduceTime);
    if (!isQuicker && upgrade.upgradeType != (isForAll ? BonusProfitAll : BonusProfit)) return 0;
    const float share = isQuicker ? 1 / upgrade.buffValue : upgrade.buffValue - 1;
    if (isForAll) return MathHelper::Multiply(CalculateProfitPerSecond(), share);
    const auto stall = std::ranges::find(Stalls, upgrade.target, &StallData::StallId);
    return stall == Stalls.end() ? 0 : MathHelper::Multiply(CalculateProfitPerSecond(*stall), share);
}

BigInt BalanceModel::CalculateDeltaProfitPerSecond(StallData& stall) const {
    // The level is tried on a copy, so the real stall keeps its level, profit and price.
    StallData raised = stall;
    AddLevelToStall(raised);
    const BigInt gain = CalculateProfitPerSecond(raised) - CalculateProfitPerSecond(stall);
    CalculateStallStats(stall);
    return gain;
}

// ---- Words

std::string BalanceModel::TimeText() const { return engine::formatInvariant("{0:F2}", Time); }

std::string BalanceModel::Summary() const {
    const auto flag = [](bool isOn) { return isOn ? "True" : "False"; };
    const auto brief = NumberExtensions::GetFormatNumber;
    std::string text;
    const auto line = [&](const char* pattern, const auto&... values) {
        text += engine::formatInvariant(pattern, values...) + "\n";
    };
    line("==== LOG TIME: {0} seconds ====\nCurrent Gold: {1}\nProfit/s: {2}\n----- Stalls Info -----", TimeText(),
         brief(Gold), brief(ProfitPerSecond));
    // Sorted as a copy, because the buyer goes through the model's own list in the order of the
    // tables.
    std::vector<StallData> stalls = Stalls;
    std::ranges::stable_sort(stalls, {}, &StallData::StallId);
    for (const StallData& stall : stalls)
        line("Stall {0} | Unlocked: {1} | Level: {2} | ProduceTime: {3} | Gain: {4} | UpgradeCost: {5} | Profit: {6}",
             stall.StallId, flag(stall.IsUnlocked), stall.Level, stall.ProduceTime, brief(stall.CurrentGoldGain),
             brief(stall.CurrentGoldUpgrade), IncomeOf(stall).toString());
    line("----- SETTINGS -----\nTimeOneSecond: {0}", Settings.TimeOneSecond);
    line("StageId: {0} | WorldId: {1} | VisualWorldId: {2}", Settings.StageId, Settings.WorldId,
         Settings.VisualWorldId);
    line("EnableOptimizeBuy: {0} | OptimizeBuyTime: {1}", flag(Settings.EnableOptimizeBuy), OptimizeBuyTime());
    line("EquipmentBuffValue: {0} | MultiplyValue: {1}", Settings.EquipmentBuffValue, Settings.MultiplyValue);
    line("TimeToAutoStop: {0}", Settings.TimeToAutoStop);
    line("EnableUsingInvestor: {0} | InvestorRateClaim: {1}", flag(Settings.EnableUsingInvestor),
         Settings.InvestorRateClaim);
    line("StartGold: {0} | StallMaxLevel: {1}", Stage.startGold, MaxLevel);
    std::string bought;
    // In the order bought, for example 3-1-7.
    for (const int id : ClaimedUpgrades) bought += (bought.empty() ? "" : "-") + std::to_string(id);
    return text + "Claimed Upgrades: " + (bought.empty() ? "None" : bought);
}

}  // namespace Runtime
