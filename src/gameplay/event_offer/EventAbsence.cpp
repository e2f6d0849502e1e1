/*
 * Pays out what automated stalls made during an absence, as the rate per second times the seconds
 * away. Pay adds the same amount to both currencies.
 */
#include "gameplay/event_offer/EventAbsence.h"

#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "gameplay/event_offer/RunningEvent.h"

namespace Runtime {

bool EventAbsence::HasEarned() {
    if (!RunningEvent().IsEnoughTimeToShowOffline()) return false;
    // One built and automated stall is enough.
    for (const auto& [id, stall] : RunningEvent().Stalls())
        if (stall->Level >= 1 && stall->IsAutomated) return true;
    return false;
}

engine::BigInt EventAbsence::Earnings(const engine::BigInt& goldInSecond) {
    // A rate of 50 over 120 seconds gives 6000.
    return MathHelper::Multiply(goldInSecond, RunningEvent().GetOfflineTimeInSeconds());
}

engine::BigInt EventAbsence::Pay(const engine::BigInt& goldInSecond) {
    const engine::BigInt gold = Earnings(goldInSecond);
    SaveLoadManager& player = Get<SaveLoadManager>();
    // Must follow Earnings, which reads the offline time restarted here.
    RunningEvent().RestartOfflineTime();
    for (const MoneyType money : {MoneyType::GoldEventOffer, MoneyType::EventRankCurrency})
        player.PlayerResourceOperation->AddResource(money, gold, ResourceEarnSourceType::None, "", true);
    player.Save(true, false);  // the gold and the new time together, or a crash would pay again
    return gold;
}

}  // namespace Runtime
