/*
 * Spends the model's gold, once in each simulated step. CheckBuy repeats rounds: it unlocks
 * stalls, then, if optimizing, looks for the best upgrade and after it the best level, and buys
 * whatever it can pay when neither is found. A round that saves up ends the buying at once, so
 * that the gold is kept for its target. Prices are taken through TryPay, which leaves the gold
 * alone when it doesn't suffice.
 */
#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"
#include "devtools/balance/BalanceModel.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::BigInt;

void BalanceModel::CheckBuy() {
    for (;;) {
        const Round unlocks = UnlockStalls();
        if (unlocks == Round::SavesUp) return;
        Round best = Round::BoughtNothing;
        if (Settings.EnableOptimizeBuy) {
            best = BuyBestUpgrade();
            if (best == Round::BoughtNothing) best = BuyBestLevel();
        }
        if (best == Round::SavesUp) return;
        // The order of the conditions matters: the plain buying runs only when the optimizer found
        // nothing. A round that only unlocked a stall still leads to another, because the new
        // stall may now be worth a level.
        if (best == Round::BoughtNothing && !BuyAllThatCanBePaid() && unlocks == Round::BoughtNothing) return;
    }
}

bool BalanceModel::TryPay(const BigInt& price) {
    if (Gold < price) return false;
    Gold -= price;
    return true;
}

// The gain per second over the horizon must cover the price. With a gain of 5 and a horizon of 60
// seconds, a price of 300 passes and 301 doesn't.
bool BalanceModel::PaysBack(const BigInt& gain, const BigInt& price) const {
    return MathHelper::Multiply(gain, OptimizeBuyTime()) >= price;
}

bool BalanceModel::TryBuy(const StageUpgradeConfigItem& upgrade) {
    if (!TryPay(upgrade.goldRequiredBigInt)) return false;
    // The claim must be listed before the stats are counted, as these are rebuilt from the list.
    ClaimedUpgrades.push_back(upgrade.upgradeId);
    for (StallData& stall : Stalls)  // the target of one that hires is a worker, and may be no stall at all
        if (upgrade.target < 1 || upgrade.target == stall.StallId) CalculateStallStats(stall);
    return true;
}

BalanceModel::Round BalanceModel::UnlockStalls() {
    Round round = Round::BoughtNothing;
    for (StallData& stall : Stalls) {
        if (stall.IsUnlocked) continue;
        stall.IsUnlocked = TryPay(stall.UnlockedRequired);
        // Only the missing gold is weighed, against the profit of the last step. With a price of
        // 1000, 400 in hand, 10 per second and a horizon of 60, the missing 600 is just reached,
        // so nothing else is bought until then.
        if (stall.IsUnlocked)
            round = Round::Bought;
        else if (Settings.EnableOptimizeBuy && PaysBack(ProfitPerSecond, stall.UnlockedRequired - Gold))
            return Round::SavesUp;
    }
    return round;
}

BalanceModel::Round BalanceModel::BuyBestUpgrade() {
    const StageUpgradeConfigItem* chosen = nullptr;
    BigInt best;
    for (const StageUpgradeConfigItem& upgrade : Stage.upgrades) {
        if (IsClaimed(upgrade.upgradeId)) continue;
        const BigInt gain = CalculateDeltaProfitPerSecond(upgrade);
        // A gain of zero is never chosen, and of equal gains the earlier row wins. Whether the
        // gold suffices is not asked here: a choice that can't be paid yet becomes the target to
        // save for.
        if (gain <= best || !PaysBack(gain, upgrade.goldRequiredBigInt)) continue;
        best = gain;
        chosen = &upgrade;
    }
    if (!chosen || chosen->upgradeId < 1) return Round::BoughtNothing;
    return TryBuy(*chosen) ? Round::Bought : SaveUpFor("upgrade", chosen->upgradeId, best);
}

BalanceModel::Round BalanceModel::BuyBestLevel() {
    StallData* chosen = nullptr;
    BigInt best;
    for (StallData& stall : Stalls) {
        if (!stall.IsUnlocked || stall.Level >= MaxLevel) continue;
        const BigInt gain = CalculateDeltaProfitPerSecond(stall);
        if (gain <= best || !PaysBack(gain, stall.CurrentGoldUpgrade)) continue;
        best = gain;
        chosen = &stall;
    }
    if (!chosen || chosen->StallId < 1) return Round::BoughtNothing;
    if (!TryPay(chosen->CurrentGoldUpgrade)) return SaveUpFor("stall", chosen->StallId, best);
    AddLevelToStall(*chosen);
    return Round::Bought;
}

bool BalanceModel::BuyAllThatCanBePaid() {
    bool bought = false;
    for (const StageUpgradeConfigItem& upgrade : Stage.upgrades)
        if (!IsClaimed(upgrade.upgradeId) && TryBuy(upgrade)) bought = true;
    // A stall rises by one level at most in a round; CheckBuy comes back for more while something
    // was bought.
    for (StallData& stall : Stalls) {
        if (!stall.IsUnlocked || stall.Level >= MaxLevel || !TryPay(stall.CurrentGoldUpgrade)) continue;
        if (LogsPurchases)
            engine::log::warning(
                engine::formatInvariant("Level up Stall {0} from Level {1} to Level {2} with Cost: {3} at Time: {4} "
                                        "seconds | Current Gold: {5}",
                                        stall.StallId, stall.Level, stall.Level + 1,
                                        NumberExtensions::GetFormatNumber(stall.CurrentGoldUpgrade), TimeText(),
                                        NumberExtensions::GetFormatNumber(Gold)));
        AddLevelToStall(stall);
        bought = true;
    }
    return bought;
}

BalanceModel::Round BalanceModel::SaveUpFor(const char* kind, int id, const BigInt& gain) const {
    if (LogsPurchases)
        engine::log::warning(engine::formatInvariant("target for {0} {1} with deltaProfit second: {2}", kind, id,
                                                     NumberExtensions::GetFormatNumber(gain)));
    return Round::SavesUp;
}

}  // namespace Runtime
