// The flash sale, offered at a moment of need, and the exclusive sale, whose packs follow each other for ever.
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/ExclusivePacksConfig.h"
#include "core/tables/shop/FlashPacksConfig.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/looting/GearPacks.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

namespace {

// True when at least one reward of the pack is the given currency; the amount plays no part.
bool HoldsMoney(const IAPConfigItem& row, MoneyType money) {
    return std::ranges::count(row.rewards, ResourceId(money), &ResourceData::ResourceId) > 0;
}

}  // namespace

// ---- The flash sale

TriggerAnswer PlayerShopOperation::CheckAndTriggerFlashSale(MoneyType lackMoneyType, bool afterWatchAds,
                                                            bool afterLoseCombat) {
    // The unlock is asked for only until the flag below is set. From then on the feature stays
    // open for this player, even if this call goes on to offer nothing.
    if (!_data->IsTriggeredFlashSale && !IsReached(UnlockFeatureType::FlashSale)) return {};
    _data->IsTriggeredFlashSale = true;
    // A running sale is never replaced here. The answer says whether that sale fits the present
    // need, so the caller can show it again without treating it as new.
    if (IsShowingFlashSale()) return {.IsTriggered = FlashSaleSuits(lackMoneyType, afterWatchAds, afterLoseCombat)};
    // This time covers both the showing time and the pause after it, so a sale that has expired
    // unpaid still blocks the next one for a while.
    if (Now() < _data->NextTimeTriggeredFlashSale) return {};

    const IAPProductId product = ChooseFlashSale(lackMoneyType, afterWatchAds, afterLoseCombat);
    if (product == IAPProductId::None || !GearPacks::AreWorthWearing(Product(product).rewards)) return {};
    const FlashPacksConfigItem& rules = *_flashSaleConfig;
    // The pause depends on who lets the sale expire: paying players have their own value, and for
    // the others it changes once the ad-only days are over.
    const int unpaidPause = IsPastAdOnlyDays() ? rules.cooldownAfterExpiredFomo : rules.cooldownAfterExpiredFomoAds;
    BeginFlashSale(product, IsPaidUser() ? rules.cooldownAfterExpired : unpaidPause);
    return {.IsTriggered = true, .IsJustTriggered = true};
}

// Checks one need only, in the order ads, lost combat, missing money. When afterWatchAds is set,
// the other two arguments are ignored.
bool PlayerShopOperation::FlashSaleSuits(MoneyType lackMoneyType, bool afterWatchAds, bool afterLoseCombat) const {
    const IAPConfigItem& row = GetCurrentFlashSaleIAPConfigItem();
    if (afterWatchAds) return HoldsMoney(row, MoneyType::SkipAds);
    // Combat packs are recognised by their enum name in snake case, so renaming a product can
    // change the answer.
    if (afterLoseCombat)
        return StringExtensions::SnakeCase(engine::enumName(row.productId)).find("combat") != std::string::npos;
    // Without this test for None, a call that names no missing currency would go on to search the
    // rewards for it.
    return lackMoneyType != MoneyType::None && HoldsMoney(row, lackMoneyType);
}

bool PlayerShopOperation::IsPastAdOnlyDays() const {
    // The limit day itself still counts as ad-only: with dayOfferAds at 3, day 3 gives false and
    // day 4 gives true.
    return Get<SaveLoadManager>().PlayerGeneralOperation->DaysOfPlaying() > _flashSaleConfig->dayOfferAds;
}

// Picks the pack list first, by progress or by payment, then the row in it that matches the need.
// None means that there is nothing to offer.
IAPProductId PlayerShopOperation::ChooseFlashSale(MoneyType lackMoneyType, bool afterWatchAds,
                                                  bool afterLoseCombat) const {
    using Pack = FlashPacksTriggeredConditionConfigItem;
    const std::vector<Pack>* packs = nullptr;
    // The last phase reached wins, so phases must be listed from the earliest stage to the latest.
    for (const FlashPacksFomoPhaseConfigItem& phase : _flashSaleConfig->phases)
        if (HasReached(phase.startWorldId, phase.startStageId)) packs = &phase.packs;
    // Paying players get their own list whatever phase they are in, even when they have reached
    // none.
    if (IsPaidUser()) packs = &_flashSaleConfig->paidPacks;
    if (!packs) return IAPProductId::None;

    // Missing money goes before the other needs. When no row matches it, the ad and combat rows
    // aren't tried. During the ad-only days this branch and the combat one are closed, so only a
    // watched ad can lead to a sale.
    if (IsPastAdOnlyDays() && lackMoneyType != MoneyType::None)
        return FirstRow(*packs, &Pack::triggeredMoneyType, lackMoneyType).iapProductId;
    if (afterWatchAds) return FirstRow(*packs, &Pack::isTriggeredAfterWatchAds, true).iapProductId;
    if (IsPastAdOnlyDays() && afterLoseCombat)
        return FirstRow(*packs, &Pack::isTriggeredAfterLoseBattle, true).iapProductId;
    return IAPProductId::None;
}

