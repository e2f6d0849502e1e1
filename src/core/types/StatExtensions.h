#pragma once
#include <string>

#include "core/types/Stats.h"

namespace Runtime {

struct StatModifyTypeExtension {
    static bool IsPercentValue(StatModifyType type);
    static bool IsMultiplyValue(StatModifyType type);
};

/// How buffs on the stats of the stall world read.
struct StatTypeExtensions {
    /// Fractions, shown as percent.
    static bool IsPercentValue(Gameplay::StatType type);
    /// "+20%", "x2" or "+3".
    static std::string GetStatValueText(Gameplay::StatType statType, StatModifyType modifyType, float value);
    /// The same text in the place that the format leaves for it.
    static std::string GetStatDescription(const std::string& format, Gameplay::StatType statType,
                                          StatModifyType modifyType, float value);
};

}  // namespace Runtime
