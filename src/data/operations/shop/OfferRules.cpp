// Which products of the store are offered, and the stock of those that are refilled.
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/looting/LootingBoxLevelUpConfig.h"
#include "core/tables/shop/LoopOfferIAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/looting/GearPacks.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

namespace {

/// The store's reviewers must be able to see every product.
bool IsInReview() { return Get<RemoteConfigManager>().GetIAPEnableForReview(); }

/// Of each family of starter packs a player gets one.
bool HasPackOfSameFamily(const PlayerShopOperation& shop, IAPProductId id) {
    using enum IAPProductId;
    // Buying either of these two hides both.
    if (id == StarterPackNormal || id == StarterPackPremium)
        return shop.IsBought(StarterPackNormal) || shop.IsBought(StarterPackPremium);
    // The three gem packs form the other family; products outside both families are not held back
    // here.
    return (id == StarterPackAmethyst || id == StarterPackTopaz || id == StarterPackRuby) &&
           shop.HasPurchasedStarterPack();
}

bool IsOffered(const PlayerShopOperation& shop, IAPProductId id) {
    // None is ruled out first, so no product row is looked up for it.
    return id != IAPProductId::None && shop.CanShowOfferBasedOnBuyTimeAndUnlockCondition(id, true);
}

const LoopOfferIAPConfigItem& LoopOffer(int id) { return Table<LoopOfferIAPConfig>().GetData(id); }

}  // namespace

bool PlayerShopOperation::HasReached(int worldId, int stageId) const {
    // Pairs compare the world first and the stage only within the same world: 3-1 has reached 2-9,
    // but 2-4 hasn't reached 2-5.
    return std::pair(_worldData->CurrentWorldId, _worldData->CurrentStageId) >= std::pair(worldId, stageId);
}

bool PlayerShopOperation::IsPastLastWorld(const IAPConfigItem& row) const {
    // The last world itself still counts: with worldIdDuration 3 the product stays through world 3
    // and goes in world 4. A value of 0 sets no end.
    return row.worldIdDuration > 0 && _worldData->CurrentWorldId > row.worldIdDuration;
}

bool PlayerShopOperation::MeetsUnlockCondition(const IAPConfigItem& row) const {
    // From the stage after the unlock stage on, the stall and the upgrade no longer matter. A row
    // that unlocks at 2-5 checks them at 2-5 only, and passes without them at 2-6 or 3-1.
    if (HasReached(row.unlockWorldId, row.unlockStageId + 1)) return true;
    if (!HasReached(row.unlockWorldId, row.unlockStageId)) return false;
    if (row.requireStallId != 0) {
        const engine::Ref<PlayerStallData> stall = ValueOf(_worldData->Stalls, row.requireStallId);
        // A stall the player doesn't have fails just like one whose level is too low.
        if (!stall || stall->Level < row.requireStallLevel) return false;
    }
    // An id of 0 asks for no upgrade. When a row names both a stall and an upgrade, both are
    // needed.
    return row.requireUpgradeId == 0 || _worldData->Upgrades.contains(row.requireUpgradeId);
}

bool PlayerShopOperation::CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row,
                                                                       bool includeDurationLimit) const {
    if (IsInReview()) return true;
    if (HasPackOfSameFamily(*this, row.productId) || IsPastLastWorld(row)) return false;
    // A limit of 0 means no limit; with a limit of 1 the first purchase ends the offer.
    if (row.limit != 0 && GetBoughtCount(row.productId) >= row.limit) return false;
    if (!GearPacks::AreWorthWearing(row.rewards)) return false;
    // Without the duration limit, a product that still has to be triggered can pass, since its
    // time window isn't looked at.
    return MeetsUnlockCondition(row) && (!includeDurationLimit || CanShowOfferBasedOnDurationLimit(row));
}

bool PlayerShopOperation::CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId productId,
                                                                       bool includeDurationLimit) const {
    return CanShowOfferBasedOnBuyTimeAndUnlockCondition(Product(productId), includeDurationLimit);
}

