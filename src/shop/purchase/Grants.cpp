// What a product brings, whether it was paid or came with a gift code.
#include "core/Get.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/event_offer/EventsOfferMatrixConfig.h"
#include "core/tables/event_offer/EventsOffersSegmentsConfig.h"
#include "core/tables/features/ReturnRewardConfig.h"
#include "core/tables/shop/ExclusivePacksConfig.h"
#include "core/tables/shop/HiddenStashConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/time/TimeManager.h"
#include "core/types/ProductExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "data/save/SaveRecovery.h"
#include "engine/base/Log.h"
#include "engine/store/KeyValueStore.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/purchase/IAPManager.h"

namespace Runtime {

using engine::DateTime;
using engine::Task;

namespace {

// Both ends count. This relies on the order of the enum, so a product inserted between two ends
// joins their range.
bool IsAmong(IAPProductId id, IAPProductId first, IAPProductId last) { return id >= first && id <= last; }

void Append(ResourceRows& rows, const ResourceRows& more) { rows.insert(rows.end(), more.begin(), more.end()); }

// Returns what AddResources reports, not the rows passed in, and tags the entry with the product's
// name.
ResourceRows GiveFor(IAPProductId productId, const ResourceRows& rows,
                     ResourceEarnSourceType source = ResourceEarnSourceType::Iap) {
    return Get<SaveLoadManager>().PlayerResourceOperation->AddResources(rows, source,
                                                                        std::string(engine::enumName(productId)));
}

// Works on its own copy, so the table's row stays as it is. Zero points add no row.
ResourceRows WithVipCoins(ResourceRows rows, int vipPoint) {
    if (vipPoint > 0) rows.emplace_back(MoneyType::VipCoin, vipPoint);
    return rows;
}

/// What was paid before a season must not use up what that one sells.
template <class Event>
bool IsPaidInSeason(const Event& event, DateTime paidAt) {
    // Now plus the time left to the start is the moment of the start. If the event reports -3600
    // seconds, it began an hour ago: a payment from two hours ago fails, one from ten minutes ago
    // passes.
    return paidAt >= Get<TimeManager>().Now() + engine::TimeSpan::fromSeconds(event.GetRemainTimeToStart());
}

/// Answers the welcome that came with it.
ResourceRows RecordPurchase(const IAPConfigItem& row, DateTime paidAt) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    const IAPProductId id = row.productId;
    if (IsAmong(id, IAPProductId::LoopBattlePassPro, IAPProductId::LoopBattlePassElite))
        player.PlayerDailyRewardsOperation->BoughtIAPDailyBattlePass(id);

    // Asked before the purchase is recorded, because the answer depends on the same shop operation
    // that is changed below. It is handed out only at the end.
    const ResourceRows welcome = IAPManager::WelcomeGift(id);
    if (const auto& held = Get<GameplayManager>().WorldEventOperation; held && held->EventId() == row.eventId)
        held->BoughtIAPPackage(id);
    player.PlayerShopOperation->AddIAPProduct(id, paidAt);
    if (IAPProductIdExtensions::IsPermanentSubscriptionPack(id))
        player.PlayerShopOperation->UnlockSubscriptionPermanently(IAPProductIdExtensions::GetSubscriptionBenefitId(id));
    // An event's battle pass counts whenever it was paid; its other products count only if paid
    // since the season began.
    const auto event = player.GetMiniGameEventOperation(row.eventId);
    if (event && (event->BattlePassIAPProductId() == id || IsPaidInSeason(*event, paidAt))) event->BuyIAPProduct(id);
    return GiveFor(id, welcome);
}

// The rewards are given in any case. Only the entry in the event, with its slot and cooldown, is
// skipped for an ordinary pack that was paid before the season.
ResourceRows GrantEventPack(IAPProductId id, const IAPManager::EventPack& pack, DateTime paidAt) {
    PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    if (IAPProductIdExtensions::LastsForEventSeason(id) || IAPProductIdExtensions::IsActivityPass(id, false) ||
        IsPaidInSeason(event, paidAt))
        event.BoughtIAPPackage(id, pack.slotId, pack.cooldownToNext);
    const ResourceRows granted = GiveFor(id, pack.rewards);
    // An automate pack covers all stalls of the event, not just one.
    if (IAPProductIdExtensions::IsAutomatePack(id))
        for (const auto& [stallId, stall] : event.Stalls()) Get<GameplayManager>().AutomateStallEventOffer(stallId);
    return granted;
}

/// Here and not in the offer's window, for the store may deliver only at the next start. By then the next bank
/// or stash may have begun, which this purchase doesn't count for.
void EndOfferOf(IAPProductId id) {
    // The four offers are checked independently, so one product may end more than one of them.
    // Each needs the product to match what is on offer at this moment.
    PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    if (shop.CurrentFlashSaleIAPProductId() == int(id)) shop.BoughtFlashSale();
    if (shop.IsTriggeredExclusiveSale() && shop.GetCurrentExclusivePack().iapProductId == id)
        shop.BoughtExclusiveSale();
    const HiddenStashRewardConfigItem& step = shop.GetCurrentHiddenStashRewardItem();
    // A matching product isn't enough: the stash must be claimable, just as the piggy bank below
    // must be full.
    if (step.iapProductId == id && shop.CanClaimAnyHiddenStash()) shop.ClaimedHiddenStashMilestone(step.rewardId);
    if (shop.GetCurrentMilestoneConfig().iapProductId == id && shop.IsMaxCurrentPiggyGem()) shop.SetPiggyBankPurchase();
}

/// Packs whose limit begins anew with each day or season.
void CountAgainstLimit(IAPProductId id, DateTime paidAt) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    const TimeManager& clock = Get<TimeManager>();
    const auto& comeback = Get<DataConfigManager>().GetData<ReturnRewardConfig>()->GetData();
    // Compares numbered intervals instead of hours. If the payment falls in interval 41 and now is
    // interval 42, it belongs to an earlier day and leaves today's limit alone.
    if (std::ranges::count(comeback.returnPacks, id, &ReturnRewardReturnPack::returnPackId) &&
        clock.GetTimeInInterval(paidAt, comeback.dayDuration) >= clock.NowInInterval(comeback.dayDuration))
        player.PlayerReturnRewardOperation->BuyLimitedPack(id);
    // Several rushes may sell the same pack; each that can show, lists it and had started by the
    // payment counts it.
    for (const auto& rush : player.GetAllRushOperation())
        if (rush->IsCanShow() && IsPaidInSeason(*rush, paidAt) &&
            std::ranges::count(rush->GetPacks(), id, &RushEventConfigPackItem::packProductId))
            rush->AddBoughtTime(id);
}

