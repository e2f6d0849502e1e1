/*
 * Scales an ad's event currency by a buff with a floor of 1.
 */
#include "gameplay/event_offer/EventGift.h"

#include <algorithm>
#include <cmath>

#include "core/Get.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

double EventGift::Buff() {
    return std::max(Get<GameplayManager>().GetMainStatValue(Gameplay::StatType::BuffEventCurrencyFromAds), 1.0);
}

ResourceData EventGift::Of(int reward) {
    // Rounded up: 5 with a buff of 1.5 gives 8.
    return {MoneyType::EventCurrency, int64_t(std::ceil(float(Buff()) * float(reward)))};
}

}  // namespace Runtime
