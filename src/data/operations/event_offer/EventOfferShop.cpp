// What the player buys and claims in the shop of the event world.
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/GameConfig.h"
#include "core/messages/DataMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/event_offer/EventsOfferShopConfig.h"
#include "core/types/ProductExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

/// Empty until the event's tables are loaded.
static const EventsOfferShopConfigItem& FreeEventReward(int dataId) {
    const auto table =
        Get<DataConfigManager>().GetData<EventsOfferShopConfig>(DataConfigKeys::GetEventOfferShopConfig(dataId));
    return table ? table->GetData() : EmptyRow<EventsOfferShopConfigItem>();
}

void PlayerEventOfferOperation::BoughtIAPPackage(IAPProductId productId, int slotId, float delayTime) {
    using namespace ShopRules;
    Made(_data->IAPBoughtProductIds).add(int32_t(productId));
    if (delayTime > 0) Made(_data->SlotCanTriggered)[slotId] = After(Now(), delayTime);
    if (IAPProductIdExtensions::IsActivityPass(productId, false))
        Get<SaveLoadManager>().PlayerIntervalActivityEventOperation->UnlockPremium(false);
    WorldMessenger::Publish(ShopScope{}, BoughtIAPMessage{productId, Product(productId)});
    WorldMessenger::Publish(ShopScope{}, UpdateTriggeredIAPPackageStateMessage{productId});
}

double PlayerEventOfferOperation::GetRemainTimeToTheNextDailyRewards() const {
    return ShopRules::SecondsUntil(_data->NextTimeClaimShopDailyReward);
}

bool PlayerEventOfferOperation::CanWatchAdsDailyRewards() const {
    return !CanClaimDailyRewards() && _data->CurrentWatchAdsDailyRewards < FreeEventReward(DataId()).gachaFreeWatchAds;
}

void PlayerEventOfferOperation::ClaimDailyRewards() {
    const float interval = float(FreeEventReward(DataId()).gachaFreeIntervalTime) * GameConfig::OneSecondInGame;
    _data->NextTimeClaimShopDailyReward = ShopRules::After(ShopRules::Now(), interval);
    _data->CurrentWatchAdsDailyRewards = 0;
    WorldMessenger::Publish(DataScope{}, EventOfferUpdatedShopDailyRewardMessage{});
}

void PlayerEventOfferOperation::WatchAdsDailyRewards() {
    ++_data->CurrentWatchAdsDailyRewards;
    WorldMessenger::Publish(DataScope{}, EventOfferUpdatedShopDailyRewardMessage{});
}

}  // namespace Runtime