void PlayerShopOperation::BeginFlashSale(IAPProductId productId, int pause) {
    _data->CurrentFlashSaleId = int32_t(productId);
    _data->LastTimeTriggeredFlashSale = Now();
    // The pause begins when the showing time ends. With 3600 seconds of showing and a pause of
    // 7200, the next sale may start 10800 seconds from now.
    _data->NextTimeTriggeredFlashSale = After(Now(), _flashSaleConfig->flashSaleCooldown + pause);
    WorldMessenger::Publish(ShopScope{}, UpdateFlashSaleMessage{});
}

// Puts the given product in place of the current one without asking about unlock, pause or need.
// It takes the pause that follows a purchase.
void PlayerShopOperation::ForceTriggeredFlashSale(IAPProductId productId) {
    BeginFlashSale(productId, _flashSaleConfig->cooldownAfterBuy);
}

// The rewards are judged again on each call, so a sale can vanish before its time is over once
// they no longer pass AreWorthWearing.
bool PlayerShopOperation::IsShowingFlashSale() const {
    return _data->IsTriggeredFlashSale && GetCurrentFlashSaleIAPConfigItem().productId != IAPProductId::None &&
           GetRemainTimeToStopFlashSale() > 0 && GearPacks::AreWorthWearing(GetCurrentFlashSaleIAPConfigItem().rewards);
}

// Zero or negative once the sale is over; callers compare with 0.
double PlayerShopOperation::GetRemainTimeToStopFlashSale() const {
    return SecondsUntil(After(_data->LastTimeTriggeredFlashSale, _flashSaleConfig->flashSaleCooldown));
}

int PlayerShopOperation::CurrentFlashSaleIAPProductId() const { return _data->CurrentFlashSaleId; }

const IAPConfigItem& PlayerShopOperation::GetCurrentFlashSaleIAPConfigItem() const {
    return Product(IAPProductId(_data->CurrentFlashSaleId));
}

bool PlayerShopOperation::IsCurrentFlashSaleOpenedForLackResource(MoneyType moneyType) const {
    return IsShowingFlashSale() && HoldsMoney(GetCurrentFlashSaleIAPConfigItem(), moneyType);
}

void PlayerShopOperation::BoughtFlashSale() {
    _data->CurrentFlashSaleId = -1;
    // Counted from the start of the sale, not from the purchase. A sale begun at 12:00 with one
    // hour of showing and a two-hour pause allows the next at 15:00, even if it was bought at
    // 12:10.
    _data->NextTimeTriggeredFlashSale = After(_data->LastTimeTriggeredFlashSale,
                                              _flashSaleConfig->flashSaleCooldown + _flashSaleConfig->cooldownAfterBuy);
    WorldMessenger::Publish(ShopScope{}, UpdateFlashSaleMessage{});
}

// ---- The exclusive sale

/// A saved tier that the table no longer has counts as the first.
const ExclusivePacksTierConfigItem& PlayerShopOperation::ExclusiveTier() const {
    const ExclusivePacksConfig& table = Table<ExclusivePacksConfig>();
    const ExclusivePacksTierConfigItem& tier = table.GetConfigItem(_data->CurrentExclusiveTierId);
    // A tierId of 0 marks a row that wasn't found, so real tiers must be numbered from 1.
    return tier.tierId != 0 ? tier : table.GetConfigItem(1);
}

const ExclusivePacksPackConfigItem& PlayerShopOperation::GetCurrentExclusivePack() const {
    const std::vector<ExclusivePacksPackConfigItem>& packs = ExclusiveTier().packs;
    const int packId = _data->CurrentExclusivePackId;
    // The id is compared with the number of packs, which works only while ids run from 1 without
    // gaps. A saved id of 5 in a tier of 4 packs falls back to pack 1.
    return FirstRow(packs, &ExclusivePacksPackConfigItem::packId, packId > int(packs.size()) ? 1 : packId);
}

const IAPConfigItem& PlayerShopOperation::GetCurrentExclusiveIAPConfigItem() const {
    return Product(GetCurrentExclusivePack().iapProductId);
}

