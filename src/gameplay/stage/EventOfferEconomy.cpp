// What the stalls of the event cost and earn.
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/world/VaultConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "gameplay/actors/EntityStat.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/StallEconomy.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;
using Gameplay::StatType;

namespace {

/// Profit and price of the stall's level. Its first levels have rows of their own; the others grow from the last one.
void SetGoldOfLevel(PlayerEventOfferStallData& stall, const EventsOfferStallsMachineConfigItem& row) {
    // Without a level or rows the stall keeps its former gold values.
    if (stall.Level < 1 || row.manuals.empty() || row.milestones.empty()) return;
    // With 3 manual rows and level 5, manual is 3 and grown is 2, so the profit is that of row 3
    // plus twice the profit factor.
    const int manual = std::min(stall.Level, int(row.manuals.size()));
    const int grown = stall.Level - manual;
    stall.CurrentGoldGain = RowAt(row.manuals, manual).manualProfitBigInt + row.profitFactorBigInt * grown;
    stall.CurrentGoldUpgrade = RowAt(row.manuals, manual).manualUpgradeBigInt;
    auto milestone = row.milestones.begin();
    // The price is built up again from the last manual row, one factor per grown level, since
    // rounding at each step makes the result depend on the whole chain.
    for (int step = 0; step < grown; ++step) {
        stall.CurrentGoldUpgrade = MathHelper::MultiplyFloor(stall.CurrentGoldUpgrade, milestone->upgradeFactor);
        // Steps count grown levels, not stall levels, and a new factor takes effect one step
        // later. If the next milestone has profit level 2, steps 0 to 2 use the first factor and
        // step 3 the second.
        if (milestone + 1 != row.milestones.end() && step >= milestone[1].milestoneProfitLevel) ++milestone;
    }
}

void LogEventStar(int stallId, int star) {
    Get<FirebaseManager>().LogEvent(FirebaseEvents::UNLOCK_UPGRADE_MACHINE,
                                    {{"machine_id", stallId},
                                     {"star", star},
                                     {"event_data_id", RunningEvent().DataId()},
                                     {"event_visual_id", RunningEvent().VisualId()}});
}

}  // namespace

void StallEconomy::CreateEventOfferStats(const VaultConfig& vaults) {
    using enum StatType;
    // Replacing the whole map drops earlier buffs, so the vault buffs below are not added on top
    // of old ones.
    _eventOfferStats = {{BoostAdsProfitMultiplier, engine::make<EntityStatBig>(2.0)}};
    for (const StatType type : {BoostAdsDurationMultiplier, TipProfitMultiplier, BuffEventCurrencyFromAds})
        _eventOfferStats[type] = engine::make<EntityStatBig>(1.0);
    // A vault level below 1 gives no buff.
    for (const VaultConfigItem& row : vaults.data.at(0).items)
        if (const int level = Get<SaveLoadManager>().PlayerVaultOperation->GetVaultLevel(row.vaultId); level >= 1)
            BuffStatEventOffer(row.GetBuffValue(level), row.statType, row.statModifyType, EntityBuffSourceType::Vault,
                               row.vaultId);
}

void StallEconomy::BuffStatEventOffer(double value, StatType statType, StatModifyType modifyType,
                                      EntityBuffSourceType source, int sourceId) {
    Ref<EntityStatBig>& stat = _eventOfferStats[statType];
    // Stats without a starting value begin at 0 because they hold a bonus; the getters for produce
    // time and profit add the 1.
    if (!stat) stat = engine::make<EntityStatBig>(0.0);
    stat->BuffValue(value, modifyType, source, sourceId);
}

// All share one source: of two managers of a kind the last one counts.
void StallEconomy::UpdateStatsFromManagersEventOffer() {
    for (const EventsOfferManagersCardConfigItem& card : EventTables().managers.cards) {
        const bool speedsUp = card.type == EventOfferCardBuffType::BuffSpeed;
        if (!speedsUp && card.type != EventOfferCardBuffType::BuffGlobalProfit) continue;
        // The stat holds the part above 1: a multiplier of 3 is stored as 2, and the getter makes
        // it 3 again.
        if (const LevelLadder ladder = RunningEvent().ManagerLadder(card.id); ladder.IsOwned())
            BuffStatEventOffer(ladder.Current().multiplier.toDouble() - 1,
                               speedsUp ? StatType::AllProduceFoodTime : StatType::AllProfitMultiplier,
                               StatModifyType::BaseBonus, EntityBuffSourceType::EventOfferManager, 0);
    }
}

// Can be run again at any time: it fills in missing stalls and opens those whose condition is now
// met. AddLevelToStallEventOffer calls it because a first level may open another stall.
void StallEconomy::CheckAndAddStallsEventOffer() {
    const PlayerEventOfferOperation& event = RunningEvent();
    for (const EventsOfferStallsMachineConfigItem& row : event.Tables().stalls.machines) {
        Ref<PlayerEventOfferStallData>& stall = event.Stalls()[row.stallId];
        if (!stall) stall = engine::make<PlayerEventOfferStallData>();
        stall->StallId = row.stallId;
        // An id below 1 means no condition. Otherwise the named stall needs level 1 or more.
        const bool isDue = row.unlockConditionStallId < 1 || event.StallLevel(row.unlockConditionStallId) >= 1;
        // The flag is set only when the stall is due, and the message goes out only on the change
        // from locked to unlocked.
        if (isDue && !std::exchange(stall->IsUnlocked, true))
            WorldMessenger::Publish(DataScope{}, AddedStallMessage{row.stallId});
    }
}

void StallEconomy::CalculateEventOfferStalls() {
    // Must come first, because the produce time of the stalls is divided by a stat that the
    // managers buff.
    UpdateStatsFromManagersEventOffer();
    for (const EventsOfferStallsMachineConfigItem& row : EventTables().stalls.machines)
        CalculateEventOfferStall(row.stallId);
}