bool PlayerShopOperation::CanShowOfferBasedOnDurationLimit(const IAPConfigItem& row) const {
    // Asked again here because this method can also be called on its own, without the checks of
    // the full rule.
    if (IsInReview()) return true;
    if (IsPastLastWorld(row)) return false;
    if (!IAPProductIdExtensions::ShouldBeTriggered(row.productId)) return true;
    // The contains test can't be dropped: for a package that wasn't triggered the remaining time
    // is 0, which would pass the comparison. A duration of 0 or less leaves a triggered package
    // without an end.
    return _data->TriggeredIAPPackageMilestone.contains(int32_t(row.productId)) &&
           (row.duration <= 0 || GetRemainTimeToStopTheIAPPackage(row) >= 0);
}

bool PlayerShopOperation::CheckAndTriggerIAPPackage(IAPProductId productId) {
    // Only the first call sets the start, so later ones can't prolong the offer. The answer tells
    // whether this call started it.
    if (_data->TriggeredIAPPackageMilestone.contains(int32_t(productId))) return false;
    _data->TriggeredIAPPackageMilestone[int32_t(productId)] = Now();
    WorldMessenger::Publish(ShopScope{}, UpdateTriggeredIAPPackageStateMessage{productId});
    return true;
}

double PlayerShopOperation::GetRemainTimeToStopTheIAPPackage(const IAPConfigItem& row) const {
    const engine::DateTime* start = _data->TriggeredIAPPackageMilestone.find(int32_t(row.productId));
    return start ? SecondsUntil(After(*start, double(row.duration))) : 0;
}

bool PlayerShopOperation::ShouldShowIAPArenaItem() const {
    // This answer also unlocks the free shovels early, in IsUnlocked.
    return IsOffered(*this, Get<SaveLoadManager>().PlayerLootingOperation->GetCurrentSuitableIAPArenaItemOffer());
}

bool PlayerShopOperation::ShouldShowIAPLootingBoxLevelUp() const {
    return IsOffered(
        *this,
        Get<SaveLoadManager>().PlayerLootingOperation->GetCurrentSuitableIAPLootingBoxLevelUpOffer().iapProductId);
}

// ---- Stock that is refilled

double PlayerShopOperation::GetRemainTimeToResetLoopOffer(int id) const {
    // Counts to the next border of the clock's intervals, whenever the stock was last refilled.
    return double(Get<TimeManager>().RemainTimeToNextInterval(LoopOffer(id).duration));
}

bool PlayerShopOperation::ShouldResetLoopOffer(int id) const {
    const TimeManager& clock = Get<TimeManager>();
    const engine::DateTime* last = _data->LoopOfferLastResetTime.find(id);
    const int period = LoopOffer(id).duration;
    // An offer without a recorded reset is due at once. Unlike the normal shop, any different
    // interval counts, so a clock set back also brings a refill.
    return !last || clock.GetTimeInInterval(*last, period) != clock.NowInInterval(period);
}

void PlayerShopOperation::ResetLoopOffer(int id) {
    // Clears only the packs listed in this offer; other entries in the same map keep their counts.
    for (const LoopOfferIAPLimitConfigItem& pack : LoopOffer(id).limits)
        _data->IAPBoughtCanReset.remove(int32_t(pack.iapProductId));
    _data->LoopOfferLastResetTime[id] = Now();
}

int PlayerShopOperation::GetBoughtTimeInLoopOffer(IAPProductId productId) const {
    return ValueOf(_data->IAPBoughtCanReset, productId);
}

bool PlayerShopOperation::IsOfCurrentStock(IAPProductId productId, engine::DateTime paidAt) const {
    const TimeManager& clock = Get<TimeManager>();
    // One offer that lists the product and has been refilled since the payment is enough to say
    // no: paid in interval 10 and asked in 11, the purchase belongs to the old stock. A product in
    // no loop offer passes whatever its payment time.
    return std::ranges::none_of(Table<LoopOfferIAPConfig>().items, [&](const LoopOfferIAPConfigItem& offer) {
        return std::ranges::count(offer.limits, productId, &LoopOfferIAPLimitConfigItem::iapProductId) > 0 &&
               clock.GetTimeInInterval(paidAt, offer.duration) < clock.NowInInterval(offer.duration);
    });
}

}  // namespace Runtime
