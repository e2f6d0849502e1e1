// What the store delivered late: the player is told once he has time for it. Products of an event that was over by
// then, or whose map wasn't played, are kept until it is there.
#include <set>

#include "app/ui/Window.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/base/Log.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/purchase/IAPManager.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime {
namespace {

/// Only there has the map a purse for the gold, stalls to automate, and currency that the first visit doesn't wipe.
bool IsOnMapOf(const IAPConfigItem& row) {
    if (IAPProductIdExtensions::IsActivityPass(row.productId, false)) return true;  // waits by itself
    const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    if (!event.IsInEvent() || event.MustLeave() || !Get<GameplayManager>().EventOfferStageContainer()) return false;
    if (IAPProductIdExtensions::LastsForEventSeason(row.productId) && event.IsBoughtIAPPackage(row.productId))
        return false;  // a second one is for the next season
    // Not every season has every pack.
    return !row.rewards.empty() || event.Tables().Pack(row.productId).iapProductId == row.productId;
}

bool IsInSeasonOf(const IAPConfigItem& row) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const Ref<IPlayerMiniGameEventOperation> event = player.GetMiniGameEventOperation(row.eventId);
    if (!event || row.eventId == EventId::SpecialOffer) return true;  // no currency of its own
    if (row.eventId == EventId::ZombieHunt) return player.PlayerZombieHuntEventOperation->CanAccess();
    // Each look has its own coins, and the welcome gift empties the purse.
    const IAPProductId id = row.productId;
    const bool isPass = event->BattlePassIAPProductId() == id;
    if (isPass && event->GetCurrentBoughtTime(id) > 0) return false;  // a second one is for the next season
    const bool isSold = event->GetProductBuyTimeLimit(id) > 0 || isPass;
    return event->IsCanShow() && isSold && !event->ShouldClaimStartRewards();
}

const IAPConfigItem& RowOfKept(int32_t productId) {
    return Get<DataConfigManager>().GetData<IAPConfig>()->GetData(IAPProductId(productId));
}

}  // namespace

bool IAPManager::IsEventThere(const IAPConfigItem& row) {
    return row.isEventOffer ? IsOnMapOf(row) : IsInSeasonOf(row);
}

void IAPManager::KeepForEvent(IAPProductId productId, engine::DateTime paidAt) {
    Get<SaveLoadManager>().PlayerShopOperation->KeepProduct(productId, paidAt);
    ShowToast(Words("purchase_kept_for_event"), ToastType::Success);
}

Task<> IAPManager::PresentLatePurchases(engine::Token token) {
    std::set<int32_t> failed;  // they are tried again at the next start, as the store does
    const auto isDue = [&](int32_t id) {
        return !failed.contains(id) && CanGrant(IAPProductId(id)) && IsEventThere(RowOfKept(id));
    };
    for (;;) {
        co_await engine::delay(1, token);
        if (!IsPlayerFree()) continue;
        if (!_unseen.empty()) {
            DataUtils::DisplayRewards(std::exchange(_unseen, {}), {});
            continue;
        }
        const std::vector<int32_t>& kept = Get<SaveLoadManager>().PlayerShopOperation->KeptProducts();
        const auto next = std::ranges::find_if(kept, isDue);
        if (next == kept.end()) continue;
        const int32_t id = *next;
        try {
            co_await GrantKept(IAPProductId(id));
        } catch (const std::exception&) {
            engine::log::exception("a purchase that was kept was not granted");
            failed.insert(id);
        }
    }
}

Task<> IAPManager::GrantKept(IAPProductId productId) {
    const IAPConfigItem& row = RowOfKept(int32_t(productId));
    const EventPack eventPack = co_await LoadEventPack(row);
    PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    // The event, or the player, may have gone while the table was loaded.
    if (!std::ranges::count(shop.KeptProducts(), int32_t(productId)) || !IsEventThere(row)) co_return;
    const ResourceRows granted = Grant(row, eventPack, shop.KeptProductPaidAt(productId));
    shop.TakeKeptProduct(productId);  // only now: what fails stays
    Settle({});
    co_await UIManager::Idle();
    DataUtils::DisplayRewards(granted, {});
}

}  // namespace Runtime