// Covers what a purchase changes besides resources. The loot box products all raise the box by the
// same number of levels.
void ApplyEffect(IAPProductId id, DateTime paidAt) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    EndOfferOf(id);
    CountAgainstLimit(id, paidAt);
    if (IsAmong(id, IAPProductId::LootBoxLevelUp1, IAPProductId::LootBoxLevelUp3))
        player.PlayerLootingOperation->LevelUpImmediateBoxLevel(IAPManager::BOUGHT_BOX_LEVELS);
}

}  // namespace

// A product without a cost above zero is refused.
bool IAPManager::CanGrant(IAPProductId productId) { return GetConfiguredCost(productId) > 0; }

// Empty unless the product is a permanent pack and its membership's first-time reward is still
// open. The rewards come from the membership's row, not from the pack's.
ResourceRows IAPManager::WelcomeGift(IAPProductId productId) {
    const IAPProductId membership = IAPProductIdExtensions::GetSubscriptionBenefitId(productId);
    if (!IAPProductIdExtensions::IsPermanentSubscriptionPack(productId) ||
        !Get<SaveLoadManager>().PlayerShopOperation->CanClaimFirstTimeSubscription(membership))
        return {};
    return Get<DataConfigManager>().GetData<SubscriptionIAPConfig>()->GetSellingData(membership).rewards;
}

// Only the part beyond the normal rewards: with a multiplier of 3 and 100 gems, Grant gives 100
// and this adds 200. A multiplier of 1 or less adds nothing. VIP coins aren't multiplied, as they
// aren't in the row's rewards.
ResourceRows IAPManager::FirstPurchaseBonus(const IAPConfigItem& row) {
    if (row.firstTimeProfitMultiplier <= 1) return {};
    return ResourceDataExtenstions::Multiply(row.rewards, row.firstTimeProfitMultiplier - 1);
}

// Does all the loading a purchase may need, so that the grant itself can run without a wait.
// Products outside the event offers, and activity passes, get an empty pack.
Task<IAPManager::EventPack> IAPManager::LoadEventPack(const IAPConfigItem& row) {
    const IAPProductId id = row.productId;
    if (!row.isEventOffer || IAPProductIdExtensions::IsActivityPass(id, false)) co_return EventPack();
    DataConfigManager& tables = Get<DataConfigManager>();
    const int dataId = Get<SaveLoadManager>().PlayerEventOfferOperation->DataId();
    const int segmentType = Get<SaveLoadManager>().PlayerEventOfferOperation->EventSegmentType();
    // Without a segment the rewards come from the general matrix, and slot and cooldown keep their
    // defaults.
    if (segmentType < 1) {
        const auto matrix =
            co_await tables.Load<EventsOfferMatrixConfig>(DataConfigKeys::GetEventOfferMatrixConfig(dataId));
        co_return EventPack{.rewards = matrix->GetData().GetContent(id).rewards};
    }
    const auto segments =
        co_await tables.Load<EventsOffersSegmentsConfig>(DataConfigKeys::GetEventOfferSegmentsConfig(dataId));
    const EventsOffersSegmentsSlotConfigItem& slot = segments->GetData(dataId, segmentType).GetSlot(id);
    co_return EventPack{slot.GetContent(id).rewards, slot.slotId, slot.GetContent(id).cooldownToNext};
}

