#pragma once
#include <string>

#include "core/types/Resources.h"

namespace Runtime {

std::string RateText(float chance);  ///< "30%", "12.5%"
/// What a costume of this rarity, without stars, adds to the profit at its last level: "300%".
std::string BestProfitText(RarityType rarity);

}  // namespace Runtime