// Packs must be listed by rising id. With packs 1 to 4 and startToLoop on pack 2, the order is 1,
// 2, 3, 4, 2, 3, 4, 2.
int PlayerShopOperation::NextExclusivePackId() const {
    const std::vector<ExclusivePacksPackConfigItem>& packs = ExclusiveTier().packs;
    const int next = GetCurrentExclusivePack().packId + 1;
    if (!packs.empty() && next <= packs.back().packId) return next;
    return FirstRow(packs, &ExclusivePacksPackConfigItem::startToLoop, true).packId;
}

// The start may lie in the future, and the pack stays hidden until then. The wait for a downgrade
// begins again now, not at that start.
void PlayerShopOperation::ScheduleExclusivePack(int tierId, int packId, engine::DateTime from) {
    _data->CurrentExclusiveTierId = tierId;
    _data->CurrentExclusivePackId = packId;
    _data->MilestoneTimeToDowngradeExclusiveTier = Now();
    _data->LastTimeTriggeredExclusivePack = from;
    // Must come last, because the expiry is worked out from the tier, pack and start saved above.
    UpdateExclusivePack();
}

void PlayerShopOperation::UpdateExclusivePack() {
    _data->ExpiredTimeExclusiveSale =
        After(_data->LastTimeTriggeredExclusivePack, double(GetCurrentExclusiveIAPConfigItem().duration));
}

bool PlayerShopOperation::CheckAndTriggerExclusiveSale() {
    if (!_data->IsTriggeredExclusiveSale && !IsReached(UnlockFeatureType::ExclusiveSale)) return false;
    // Saved ids of zero or less count as not started, so such a player begins again at tier 1,
    // pack 1.
    if (_data->IsTriggeredExclusiveSale && _data->CurrentExclusiveTierId > 0 && _data->CurrentExclusivePackId > 0)
        return false;
    _data->IsTriggeredExclusiveSale = true;
    ScheduleExclusivePack(1, 1, Now());
    WorldMessenger::Publish(ShopScope{}, UpdateExclusiveSaleMessage{});
    WorldMessenger::Publish(DataScope{}, TriggeredFeatureMessage{UnlockFeatureType::ExclusiveSale});
    return true;
}

// Moves on when a pack wasn't bought. It publishes nothing; the returned true is the only sign of
// a change.
bool PlayerShopOperation::CheckAndTriggerNextPackExclusiveSale() {
    const ExclusivePacksTierConfigItem& tier = ExclusiveTier();
    // Measured from the start of the pack. After a purchase that start is itself one delay ahead,
    // so with a delay of one day in both tiers the new pack gives way two days after the purchase.
    if (Now() <= After(_data->LastTimeTriggeredExclusivePack, tier.delayTimeToDisplayNextPack)) return false;
    if (tier.tierExpiredDowngrade &&
        Now() > After(_data->MilestoneTimeToDowngradeExclusiveTier, tier.tierExpiredDuration))
        ScheduleExclusivePack(std::max(tier.tierId - 1, 1), 1, Now());
    else
        ScheduleExclusivePack(tier.tierId, NextExclusivePackId(), Now());
    return true;
}

void PlayerShopOperation::BoughtExclusiveSale() {
    const ExclusivePacksTierConfigItem& tier = ExclusiveTier();
    const engine::DateTime from = After(Now(), tier.delayTimeToDisplayNextPack);
    // A purchase raises the tier, and the highest tier steps through its own packs instead. The
    // last row must therefore hold the highest tierId.
    if (tier.tierId < Table<ExclusivePacksConfig>().items.back().tierId)
        ScheduleExclusivePack(tier.tierId + 1, 1, from);
    else
        ScheduleExclusivePack(tier.tierId, NextExclusivePackId(), from);
    WorldMessenger::Publish(ShopScope{}, UpdateExclusiveSaleMessage{});
}

bool PlayerShopOperation::IsTriggeredExclusiveSale() const { return _data->IsTriggeredExclusiveSale; }

bool PlayerShopOperation::IsShowingExclusiveSale() const {
    return _data->IsTriggeredExclusiveSale && _data->CurrentExclusivePackId > 0 && _data->CurrentExclusiveTierId > 0 &&
           Now() >= _data->LastTimeTriggeredExclusivePack && GetRemainTimeToFinishExclusiveSale() > 0;
}

double PlayerShopOperation::GetRemainTimeToFinishExclusiveSale() const {
    return SecondsUntil(_data->ExpiredTimeExclusiveSale);
}

}  // namespace Runtime
