/*
 * Turns a stall's three price texts into big integers.
 */
#include "core/tables/world/StallRows.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

// Needs the texts filled in first; the numbers are not in FIELDS, so they exist only after this
// call.
void StallPrices::Convert() {
    baseGoldProfitBigInt = StringExtensions::ParseToBigInteger(baseGoldProfit);
    unlockGoldRequiredBigInt = StringExtensions::ParseToBigInteger(unlockGoldRequired);
    baseGoldUpgradeRequiredBigInt = StringExtensions::ParseToBigInteger(baseGoldUpgradeRequired);
}

}  // namespace Runtime
