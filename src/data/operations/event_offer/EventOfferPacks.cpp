// When the packs of the event are on offer.
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

/// None for the first of its chain.
static const EventOfferPack::Link* PackBefore(const EventOfferPack& pack) {
    // Walks from the back, so it finds the nearest earlier link as long as the chain is sorted by
    // contentId: in 1, 2, 3 the one before 3 is 2.
    for (auto link = pack.chain.rbegin(); link != pack.chain.rend(); ++link)
        if (link->contentId < pack.contentId) return &*link;
    return nullptr;
}

// Stays true when the pack's time is over; HasRunOut tells the two apart.
bool PlayerEventOfferOperation::IsTriggered(IAPProductId productId) const {
    return _data->TriggeredIAPPackageMilestone.contains(int32_t(productId));
}

// Once a later link has been triggered, the earlier ones are passed: with 3 triggered, 1 and 2 are
// overtaken.
bool PlayerEventOfferOperation::IsOvertaken(const EventOfferPack& pack) const {
    return std::ranges::any_of(pack.chain, [&](const EventOfferPack::Link& link) {
        return link.contentId > pack.contentId && IsTriggered(link.productId);
    });
}

// A duration of 0 means no limit, so such a pack doesn't run out. The pause is added on top: 700
// seconds after the trigger, a duration of 600 has run out, but with a pause of 200 there are
// still 100 to go.
bool PlayerEventOfferOperation::HasRunOut(IAPProductId productId, float duration, float pause) const {
    return duration > 0 && IsTriggered(productId) &&
           ShopRules::SecondsUntil(_data->TriggeredIAPPackageMilestone, productId) + duration + pause < 0;
}

bool PlayerEventOfferOperation::CanShowOfferBasedOnBuyTimeAndUnlockCondition(const EventOfferPack& pack) const {
    // The window of the stalls' presents hands them out for the rest of the season, whenever it was bought.
    if (IsBoughtIAPPackage(pack.iapProductId)) return IAPProductIdExtensions::IsUnlockStallsPack(pack.iapProductId);
    // Packs that were bought don't get this far, so both rule sets deal only with unbought ones.
    return pack.isSegment ? CanShowOfSegment(pack) : CanShowOfMatrix(pack);
}

bool PlayerEventOfferOperation::CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId productId) const {
    return CanShowOfferBasedOnBuyTimeAndUnlockCondition(_tables->Pack(productId));
}

bool PlayerEventOfferOperation::CanShowOfMatrix(const EventOfferPack& pack) const {
    if (IsOvertaken(pack)) return false;
    // Once a pack is triggered only its clock counts; the conditions on day and stall below aren't
    // asked again.
    if (IsTriggered(pack.iapProductId)) return !HasRunOut(pack.iapProductId, pack.duration);
    const EventOfferPack::Link* before = PackBefore(pack);
    // A link before it that was bought or has run out opens this one at once, even if its own day
    // or stall condition isn't met.
    if (before && IsTriggered(before->productId) &&
        (IsBoughtIAPPackage(before->productId) || HasRunOut(before->productId, before->duration)))
        return true;
    if (pack.dayOfEvent != 0 && EventPassedDay() < pack.dayOfEvent) return false;
    // The record is asked for as well because StallLevel gives 0 without one, which would pass a
    // required level of 0.
    if (pack.unlockStallId >= 1)
        return TryGetPlayerStallData(pack.unlockStallId) && StallLevel(pack.unlockStallId) >= pack.unlockStallLevel;
    // Left here are packs without a stall of 1 or above. One with a negative stall id, a day that
    // has come or the start mark is open; one with none of these waits for the link before it.
    return pack.unlockStallId != 0 || pack.dayOfEvent != 0 || pack.isStartPack;
}

// Follows the player's user type. A pack for a higher type is hidden. One for a lower type can't
// open any more, but if already triggered it stays until its time is over, even when overtaken.
// Type -1 is open to all types from -1 up.
bool PlayerEventOfferOperation::CanShowOfSegment(const EventOfferPack& pack) const {
    const int user = GetCurrentActualUserType();
    if (user < pack.userType) return false;
    const bool isOpen = pack.userType == -1 || user == pack.userType;
    if (isOpen && IsOvertaken(pack)) return false;
    if (IsTriggered(pack.iapProductId)) return !HasRunOut(pack.iapProductId, pack.duration);
    // A purchase can put a pause on its slot, see BoughtIAPPackage. Until that is over, no
    // untriggered pack of the slot opens.
    if (!isOpen || ShopRules::SecondsUntil(_data->SlotCanTriggered, pack.slotId) > 0) return false;
    if (pack.dayOfEvent != 0 && EventPassedDay() < pack.dayOfEvent) return false;
    if (pack.unlockStallId >= 1)
        return TryGetPlayerStallData(pack.unlockStallId) && StallLevel(pack.unlockStallId) >= pack.unlockStallLevel;
    // A stage decides alone, without a look at the chain, but it is reached only when no stall is
    // required.
    if (pack.unlockStage >= 1) return Progress().reached.rewardId >= pack.unlockStage;
    const EventOfferPack::Link* before = PackBefore(pack);
    if (pack.contentId == 1) return true;
    // Stricter than in CanShowOfMatrix, as the cooldown counts too: a link of 600 seconds with a
    // cooldown of 300 lets the next one in after 900, unless it was bought or disabled before
    // that.
    return before && IsTriggered(before->productId) &&
           (IsBoughtIAPPackage(before->productId) || _data->DisablePackIds.contains(int32_t(before->productId)) ||
            HasRunOut(before->productId, before->duration, before->cooldownToNext));
}

