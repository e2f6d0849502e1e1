#include "data/operations/shop/PlayerShopOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"

namespace Runtime {
namespace {

engine::Map<int32_t, engine::DateTime> boostEnds(const PlayerShopData& data, bool isInEvent) {
    return isInEvent ? data.BoostProfitEndTimeWorldEvent : data.BoostProfitEndTime;
}

}  // namespace

PlayerShopOperation::PlayerShopOperation(engine::Ref<PlayerShopData> data, engine::Ref<PlayerWorldData> world)
    : _data(std::move(data)), _worldData(std::move(world)) {
    if (!_data->BoostProfitEndTime) _data->BoostProfitEndTime = decltype(_data->BoostProfitEndTime)::make();
    if (!_data->BoostProfitEndTimeWorldEvent)
        _data->BoostProfitEndTimeWorldEvent = decltype(_data->BoostProfitEndTimeWorldEvent)::make();
    if (!_data->IAPBought) _data->IAPBought = decltype(_data->IAPBought)::make();
}

int PlayerShopOperation::GetTotalIAPCount() const {
    int count = 0;
    for (const auto& [product, times] : _data->IAPBought) count += times;
    return count;
}

bool PlayerShopOperation::IsBought(IAPProductId productId) const {
    const int32_t* times = _data->IAPBought.find(int32_t(productId));
    return times && *times > 0;
}

bool PlayerShopOperation::CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row,
                                                                       bool includeDurationLimit) const {
    return CanShowOfferBasedOnBuyTimeAndUnlockCondition(row.productId, includeDurationLimit);
}

IAPConfigItem PlayerShopOperation::GetCurrentFlashSaleIAPConfigItem() const { return {}; }
IAPConfigItem PlayerShopOperation::GetCurrentExclusiveIAPConfigItem() const { return {}; }

void PlayerShopOperation::StartBoostProfitBuyTime(NormalProductId productId, float duration, bool isInEvent,
                                                  bool ifNotIgnore) {
    const bool isRunning = IsActiveNormalBoostProfit(productId, isInEvent);
    if (!isRunning && ifNotIgnore) return;
    engine::DateTime& end = boostEnds(*_data, isInEvent)[int32_t(productId)];
    end = (isRunning ? end : Get<TimeManager>().Now()) + engine::TimeSpan::fromSeconds(duration);
    WorldMessenger::Publish(ShopScope{}, UpdatedShopBoostProfitMessage{productId});
}

bool PlayerShopOperation::IsActiveNormalBoostProfit(NormalProductId productId, bool isInEvent) const {
    return GetRemainBoostProfitTotalSeconds(productId, isInEvent) > 0;
}

double PlayerShopOperation::GetRemainBoostProfitTotalSeconds(NormalProductId productId, bool isInEvent) const {
    const engine::DateTime* end = boostEnds(*_data, isInEvent).find(int32_t(productId));
    return end ? (*end - Get<TimeManager>().Now()).totalSeconds() : 0;
}

}  // namespace Runtime
