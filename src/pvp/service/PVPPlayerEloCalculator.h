#pragma once

namespace Runtime {

struct PVPPlayerEloCalculator {
    /// How a fight changes the player's rating. Losses weigh less than wins, and a win is always worth something.
    static int GetElo(bool isWonResult, int myPlayerElo, int opponentPlayerElo);
};

struct PVPPlayerDiffCalculator {
    /// How far the player is ahead of an opponent, in whole multiples of the own power and rating.
    static float GetDiff(int myPlayerCombatPower, int opponentPlayerCombatPower, int myPlayerElo,
                         int opponentPlayerElo);
};

}  // namespace Runtime
