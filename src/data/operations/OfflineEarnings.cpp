/*
 * Turns the time that the player was away into gold and pays it out. The general and event
 * operations hold the time; callers bring the income per second, and the amounts follow from the
 * two. On the stages the time is capped and scaled by the settings, while on the event's map it is
 * taken as it is. Each payment restarts its own time, adds the resources and then saves.
 */
#include "data/operations/OfflineEarnings.h"

#include <algorithm>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;

namespace {

/// The gold and the new time are saved together, or a crash would pay again.
void SaveWithTime() { Get<SaveLoadManager>().Save(true, false); }

bool HasAutomatedStall(const PlayerEventOfferOperation& event) {
    for (const auto& [id, stall] : event.Stalls())
        if (stall->Level >= 1 && stall->IsAutomated) return true;
    return false;
}

void AddEarned(MoneyType money, const BigInt& gold) {
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(money, gold, ResourceEarnSourceType::None, "", true);
}

}  // namespace

StageOfflineEarnings StageOfflineEarnings::Now(bool isInWorldEvent, const BigInt& goldInSecond, float profitMultiplier,
                                               float durationMultiplier) {
    const DefaultConfigItem& config = Get<DataConfigManager>().GetData<DefaultConfig>()->Data();
    const double away = Get<SaveLoadManager>().PlayerGeneralOperation->GetOfflineTimeInSeconds(isInWorldEvent);
    StageOfflineEarnings earnings;
    // The setting is in hours: 2 hours with a multiplier of 1.5 give 10800 seconds. The result
    // must not be negative, since std::clamp needs its upper bound to be no less than the lower
    // one.
    earnings.Longest = durationMultiplier * (config.defaultMaxOfflineHours * 60 * 60);
    earnings.Counted = std::clamp(away, 0.0, earnings.Longest);
    // With 10800 counted seconds, 10 gold a second, a profit factor of 0.5 and a multiplier of 2,
    // this makes 108000.
    earnings.Gold =
        MathHelper::Multiply(goldInSecond, earnings.Counted * config.offlineProfitFactor * profitMultiplier);
    return earnings;
}

void StageOfflineEarnings::Pay(bool isInWorldEvent, const BigInt& gold) {
    Get<SaveLoadManager>().PlayerGeneralOperation->RestartOfflineTime(isInWorldEvent);
    AddEarned(isInWorldEvent ? MoneyType::GoldWorldEvent : MoneyType::Gold, gold);
    SaveWithTime();
}

bool EventOfflineEarnings::HasAny() {
    const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    return event.IsEnoughTimeToShowOffline() && HasAutomatedStall(event);
}

BigInt EventOfflineEarnings::Gold(const BigInt& goldInSecond) {
    const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    return MathHelper::Multiply(goldInSecond, event.GetOfflineTimeInSeconds());
}

BigInt EventOfflineEarnings::Pay(const BigInt& goldInSecond) {
    // Must come before the restart, because Gold reads the very time that is restarted.
    const BigInt gold = Gold(goldInSecond);
    Get<SaveLoadManager>().PlayerEventOfferOperation->RestartOfflineTime();
    // The full amount goes into both currencies; it is not split between them.
    for (const MoneyType money : {MoneyType::GoldEventOffer, MoneyType::EventRankCurrency}) AddEarned(money, gold);
    SaveWithTime();
    return gold;
}

// Brings all three times up to date, whichever map is open. Unlike EarnsWhileAway it needs the
// general and event operations to exist already.
void CountAbsence() {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerGeneralOperation->UpdateCurrentOfflineTime();
    player.PlayerGeneralOperation->UpdateCurrentOfflineTimeWorldEvent();
    player.PlayerEventOfferOperation->UpdateCurrentOfflineTime();
}

bool EarnsWhileAway() {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const Ref<PlayerEventOfferOperation>& event = player.PlayerEventOfferOperation;
    if (event && event->IsInEvent() && HasAutomatedStall(*event)) return true;
    if (!player.PlayerWorldOperation) return false;
    // A stage's stall counts once it is unlocked and at level 2 or more, whereas one of the event
    // needs level 1 and automation.
    for (const auto& [id, stall] : player.PlayerWorldOperation->Stalls())
        if (stall->IsUnlocked && stall->Level > 1) return true;
    return false;
}

}  // namespace Runtime
