// Subscriptions pay a reward each day while they run. Packs extend them or unlock them for ever.
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"
#include "engine/base/Log.h"

namespace Runtime {

using namespace ShopRules;
using engine::DateTime;

namespace {

/// Where one value of a subscription is saved: the club has a field of its own, the others share a map.
template <class Value>
struct SavedValue {
    // Pointers to members, so one description serves any PlayerShopData passed to Read or Write.
    Value PlayerShopData::* ofClub;
    engine::Map<int32_t, Value> PlayerShopData::* ofOthers;

    Value Read(const PlayerShopData& data, IAPProductId id) const {
        // Others without an entry read as Value(): false for the flags and DateTime() for the
        // times. Reading adds no entry, while Write does.
        return id == IAPProductId::BunkerClub ? data.*ofClub : ValueOf(data.*ofOthers, id);
    }
    void Write(PlayerShopData& data, IAPProductId id, Value value) const {
        (id == IAPProductId::BunkerClub ? data.*ofClub : (data.*ofOthers)[int32_t(id)]) = value;
    }
};

constexpr SavedValue<bool> IS_OFFERED{&PlayerShopData::IsTriggeredBunkerClub,
                                      &PlayerShopData::IsTriggeredSubscriptions};
// Saved as "not cancelled", so a subscription that was never updated reads as cancelled.
constexpr SavedValue<bool> RENEWS{&PlayerShopData::IsNotCancelledBunkerClub,
                                  &PlayerShopData::IsNotCancelledSubscriptions};
constexpr SavedValue<DateTime> EXPIRY{&PlayerShopData::ExpiredBunkerClub, &PlayerShopData::ExpiredSubscriptions};
constexpr SavedValue<DateTime> LAST_CLAIM{&PlayerShopData::LastTimeClaimedBunkerClub,
                                          &PlayerShopData::LastTimeClaimedSubscriptions};

// The club has its own message without an id; the others share one that carries the id.
void TellOfSubscription(IAPProductId id) {
    if (id == IAPProductId::BunkerClub)
        WorldMessenger::Publish(DataScope{}, UpdatedBunkerClubMessage{});
    else
        WorldMessenger::Publish(DataScope{}, UpdatedSubscriptionMessage{id});
}

/// Of a subscription or one of its packs; empty for other products.
const SubscriptionPackSet& PackSetOf(IAPProductId id) {
    // The id is first turned into its benefit id, so a subscription and its timed or permanent
    // pack all lead to the same set.
    return FirstRow(IAPProductIdExtensions::SubscriptionPackSets(), &SubscriptionPackSet::BenefitId,
                    IAPProductIdExtensions::GetSubscriptionBenefitId(id));
}

}  // namespace

// Offers a subscription once. Later calls return at the first line, without IsJustTriggered, and
// don't save or publish again.
TriggerAnswer PlayerShopOperation::CheckAndTriggerSubscription(IAPProductId id) {
    if (IsTriggeredSubscriptions(id)) return {.IsTriggered = true};
    const UnlockFeatureType feature = id == CLUB ? UnlockFeatureType::BunkerClub : UnlockFeatureType::Subscriptions;
    // The club needs only its feature to be unlocked; the others must also pass ShouldBeTriggered.
    if (!IsReached(feature) || (id != CLUB && !IAPProductIdExtensions::ShouldBeTriggered(id))) return {};
    IS_OFFERED.Write(*_data, id, true);
    // Saved at once and before the message, so the offer is on record when listeners react to it.
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(DataScope{}, TriggeredFeatureMessage{feature});
    return {.IsTriggered = true, .IsJustTriggered = true};
}

bool PlayerShopOperation::IsTriggeredSubscriptions(IAPProductId id) const { return IS_OFFERED.Read(*_data, id); }
bool PlayerShopOperation::IsCancelledSubscription(IAPProductId id) const { return !RENEWS.Read(*_data, id); }
DateTime PlayerShopOperation::GetExpiredSubscriptionDateTime(IAPProductId id) const { return EXPIRY.Read(*_data, id); }

double PlayerShopOperation::GetRemainTimeExpiredSubscription(IAPProductId id) const {
    const DateTime expiry = GetExpiredSubscriptionDateTime(id);
    // DateTime() means that no expiry was ever saved, and gives 0 rather than a huge negative
    // number. A past expiry gives a negative one.
    return expiry == DateTime() ? 0 : SecondsUntil(expiry);
}

// Rests on the purchase of the permanent pack, not on a date, so the saved expiry doesn't matter
// for it.
bool PlayerShopOperation::IsSubscriptionPermanent(IAPProductId id) const {
    return IsBought(PackSetOf(id).PermanentPackId);
}

bool PlayerShopOperation::IsSubscriptionExpired(IAPProductId id) const {
    return !IsSubscriptionPermanent(id) && GetRemainTimeExpiredSubscription(id) <= 0;
}

bool PlayerShopOperation::OwnsAnySubscriptionPack(IAPProductId id) const {
    return IsBought(PackSetOf(id).TimedPackId) || IsSubscriptionPermanent(id);
}

// Asks whether a subscription bought by itself has run out and needs a check. Owners of a timed or
// permanent pack are left out, as their time doesn't come from a renewal.
bool PlayerShopOperation::ShouldCheckSubscription(IAPProductId id, bool isCheckedCancelled) const {
    if (OwnsAnySubscriptionPack(id) || !IsBought(id)) return false;
    // With isCheckedCancelled set, a cancelled subscription isn't checked, since no renewal is
    // expected. Without it, cancelled ones are checked too.
    return IsSubscriptionExpired(id) && !(isCheckedCancelled && IsCancelledSubscription(id));
}

// Accepts a pack id as well as the subscription's own. Having bought any of the three products
// rules the first-time claim out.
bool PlayerShopOperation::CanClaimFirstTimeSubscription(IAPProductId id) const {
    return !IsBought(IAPProductIdExtensions::GetSubscriptionBenefitId(id)) && !OwnsAnySubscriptionPack(id);
}

void PlayerShopOperation::SetSubscriptionCancelled(IAPProductId id, bool isCancelled) {
    RENEWS.Write(*_data, id, !isCancelled);
    TellOfSubscription(id);
}

// For ids that come as text. One that can't be parsed is logged and changes nothing.
void PlayerShopOperation::SetSubscriptionCancelled(const std::string& productId, bool isCancelled) {
    IAPProductId id{};
    if (IAPProductIdExtensions::TryParse(productId, id))
        SetSubscriptionCancelled(id, isCancelled);
    else
        engine::log::error("Invalid product ID: " + productId);
}

void PlayerShopOperation::UpdateSubscriptionCurrentData(IAPProductId id, DateTime expiredTime, bool isCancelled) {
    // Written before the call below, which publishes, so that listeners already read the new
    // expiry.
    EXPIRY.Write(*_data, id, expiredTime);
    SetSubscriptionCancelled(id, isCancelled);
}

void PlayerShopOperation::ExtendSubscriptionPack(IAPProductId benefitId, int durationInDays) {
    // Time left is kept, and lapsed time isn't charged. A 30-day pack bought with 5 days left ends
    // in 35 days; bought 10 days after the expiry, it ends in 30.
    const DateTime from = std::max(Now(), GetExpiredSubscriptionDateTime(benefitId));
    UpdateSubscriptionCurrentData(benefitId, from + engine::TimeSpan::fromDays(durationInDays), false);
}

// Writes the same expiry back: only the cancelled state changes, and listeners are told. The
// lasting right itself comes from IsSubscriptionPermanent.
void PlayerShopOperation::UnlockSubscriptionPermanently(IAPProductId benefitId) {
    UpdateSubscriptionCurrentData(benefitId, GetExpiredSubscriptionDateTime(benefitId), false);
}

bool PlayerShopOperation::CanClaimDailyClaimSubscription(IAPProductId id) const {
    const TimeManager& clock = Get<TimeManager>();
    // Compares the day of the last claim with today rather than counting 24 hours, so a claim late
    // in the evening doesn't hold back the one of the next day.
    return !IsSubscriptionExpired(id) &&
           clock.GetTimeInInterval(LAST_CLAIM.Read(*_data, id), clock.DayInSeconds()) < clock.NowInDay();
}

// Doesn't test whether a claim is due; callers ask CanClaimDailyClaimSubscription first.
void PlayerShopOperation::ClaimDailySubscription(IAPProductId id) {
    LAST_CLAIM.Write(*_data, id, Now());
    TellOfSubscription(id);
}

// Takes no id, because the day changes at the same moment for all subscriptions.
double PlayerShopOperation::GetRemainTimeToGetNextDailySubscription() const {
    const TimeManager& clock = Get<TimeManager>();
    return double(clock.RemainTimeToNextInterval(clock.DayInSeconds()));
}

}  // namespace Runtime
