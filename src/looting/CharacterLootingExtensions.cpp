/*
 * Rounds numbers and shortens large ones to text for display; nothing is kept between calls.
 */
#include "looting/CharacterLootingExtensions.h"

#include "engine/number/Round.h"
#include "engine/text/Format.h"

namespace Runtime {

float CharacterLootingExtensions::RoundFloat(float value) {
    const float rounded = float(engine::roundEven(double(value), 2));
    // 0.004 is 0 at two decimals and so comes back as 0.004, while 0.0004 is 0 at three decimals
    // too.
    return rounded != 0 ? rounded : float(engine::roundEven(double(value), 3));
}

std::string CharacterLootingExtensions::ToFormatString(float number) {
    if (number >= 1e9f) return engine::formatText("{0:F2}b", number / 1e9);
    if (number >= 1e6f) return engine::formatText("{0:F2}m", number / 1e6);
    if (number >= 1e3f) return engine::formatText("{0:F2}k", number / 1e3);
    return engine::formatText("{0:F0}", number);
}

}  // namespace Runtime
