/*
 * Runs timed events with two tracks of milestone rewards, one event record for the main game and
 * one for the event world. TryTriggerEvent goes on with an unfinished event, leaves a running one
 * alone or starts a new one with its points at zero. The points are a balance in the purse, while
 * the record keeps the start, the milestone type, the claims and the premium flag. Claims compare
 * that balance with the milestones of the stored type. A premium purchase that no event can take
 * is remembered as owed, and a later start uses it up.
 */
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"

#include "core/messages/ProgressMessages.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/FeatureRules.h"
#include "engine/base/Log.h"

namespace Runtime {

using namespace FeatureRules;
using engine::Ref;

namespace {

using Activity = PlayerIntervalActivityEventOperation;

// Without a table the answer is an empty row, and callers tell it by a dataId of 0.
const IntervalActivityEventConfigItem& ActivityRow(int dataId, bool isTycoon) {
    const auto table = Get<DataConfigManager>().GetData<IntervalActivityEventConfig>();
    return table ? table->GetData(dataId, isTycoon) : EmptyRow<IntervalActivityEventConfigItem>();
}

// Answers a reference, so that callers can read and clear the debt in one step with std::exchange.
bool& OwedPremium(PlayerSegmentData& data, bool isTycoon) {
    return isTycoon ? data.IsTycoonActivityPremiumOwed : data.IsNonTycoonActivityPremiumOwed;
}

/// The activity beside the stalls, with what was paid for it. One that a wrong clock passed by goes on.
SeasonShelf ActivityBesideStalls(PlayerSegmentData& data, const IntervalActivityEventConfigItem& row) {
    return SeasonShelf("activity")
        .Value("activity", data.IntervalActivityEventTycoonData)
        .Balances({row.milestoneMoneyType});
}

void Refuse(const std::string& why) { engine::log::warning("[IntervalActivityEvent] " + why); }
void Refuse(const std::string& why, bool isTycoon) { Refuse(why + ", isTycoon: " + (isTycoon ? "True" : "False")); }

}  // namespace

Activity::PlayerIntervalActivityEventOperation(Ref<PlayerSegmentData> data, Ref<PlayerWorldData> worldData,
                                               Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)), _worldData(std::move(worldData)), _trackingOperation(std::move(trackingOperation)) {}

// ---- Start and end

Ref<PlayerIntervalActivityEventData>& Activity::Record(bool isTycoon) const {
    // The reference leads into the player's data itself: assigning to it replaces or removes the
    // stored record, even from a const method.
    return isTycoon ? _data->IntervalActivityEventTycoonData : _data->IntervalActivityEventNonTycoonData;
}

Ref<PlayerIntervalActivityEventData> Activity::GetEventData(bool isTycoon) const { return Record(isTycoon); }
void Activity::ClearEventData(bool isTycoon) { Record(isTycoon) = nullptr; }

const IntervalActivityEventConfigItem& Activity::GetConfig(bool isTycoon) const {
    return Record(isTycoon) ? ActivityRow(Record(isTycoon)->DataId, isTycoon)
                            : EmptyRow<IntervalActivityEventConfigItem>();
}

