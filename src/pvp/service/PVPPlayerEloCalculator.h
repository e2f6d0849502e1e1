#pragma once

namespace Runtime {

struct PVPPlayerEloCalculator {
    /// How a fight changes the player's rating. Losses weigh less than wins, and a win is always worth something.
    static int GetElo(bool isWonResult, int myPlayerElo, int opponentPlayerElo);
};

}  // namespace Runtime