// Works out gold, time, bonus and star from level and tables, and writes them into the shared
// stall data although the method is const. The result tells by what factor the bonus grew and
// whether the star changed; for an unknown stall it is empty.
StallEconomy::EventStallChange StallEconomy::CalculateEventOfferStall(int stallId) const {
    const PlayerEventOfferOperation& event = RunningEvent();
    const Ref<PlayerEventOfferStallData> stall = event.TryGetPlayerStallData(stallId);
    if (!stall) return {};
    const EventsOfferStallsMachineConfigItem& row = event.Tables().Stall(stallId);
    SetGoldOfLevel(*stall, row);
    // A higher multiplier shortens the time: 10 with a multiplier of 2 gives 5.
    stall->ProduceTime = float(row.orderProduceTime / GetGlobalMultiplierProduceFoodTimeEventOffer());

    int star = 0;
    BigInt bonus = event.RenovationLadder(stallId).Current().multiplier *
                   event.ManagerLadder(event.Tables().ManagerOfStall(stallId).id).Current().multiplier;
    // Boosts of reached stars multiply. With stars at levels 10 and 25 and boosts 2 and 3, a stall
    // of level 30 gets 6 times the bonus. The star is that of the last reached row in table order.
    for (const EventsOfferStallsMachineStarConfigItem& reached : row.stars) {
        if (reached.starLevelRequired > stall->Level) continue;
        star = reached.star;
        // A row without a positive boost is skipped, as a factor of 0 would wipe out the bonus.
        if (reached.starBoostProfitBigInt > 0) bonus *= reached.starBoostProfitBigInt;
    }
    // At least 1, so that a stall without an earlier bonus doesn't cause a division by zero. Going
    // from 2 to 6 reports 3.
    const BigInt before = std::max(std::exchange(stall->BonusProfit, bonus), BigInt(1));
    return {bonus / before, std::exchange(stall->Star, star) != star};
}

StallEconomy::EventStallChange StallEconomy::AddLevelToStallEventOffer(int stallId, int levels) {
    const Ref<PlayerEventOfferStallData> stall = RunningEvent().TryGetPlayerStallData(stallId);
    if (!stall || levels < 1) return {};
    // Has to be read before the level rises.
    const bool isNew = stall->Level == 0;
    stall->Level += levels;
    // Recalculated before any message goes out, so that listeners find the new values.
    const EventStallChange change = CalculateEventOfferStall(stallId);
    if (isNew) {
        RunningEvent().AddEventOfferRenovates(stallId, 0);
        LogEventStar(stallId, 0);
        WorldMessenger::Publish(EventOfferScope{}, EventOfferUnlockStallsPackUpdateMessage{});
    }
    CheckAndAddStallsEventOffer();
    // Compares the star before and after the call, so one call logs one star however many levels
    // it adds.
    if (change.starChanged) {
        LogEventStar(stallId, stall->Star);
        Get<QuestManager>().UpdateQuests(QuestType::GetStar, 0, 1, {.force = true});
    }
    return change;
}

void StallEconomy::AutomateStallEventOffer(int stallId) {
    const Ref<PlayerEventOfferStallData> stall = RunningEvent().TryGetPlayerStallData(stallId);
    // The exchange lets a stall be automated once; repeated calls neither advance quests nor send
    // messages.
    if (!stall || std::exchange(stall->IsAutomated, true)) return;
    // Advances quests for this stall as well as those with target 0.
    for (const int target : {stallId, 0}) Get<QuestManager>().UpdateQuests(QuestType::AutomateStall, target, 1);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedAutomateMessage{stallId});
    WorldMessenger::Publish(EventOfferScope{},
                            EventOfferUpdatedManagerMessage{EventTables().ManagerOfStall(stallId).id, false, true});
}

double StallEconomy::GetGlobalMultiplierProduceFoodTimeEventOffer() const {
    // The stat is a bonus on top of 1, so 0.5 means 1.5 times as fast.
    return GetMainStatValue(StatType::AllProduceFoodTime) + 1;
}

double StallEconomy::GetGlobalMultiplierProfitEventOffer() const {
    const PlayerEventOfferOperation& event = RunningEvent();
    // The ads boost counts while it runs, and the factors multiply: a boost of 2 and a profit
    // bonus of 0.5 give 3, before the factor of a bought pack.
    double boost = event.IsBoostingAds() ? GetMainStatValue(StatType::BoostAdsProfitMultiplier) : 1;
    if (event.IsBoughtIAPPackage(IAPProductId::EventOfferAutomatePack)) boost *= EventOfferConstant::IAP_DOUBLE_PROFIT;
    return boost * (GetMainStatValue(StatType::AllProfitMultiplier) + 1);
}

// Adds up gain divided by produce time over the unlocked stalls with a level. A gain of 100 every
// 4 seconds adds 25, and a global multiplier of 3 makes it 75.
BigInt StallEconomy::CalculateGoldGainInSecondEventOffer(bool includeNotAutomated) const {
    BigInt sum = 0;
    for (const auto& [id, stall] : RunningEvent().Stalls())
        if (stall->IsUnlocked && stall->Level >= 1 && stall->ProduceTime > 0 &&
            (stall->IsAutomated || includeNotAutomated))
            sum += MathHelper::Multiply(stall->GetGoldGainIncludeBonusProfit(), 1 / stall->ProduceTime);
    // The global multiplier applies once to the sum. The result is at least 1, even when no stall
    // earns.
    return std::max(MathHelper::Multiply(sum, GetGlobalMultiplierProfitEventOffer()), BigInt(1));
}

}  // namespace Runtime
