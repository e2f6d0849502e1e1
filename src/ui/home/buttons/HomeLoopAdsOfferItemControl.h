#pragma once
#include "core/tables/shop/LoopAdsOfferConfig.h"
#include "core/time/IUpdateTime.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Button;
class Image;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

class HomeOfferBadge;
class HomeSaleFaces;

/// Every so often a small offer for an ad pops up here and waits for a while. Its window pays.
class HomeLoopAdsOfferItemControl : public engine::Component, public IUpdateTime {
public:
    engine::Task<> Initialize();
    void DeInitialize();
    void ResetForNewStage();
    void UpdateTime(float deltaTime) override;

    static void describe(engine::Fields<HomeLoopAdsOfferItemControl>& f);

private:
    bool IsDisplaying() const { return _currentType != LoopAdsOfferType::None; }
    void CheckAndShow();
    void ShowPicture();
    void ForceHide();
    void OnClick();
    void OnHide();
    LoopAdsOfferDataConfigItem GetCurrentDataConfigItem() const;

    engine::Ref<HomeOfferBadge> _visual;
    engine::Ref<engine::Object> _gemContainer, _lootContainer, _productiveContainer, _extraWorkerContainer,
        _arenaContainer;
    engine::Ref<engine::Object> _ticketObject;
    engine::Ref<engine::Image> _progressImage;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::TweenAnimation> _warningAnimation;  ///< in the last quarter of its time
    engine::Ref<HomeSaleFaces> _sales;

    LoopAdsOfferConfigItem _configItem;
    LoopAdsOfferType _currentType = LoopAdsOfferType::None;
    bool _isStarted = false;  ///< a stall is built
    bool _isWarning = false;
    bool _isOfferTicketWhenWatchingAds = false;
    float _currentTimeInterval = 0;               ///< until the next offer
    float _timeExist = 0, _currentTimeExist = 0;  ///< of this one: in all, and left
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