// An event in the main game must pass the unlock and cooldown tests to follow an earlier one. In
// the event world a finished event is replaced at once.
Activity::Start Activity::TryTriggerEvent(int dataId, bool isTycoon, engine::DateTime start) {
    const IntervalActivityEventConfigItem& row = ActivityRow(dataId, isTycoon);
    if (row.dataId == 0) {
        Refuse("Config not found for dataId: " + std::to_string(dataId), isTycoon);
        return {};
    }
    // The event world skips this, since its end comes from the season and not from the row's
    // duration.
    const auto unfinished = isTycoon ? SeasonShelf::Unfinished("activity", int64_t(row.duration)) : std::nullopt;
    if (unfinished) {
        // Nobody may be there when the time comes of one that began too early: what was paid for it counts now.
        bool& owed = OwedPremium(*_data, true);
        // Must come before the change of period, because SecondsToEnd and the flag belong to the
        // record that is about to give way. Taking the flag off that record keeps one purchase
        // from counting twice.
        if (SecondsToEnd(true) > 0 && std::exchange(Record(true)->IsPremiumUnlocked, false)) owed = true;
        ActivityBesideStalls(*_data, row).ChangePeriodTo(*unfinished, *unfinished);
        // The record is fetched again because the change of period may have put another one in its
        // place.
        if (const Ref<PlayerIntervalActivityEventData>& record = Record(true)) {
            record->TriggerTime = engine::DateTime::fromUnixSeconds(*unfinished);
            // The debt is used up only if this event has no premium yet; otherwise it waits for a
            // later one.
            record->IsPremiumUnlocked = record->IsPremiumUnlocked || std::exchange(owed, false);
        }
        Announce(IntervalActivityEventTriggeredMessage{row.dataId, true});
        return {true, true};
    }
    if (Record(isTycoon)) {
        // IsEventActive would not do here: it is false while the feature is locked, and a running
        // event in the event world would then be replaced and lose its points.
        if (SecondsToEnd(isTycoon) > 0) return {.isActive = true};
        // A first event may have run out while the feature was locked; no second one follows until
        // it is unlocked.
        if (isTycoon && (!IsUnlocked() || GetCooldownRemainingTime(true) > 0)) return {};
        if (isTycoon)
            ActivityBesideStalls(*_data, row)
                .ChangePeriodTo(Clock().NowInSeconds(), Record(true)->TriggerTime.unixSeconds());
    }
    const auto record = engine::make<PlayerIntervalActivityEventData>();
    record->DataId = row.dataId;
    // A start in the future wins over now, and one in the past does not shorten the event.
    record->TriggerTime = std::max(Clock().Now(), start);
    // Fixed for the whole event, so that progress in the world does not swap the milestones under
    // claims already made.
    record->TypeId = GetTypeId(row);
    record->IsPremiumUnlocked = std::exchange(OwedPremium(*_data, isTycoon), false);
    Complete(record->ClaimedNormalMilestones, record->ClaimedPremiumMilestones);
    Record(isTycoon) = record;
    // The balance outlives the record, so points left from an earlier event would reach the new
    // milestones at once.
    Purse().SetResource(row.milestoneMoneyType, 0, true);
    Announce(IntervalActivityEventTriggeredMessage{row.dataId, isTycoon});
    return {true, true};
}

// The last row that fits wins, so rows must stand in rising order. With types 1, 2 and 3 opening
// at 1-1, 2-3 and 4-1, a player at 2-5 gets type 2. If none fits, the type is 0.
int Activity::GetTypeId(const IntervalActivityEventConfigItem& row) const {
    int id = 0;
    for (const IntervalActivityMilestoneTypeEventConfigItem& type : row.milestoneTypes)
        if (std::tie(type.milestoneRequiredWorldId, type.milestoneRequiredStageId) <=
            std::tie(_worldData->CurrentWorldId, _worldData->CurrentStageId))
            id = type.milestoneTypeId;
    return id;
}

bool Activity::IsUnlocked() const {
    return _trackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::IntervalActivity);
}

/// On the event's map it ends with the season, which may be prepared a day before it opens, or when half of it is over.
double Activity::SecondsToEnd(bool isTycoon) const {
    const Ref<PlayerIntervalActivityEventData>& record = Record(isTycoon);
    if (!record) return 0;
    if (!isTycoon) return Get<SaveLoadManager>().PlayerEventOfferOperation->GetRemainTime();
    // Started 600 seconds ago with a duration of 1800, it has -600 + 1800 = 1200 left.
    return (record->TriggerTime - Clock().Now()).totalSeconds() + GetConfig(true).duration;
}

bool Activity::IsEventActive(bool isTycoon) const { return IsUnlocked() && SecondsToEnd(isTycoon) > 0; }
double Activity::GetRemainingTime(bool isTycoon) const { return std::max(SecondsToEnd(isTycoon), 0.0); }

// Counts to the end of the cooldown, so a running event adds its own remaining time. With 200
// seconds past the end and a cooldown of 3600, 3400 are left.
double Activity::GetCooldownRemainingTime(bool isTycoon) const {
    return std::max(SecondsToEnd(isTycoon) + GetConfig(isTycoon).cooldown, 0.0);
}

// ---- Premium

