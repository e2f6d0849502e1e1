/*
 * Answers what kind of product an id is. The subscription questions share one table that ties each
 * benefit to its timed and its permanent pack, while the other questions use fixed lists or a
 * range of ids. The overloads that take a name parse it first and then ask the same question of
 * the id.
 */
#include "core/types/ProductExtensions.h"

#include <algorithm>

namespace Runtime {
namespace {

bool IsOneOf(IAPProductId id, std::initializer_list<IAPProductId> ids) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

/// The set of a subscription; an empty one when the id is none.
SubscriptionPackSet SetOf(IAPProductId benefitId) {
    for (const SubscriptionPackSet& set : IAPProductIdExtensions::SubscriptionPackSets())
        if (set.BenefitId == benefitId) return set;
    // The fields are value-initialised here, and IsSubscription relies on that BenefitId being
    // equal to None.
    return {};
}

}  // namespace

const std::vector<SubscriptionPackSet>& IAPProductIdExtensions::SubscriptionPackSets() {
    using enum IAPProductId;
    // Each row is benefit, timed pack, permanent pack, in the order of the struct's fields. The
    // lookups below all read this table, so a new row is enough for them to know another
    // subscription.
    static const std::vector<SubscriptionPackSet> sets = {{BunkerClub, BunkerClubPack, BunkerClubPackPermanent},
                                                          {SkipAdsSub, SkipAdsSubPack, SkipAdsSubPackPermanent}};
    return sets;
}

bool IAPProductIdExtensions::IsSubscription(IAPProductId id) { return SetOf(id).BenefitId != IAPProductId::None; }

bool IAPProductIdExtensions::IsSubscription(const std::string& name) {
    IAPProductId id{};
    // The id is tested only after parsing succeeds, so an unknown name is simply no subscription.
    return TryParse(name, id) && IsSubscription(id);
}

bool IAPProductIdExtensions::IsSubscriptionPack(IAPProductId id) {
    return std::ranges::any_of(SubscriptionPackSets(), [&](const auto& set) { return set.ContainsTimed(id); });
}

bool IAPProductIdExtensions::IsSubscriptionPack(const std::string& name) {
    IAPProductId id{};
    return TryParse(name, id) && IsSubscriptionPack(id);
}

bool IAPProductIdExtensions::IsPermanentSubscriptionPack(IAPProductId id) {
    // With timed packs ruled out, only a permanent pack still maps to a different id:
    // BunkerClubPackPermanent becomes BunkerClub, while BunkerClub stays itself and fails.
    return !IsSubscriptionPack(id) && GetSubscriptionBenefitId(id) != id;
}

IAPProductId IAPProductIdExtensions::GetSubscriptionBenefitId(IAPProductId id) {
    // Contains looks at the two packs only, so a benefit id matches no row and comes back through
    // the last return.
    for (const SubscriptionPackSet& set : SubscriptionPackSets())
        if (set.Contains(id)) return set.BenefitId;
    return id;
}

IAPProductId IAPProductIdExtensions::GetSubscriptionPackId(IAPProductId id) {
    const SubscriptionPackSet set = SetOf(id);
    // SetOf finds benefit ids only, so a pack passed in here is returned unchanged.
    return set.TimedPackId != IAPProductId::None ? set.TimedPackId : id;
}

IAPProductId IAPProductIdExtensions::GetPermanentSubscriptionPackId(IAPProductId id) {
    // Unlike the timed lookup, this does not fall back to the id passed in: without a subscription
    // the result is the empty set's value.
    return SetOf(id).PermanentPackId;
}

bool IAPProductIdExtensions::TryParse(const std::string& name, IAPProductId& id) {
    const auto parsed = engine::parseEnum<IAPProductId>(name);
    // On failure the caller's id keeps its old value, so check the result before using it.
    if (parsed) id = *parsed;
    return parsed.has_value();
}

bool IAPProductIdExtensions::ShouldDisplayVIPDescription(IAPProductId id) {
    using enum IAPProductId;
    // The range takes in whatever ids lie between its two ends, so their order in the enum
    // matters.
    return (id >= BattlePassPremiumTycoon && id <= BattlePassEliteLevelUpCrowbar) ||
           IsOneOf(id, {IncreaseAllProfit, IncreaseProfitThreeDays, LootBoxLevelUp1, LootBoxLevelUp2, LootBoxLevelUp3,
                        ValentinePass, PatrickPass, SkipAdsLuckyWheel, IncreaseAllProfitX4Forever, SlotMachinePass,
                        NoelSlotMachinePass, EventOfferAutomatePack, EventOfferUnlockStallsPack, IndependencePass,
                        HarvestBattlePass});
}

bool IAPProductIdExtensions::ShouldBeTriggered(IAPProductId id) {
    using enum IAPProductId;
    return IsOneOf(id, {StarterPackNormal, StarterPackPremium, StarterPackAmethyst, StarterPackTopaz, StarterPackRuby,
                        SkipAdsSub});
}

std::vector<IAPProductId> IAPProductIdExtensions::GetLastDayEventOfferItems() {
    using enum IAPProductId;
    return {EventOfferLastDayPack1, EventOfferLastDayPack2, EventOfferLastDayPack3};
}

bool IAPProductIdExtensions::IsLastDayEventOffer(IAPProductId id) {
    return std::ranges::count(GetLastDayEventOfferItems(), id) > 0;
}

std::vector<NormalProductId> NormalProductIdExtensions::BoostProfitIds() {
    using enum NormalProductId;
    return {BoostProfitx2, BoostProfitx5, BoostProfitX4, BoostProfitx2Arena, BoostProfitx15Arena};
}

}  // namespace Runtime