// The pointers lead into the event's tables, in the order of the rows there.
std::vector<const EventOfferPack*> PlayerEventOfferOperation::PacksOnOffer() const {
    std::vector<const EventOfferPack*> packs;
    for (const EventOfferPack& pack : _tables->packs)
        if (CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)) packs.push_back(&pack);
    return packs;
}

// True only when this call triggered it. A second call leaves the first time in place, so the
// clock can't be started over. Whether the pack may show isn't checked here.
bool PlayerEventOfferOperation::CheckAndTriggerIAPPackage(const EventOfferPack& pack) {
    if (IsTriggered(pack.iapProductId)) return false;
    _data->TriggeredIAPPackageMilestone[int32_t(pack.iapProductId)] = ShopRules::Now();
    // CanShowOfSegment treats a disabled pack that was triggered as finished, so the next in its
    // chain needn't wait for its time.
    for (const IAPProductId disabled : pack.disableIds) _data->DisablePackIds.add(int32_t(disabled));
    WorldMessenger::Publish(EventOfferScope{}, UpdateTriggeredIAPPackageStateMessage{pack.iapProductId});
    return true;
}

// Later stages count as well, so a pack for stage 3 is still triggered at stage 5. Packs with
// stage 0 aren't bound to stages.
bool PlayerEventOfferOperation::CheckAndTriggerIAPPackageByStageUnlock(int stageId, const EventOfferPack& pack) {
    return pack.unlockStage != 0 && stageId >= pack.unlockStage && CheckAndTriggerIAPPackage(pack);
}

// 0 before the trigger. After it, the end of the event can cut the time short: 500 seconds of its
// own with 300 left of the event give 300.
double PlayerEventOfferOperation::GetRemainTimeToStopTheIAPPackage(const EventOfferPack& pack) const {
    if (!IsTriggered(pack.iapProductId)) return 0;
    return std::min(ShopRules::SecondsUntil(_data->TriggeredIAPPackageMilestone, pack.iapProductId) + pack.duration,
                    GetRemainTime());
}

bool PlayerEventOfferOperation::IsBoughtIAPPackage(IAPProductId productId) const {
    return _data->IAPBoughtProductIds.contains(int32_t(productId));
}

bool PlayerEventOfferOperation::IsBoughtIAP() const { return !_data->IAPBoughtProductIds.empty(); }

void PlayerEventOfferOperation::BoughtIAPPackage(IAPProductId productId, int slotId, float delayTime) {
    using namespace ShopRules;
    // Recorded before the messages go out, so that listeners who ask find the pack bought.
    _data->IAPBoughtProductIds.add(int32_t(productId));
    // The pause belongs to the slot, not to the product, and holds back the other segment packs
    // that share it.
    if (delayTime > 0) _data->SlotCanTriggered[slotId] = After(Now(), delayTime);
    if (IAPProductIdExtensions::IsActivityPass(productId, false))
        Get<SaveLoadManager>().PlayerIntervalActivityEventOperation->UnlockPremium(false);
    // The home screen's buttons and the shop listen on the shop's channel, the map on the event's.
    const auto announce = [&](auto scope) {
        WorldMessenger::Publish(scope, BoughtIAPMessage{productId, Product(productId)});
        WorldMessenger::Publish(scope, UpdateTriggeredIAPPackageStateMessage{productId});
    };
    announce(ShopScope{});
    announce(EventOfferScope{});
}

// Each present waits for its own stall to be built, at level 1 or above, besides the purchase of
// the pack.
bool PlayerEventOfferOperation::CanClaimUnlockStallPackItem(const EventOfferUnlockStallPackConfigItem& item) const {
    return IsBoughtIAPPackage(IAPProductId::EventOfferUnlockStallsPack) &&
           StallLevel(item.unlockStallRequiredStallId) >= 1 && !IsClaimedUnlockStallPackItem(item.unlockStallRewardId);
}

bool PlayerEventOfferOperation::IsClaimedUnlockStallPackItem(int itemId) const {
    return _data->ClaimedUnlockStallsPack.contains(itemId);
}

// Only marks the present as taken. Checking CanClaimUnlockStallPackItem and handing it out are up
// to the caller.
void PlayerEventOfferOperation::ClaimUnlockStallPackItem(int itemId) {
    _data->ClaimedUnlockStallsPack.add(itemId);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUnlockStallsPackUpdateMessage{});
}

}  // namespace Runtime