bool Activity::UnlockPremium(bool isTycoon) {
    // A false result does not mean that the purchase is lost: the debt is noted before the refusal
    // is logged, and TryTriggerEvent redeems it.
    if (!CanUnlockPremium(isTycoon)) {
        // The store may answer after the event's end, or for a second time, and has taken the money by then.
        OwedPremium(*_data, isTycoon) = true;
        Refuse(!Record(isTycoon)          ? "Cannot unlock premium - Event not found"
               : !IsEventActive(isTycoon) ? "Cannot unlock premium - Event not active"
                                          : "Premium already unlocked",
               isTycoon);
        return false;
    }
    Record(isTycoon)->IsPremiumUnlocked = true;
    Announce(IntervalActivityEventPremiumUnlockedMessage{Record(isTycoon)->DataId, isTycoon});
    return true;
}

bool Activity::IsPremiumUnlocked(bool isTycoon) const {
    return Record(isTycoon) && Record(isTycoon)->IsPremiumUnlocked;
}

IAPProductId Activity::GetPremiumIAPProductId(bool isTycoon) const { return GetConfig(isTycoon).iapProductId; }

// ---- Milestones

int64_t Activity::GetCurrentPoints(bool isTycoon) const {
    // Without a record the purse is not asked, so a leftover balance does not show as points.
    return Record(isTycoon) ? Purse().GetResource(GetConfig(isTycoon).milestoneMoneyType).toInt64() : 0;
}

const std::vector<Activity::Milestone>& Activity::GetMilestones(bool isTycoon) const {
    return GetConfig(isTycoon).GetMilestoneType(Record(isTycoon) ? Record(isTycoon)->TypeId : 0).milestones;
}

MilestonePair<Activity::Milestone> Activity::GetCurrentMileStoneId(bool isTycoon) const {
    return MilestonesAround(GetMilestones(isTycoon), &Milestone::milestoneRequired, GetCurrentPoints(isTycoon));
}

bool Activity::IsMilestoneClaimed(bool isTycoon, int milestoneId, bool isPremium) const {
    const Ref<PlayerIntervalActivityEventData>& record = Record(isTycoon);
    if (!record) return false;
    const auto& claimed = isPremium ? record->ClaimedPremiumMilestones : record->ClaimedNormalMilestones;
    return claimed && claimed.contains(milestoneId);
}

bool Activity::CanClaimMilestone(bool isTycoon, int milestoneId, bool isPremium) const {
    // An id that is not in the list is told by a row with id 0. Without that test its empty
    // requirement could pass with no points at all.
    const Milestone& milestone = FirstRow(GetMilestones(isTycoon), &Milestone::milestoneId, milestoneId);
    return milestone.milestoneId != 0 && GetCurrentPoints(isTycoon) >= milestone.milestoneRequired &&
           (!isPremium || IsPremiumUnlocked(isTycoon)) && !IsMilestoneClaimed(isTycoon, milestoneId, isPremium) &&
           IsEventActive(isTycoon);
}

// Points are compared and not spent: 50 points allow the milestones at 20 and at 50, on both
// tracks if premium is unlocked.
std::optional<ResourceRows> Activity::ClaimMilestone(bool isTycoon, int milestoneId, bool isPremium) {
    if (!CanClaimMilestone(isTycoon, milestoneId, isPremium)) {
        Refuse((isPremium ? "Cannot claim premium milestone: " : "Cannot claim normal milestone: ") +
               std::to_string(milestoneId));
        return std::nullopt;
    }
    PlayerIntervalActivityEventData& record = *Record(isTycoon);
    auto& claimed = isPremium ? record.ClaimedPremiumMilestones : record.ClaimedNormalMilestones;
    Complete(claimed);
    // Noted before the message goes out, so a listener that asks again already finds it claimed.
    claimed.add(milestoneId);
    Announce(IntervalActivityEventMilestoneClaimedMessage{record.DataId, milestoneId, isPremium, isTycoon});
    const Milestone& milestone = FirstRow(GetMilestones(isTycoon), &Milestone::milestoneId, milestoneId);
    return isPremium ? milestone.premiumRewards : milestone.rewards;
}

// Uses the full claim test for both tracks, so it turns false as soon as the event is over, even
// with rewards left.
bool Activity::CanClaimAnyReward(bool isTycoon) const {
    return std::ranges::any_of(GetMilestones(isTycoon), [&](const Milestone& milestone) {
        return CanClaimMilestone(isTycoon, milestone.milestoneId, false) ||
               CanClaimMilestone(isTycoon, milestone.milestoneId, true);
    });
}

}  // namespace Runtime