// The row found below points into items and is used after a wait, so the caller must keep that
// list alive until the task ends.
Task<ResourceRows> IAPManager::ProcessPurchaseValid(std::string productId, const std::vector<IAPConfigItem>& items,
                                                    std::string transactionId, DateTime paidAt) {
    IAPProductId id{};
    // An unknown name, like a product without a row, returns before Settle: nothing is saved, and
    // the transaction isn't confirmed.
    if (!IAPProductIdExtensions::TryParse(productId, id)) co_return ResourceRows();
    const IAPConfigItem& row = FirstRow(items, &IAPConfigItem::productId, id);
    if (row.productId == IAPProductId::None) co_return ResourceRows();
    const EventPack eventPack = co_await LoadEventPack(row);

    // An unset time counts as paid just now. It must be filled in before granting, which compares
    // it with the starts of seasons.
    if (paidAt == DateTime()) paidAt = Get<TimeManager>().Now();
    // Nothing waits from here on, so that no save holds half a purchase.
    ResourceRows granted;
    // When the row's event isn't there, the purchase is kept for it and the result stays empty. It
    // is settled all the same.
    if (IsEventThere(row))
        granted = Grant(row, eventPack, paidAt);
    else
        KeepForEvent(id, paidAt);
    Settle(transactionId);
    co_return granted;
}

// The order matters: RecordPurchase adds the product first, so a count of 1 below means that this
// is the first purchase. The results are joined into one list for display, and limits and offers
// are updated after all rewards.
ResourceRows IAPManager::Grant(const IAPConfigItem& row, const EventPack& eventPack, DateTime paidAt) {
    const IAPProductId id = row.productId;
    ResourceRows granted = RecordPurchase(row, paidAt);
    if (row.isEventOffer) Append(granted, GrantEventPack(id, eventPack, paidAt));
    Append(granted, GiveFor(id, WithVipCoins(row.rewards, row.vipPoint)));
    if (Get<SaveLoadManager>().PlayerShopOperation->GetBoughtCount(id) == 1)
        Append(granted, GiveFor(id, FirstPurchaseBonus(row), ResourceEarnSourceType::IAPBonusFirstPurchase));
    ApplyEffect(id, paidAt);
    Get<QuestManager>().UpdateQuests(QuestType::Purchase, 0, 1);
    return granted;
}

// ---- Subscriptions

const SubscriptionIAPConfigItem& IAPManager::GetSubscriptionPackConfig(const std::string& productId) {
    const auto& row = Get<DataConfigManager>().GetData<SubscriptionIAPConfig>()->GetData(productId);
    if (row.productId == IAPProductId::None)
        engine::log::error("[IAP] No subscription pack config row for " + productId);
    return row;
}

ResourceRows IAPManager::GrantFirstRewards(const SubscriptionIAPConfigItem& item) {
    return GiveFor(item.productId, WithVipCoins(item.rewards, item.vipPoint));
}

ResourceRows IAPManager::GrantSubscriptionPack(const SubscriptionIAPConfigItem& item) {
    PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    const IAPProductId benefit = IAPProductIdExtensions::GetSubscriptionBenefitId(item.productId);
    // Read before the two calls below change the shop's record; afterwards a first purchase could
    // no longer be told from a renewal.
    const bool isFirst = shop.CanClaimFirstTimeSubscription(benefit);
    shop.AddIAPProduct(item.productId);
    shop.ExtendSubscriptionPack(benefit, item.durationInDays);
    // A renewal extends the days but brings no rewards, so the returned list is empty.
    const ResourceRows granted = isFirst ? GrantFirstRewards(item) : ResourceRows();
    Get<QuestManager>().UpdateQuests(QuestType::Purchase, 0, 1);
    return granted;
}

// Has no wait between grant and settlement, so both land in the same save.
Task<ResourceRows> IAPManager::ProcessPackGrantValid(std::string productId, std::string transactionId) {
    const SubscriptionIAPConfigItem& row = GetSubscriptionPackConfig(productId);
    if (row.productId == IAPProductId::None) co_return ResourceRows();
    const ResourceRows granted = GrantSubscriptionPack(row);
    Settle(transactionId);
    co_return granted;
}

/// First the device, then the store: a game that stops in between finds the transaction known. Nobody waits for the
/// cloud, which may be far or have a question.
void IAPManager::Settle(const std::string& transactionId) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    // Recorded before the save, so the save that holds the goods also knows their transaction.
    if (!transactionId.empty()) player.PlayerShopOperation->AddTransaction(transactionId);
    player.Save(true, false);
    Get<SaveRecovery>().RenewCopy();  // the store doesn't bring again what is confirmed
    // If the device can't keep its data, the store isn't told, and the purchase stays unconfirmed
    // instead of being lost with the save.
    const bool isOnDevice = !engine::the<engine::Preferences>().isFailing();
    if (!transactionId.empty() && isOnDevice) engine::the<engine::Store>().confirm(transactionId);
    engine::run(player.TryToSaveCloud(false, false));
}

}  // namespace Runtime
