/*
 * Turns a fight's result into a rating change, and two players' power and rating into a lead.
 */
#include "pvp/service/PVPPlayerEloCalculator.h"

#include <algorithm>

#include "engine/number/Round.h"

namespace Runtime {

int PVPPlayerEloCalculator::GetElo(bool isWonResult, int myPlayerElo, int opponentPlayerElo) {
    // Against an opponent rated 400 lower, expected is about 0.91: a loss costs 14, and a win
    // would round to 2 but is raised to 3.
    const float expected = 1 / (1 + std::pow(10.f, (float(opponentPlayerElo) - float(myPlayerElo)) / 400));
    if (!isWonResult) return int(engine::roundEven(-expected * 25 * 0.6f));
    return std::max(3, int(engine::roundEven((1 - expected) * 25)));
}

float PVPPlayerDiffCalculator::GetDiff(int myPlayerCombatPower, int opponentPlayerCombatPower, int myPlayerElo,
                                       int opponentPlayerElo) {
    const auto lead = [](int64_t mine, int64_t other) { return mine == 0 ? 0 : (mine - other) / mine; };
    return float(6 * lead(myPlayerCombatPower, opponentPlayerCombatPower) + 4 * lead(myPlayerElo, opponentPlayerElo));
}

}  // namespace Runtime
