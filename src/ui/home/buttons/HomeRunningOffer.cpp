#include "app/ui/Window.h"
#include "data/operations/world/PlayerWorldOperation.h"

namespace Runtime {

/// What an ad has brought to the stalls for a while, with the time that is left.
struct HomeRunningOffer : engine::Component {
    LoopAdsOfferType _offer{};
    Ref<Object> _running;
    Ref<Countdown> _timer;
    engine::DateTime _end;

    void onUpdate() override {
        const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        const bool isWorker = _offer == LoopAdsOfferType::ExtraWorkerOffer;
        const engine::DateTime end = isWorker ? world.ExtraWorkerEnd() : world.ProductiveEnd();
        _running->setActive(isWorker ? world.IsEnableExtraWorker() : world.IsEnableProductive());
        if (std::exchange(_end, end) != end) _timer->ShowUntil(end);
    }

    FIELDS(HomeRunningOffer, _offer, _running, _timer)
};
COMPONENT(HomeRunningOffer);

}  // namespace Runtime
