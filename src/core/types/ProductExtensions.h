#pragma once
#include <string>
#include <vector>

#include "core/types/Products.h"

namespace Runtime {

/// A subscription and the packs that are sold for it.
struct SubscriptionPackSet {
    IAPProductId BenefitId{};
    IAPProductId TimedPackId{};      ///< extends it by some days
    IAPProductId PermanentPackId{};  ///< unlocks it for ever

    bool Contains(IAPProductId id) const {
        return ContainsTimed(id) || (id != IAPProductId::None && id == PermanentPackId);
    }
    bool ContainsTimed(IAPProductId id) const { return id != IAPProductId::None && id == TimedPackId; }
};

/// What kind of product an id is.
struct IAPProductIdExtensions {
    static const std::vector<SubscriptionPackSet>& SubscriptionPackSets();

    static bool IsSubscription(IAPProductId id);
    static bool IsSubscription(const std::string& name);
    /// Timed packs only.
    static bool IsSubscriptionPack(IAPProductId id);
    static bool IsSubscriptionPack(const std::string& name);
    static bool IsPermanentSubscriptionPack(IAPProductId id);
    /// The subscription behind a pack; other ids stay as they are.
    static IAPProductId GetSubscriptionBenefitId(IAPProductId id);
    /// The timed pack of a subscription; other ids stay as they are.
    static IAPProductId GetSubscriptionPackId(IAPProductId id);
    static IAPProductId GetPermanentSubscriptionPackId(IAPProductId id);
    static bool TryParse(const std::string& name, IAPProductId& id);

    /// Whether the confirmation of a purchase explains the product.
    static bool ShouldDisplayVIPDescription(IAPProductId id);
    /// Whether its offer starts at a moment of its own for each player.
    static bool ShouldBeTriggered(IAPProductId id);
    static bool IsActivityPass(IAPProductId id, bool isTycoon) {
        return id == (isTycoon ? IAPProductId::IntervalActivityPass : IAPProductId::IntervalActivityEventPass);
    }
    static std::vector<IAPProductId> GetLastDayEventOfferItems();
    static bool IsLastDayEventOffer(IAPProductId id);
    static bool IsAutomatePack(IAPProductId id) { return id == IAPProductId::EventOfferAutomatePack; }
    static bool IsUnlockStallsPack(IAPProductId id) { return id == IAPProductId::EventOfferUnlockStallsPack; }
    /// A pack of the event's map that works until the season ends.
    static bool LastsForEventSeason(IAPProductId id) { return IsAutomatePack(id) || IsUnlockStallsPack(id); }
};

struct NormalProductIdExtensions {
    static std::vector<NormalProductId> BoostProfitIds();
};

}  // namespace Runtime
