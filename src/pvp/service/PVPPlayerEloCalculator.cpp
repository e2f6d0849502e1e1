#include "pvp/service/PVPPlayerEloCalculator.h"

#include <algorithm>

#include "engine/number/Round.h"

namespace Runtime {

int PVPPlayerEloCalculator::GetElo(bool isWonResult, int myPlayerElo, int opponentPlayerElo) {
    const float expected = 1 / (1 + std::pow(10.f, (float(opponentPlayerElo) - float(myPlayerElo)) / 400));
    if (!isWonResult) return int(engine::roundEven(-expected * 25 * 0.6f));
    return std::max(3, int(engine::roundEven((1 - expected) * 25)));
}

}  // namespace Runtime
