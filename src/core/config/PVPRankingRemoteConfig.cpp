/*
 * Supplies the arena's built-in rules and the two calculations based on them: a matching score
 * from elo and power, and the division of an opponent pool. The `describe` functions tie the
 * fields to the snake-case names of the remote value.
 */
#include "core/config/PVPRankingRemoteConfig.h"

#include <algorithm>
#include <cmath>

#include "core/util/MathHelper.h"

namespace Runtime {

// The rows are filled by position, so they have to follow the field order of their structs. The
// power ranges join without gaps and end at 300000, the power limit of the first rank.
PVPRankingRemoteConfig PVPRankingRemoteConfig::GetDefault() {
    return {.PowerFactor = 5,
            .PowerRate = 0.3f,
            .EloRate = 0.7f,
            .NumberAvgCount = 50,
            .HigherMMSOpponentCount = 7,
            .LowerMMSOpponentCount = 3,
            .Ranks = {{1, 100, 0.3f, 0, 300000},
                      {2, 100, 0.3f, 0, 0},
                      {3, 100, 0.3f, 0.1f, 0},
                      {4, 100, 0.2f, 0.3f, 0},
                      {5, 200, 0.1f, 0.4f, 0},
                      {6, 250, 0, 0.5f, 0}},
            .FirstRankPowerRanges = {{0, 10000}, {10001, 100000}, {100001, 300000}}};
}

// With the defaults, elo 1000 and power 100000 give 5 * 1.5 + 700 = 707.5 before truncation. The
// logarithm makes ten times the power worth just 1.5 points more. Power below 2 counts as zero,
// since the logarithm of zero or less isn't a finite number.
int PVPRankingRemoteConfig::CalculateMMS(int elo, int64_t power) const {
    const float ofPower = power < 2 ? 0 : std::log10(float(power)) * (PowerRate * PowerFactor);
    return MathHelper::Truncate(ofPower + EloRate * float(elo));
}

std::pair<int, int> PVPRankingRemoteConfig::GetOpponentPoolSplit(int poolSize) const {
    const int total = HigherMMSOpponentCount + LowerMMSOpponentCount;
    // Both counts are zero when the remote value lacks them; this avoids the division by zero.
    if (total < 1) return {poolSize, 0};
    const float share = float(poolSize) * float(HigherMMSOpponentCount) / float(total);
    // Halves go to the even number in the usual rounding mode: at 7 to 3, a pool of 5 gives 3.5
    // and so 4 and 1, a pool of 15 gives 10.5 and so 10 and 5. The inner `max` keeps the upper
    // bound from falling below the lower, which `clamp` doesn't allow.
    const int higher = std::clamp(int(std::nearbyint(share)), 0, std::max(poolSize, 0));
    return {higher, poolSize - higher};
}

void PVPRankingRemote::describe(engine::Fields<PVPRankingRemote>& f) {
    f.saved<&PVPRankingRemote::RankId>("RankId", "rank_id");
    // The outer name is "number_player", not the snake-case form of the field.
    f.saved<&PVPRankingRemote::NumberOfPlayer>("NumberOfPlayer", "number_player");
    f.saved<&PVPRankingRemote::PercentUp>("PercentUp", "percent_up");
    f.saved<&PVPRankingRemote::PercentDown>("PercentDown", "percent_down");
    f.saved<&PVPRankingRemote::MaxPower>("MaxPower", "max_power");
}

void PVPPowerRange::describe(engine::Fields<PVPPowerRange>& f) {
    f.saved<&PVPPowerRange::MinPower>("MinPower", "min_power");
    f.saved<&PVPPowerRange::MaxPower>("MaxPower", "max_power");
}

void PVPRankingRemoteConfig::describe(engine::Fields<PVPRankingRemoteConfig>& f) {
    using Config = PVPRankingRemoteConfig;
    f.saved<&Config::PowerFactor>("PowerFactor", "power_factor");
    f.saved<&Config::PowerRate>("PowerRate", "power_rate");
    f.saved<&Config::EloRate>("EloRate", "elo_rate");
    f.saved<&Config::NumberAvgCount>("NumberAvgCount", "number_avg_count");
    f.saved<&Config::HigherMMSOpponentCount>("HigherMMSOpponentCount", "higher_mms_opponent_count");
    f.saved<&Config::LowerMMSOpponentCount>("LowerMMSOpponentCount", "lower_mms_opponent_count");
    f.saved<&Config::Ranks>("Ranks", "ranks");
    f.saved<&Config::FirstRankPowerRanges>("FirstRankPowerRanges", "first_rank_power_ranges");
}

}  // namespace Runtime
