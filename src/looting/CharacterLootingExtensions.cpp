#include "looting/CharacterLootingExtensions.h"

#include "engine/number/Round.h"

namespace Runtime {

float CharacterLootingExtensions::RoundPercentFloat(float value) {
    const double percent = value * 100;
    const float rounded = float(engine::roundEven(percent, 2));
    return rounded != 0 ? rounded : float(engine::roundEven(percent, 3));
}

}  // namespace Runtime
