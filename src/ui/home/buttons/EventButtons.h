#pragma once
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/events/RushTimers.h"
#include "ui/common/LoadedIcon.h"
#include "ui/home/buttons/HomeButtonControl.h"

namespace Runtime {

// The home screen's buttons for events that come and go. Those of the mini events are in MiniEventButtons.h.

/// Leads to the event's world, or to the rewards that the last event still owes.
class HomeEventOfferItemControl : public HomeButtonControl, public IEventOfferUI {
public:
    void SetupEventOfferVisual(bool isShow, bool isWaiting) override;
    void UpdateEventOfferVisual(double remainTime) override;
    void UpdateEventOfferVisualWaitingNextEvent(double remainTime) override;
    static void describe(engine::Fields<HomeEventOfferItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;
    void OnClick() override;
    void UpdateToUnlockEvent();
    void UpdateUI();

    std::vector<engine::Ref<engine::Object>> _rewardObjects, _gateObjects;
    engine::Ref<engine::Object> _tutHandContainer;
    engine::Ref<engine::Image> _iconImage;
    LoadedIcon _icon;
    bool _isInitialized = false;  ///< it was seen unlocked
    bool _isRunning = false, _isWaiting = false;
};

struct HomeEventRushItem {
    RushEventType rushEventType{};
    engine::Ref<engine::Object> rushObject;
    engine::Ref<engine::Text> remainTimeText;
    static void describe(engine::Fields<HomeEventRushItem>& f);
};

/// Shows the rush that ends first, or else the one that begins first.
class HomeEventRushItemControl : public HomeButtonControl, public IEventRushUI {
public:
    void SetupEventRushVisual(bool, bool, RushEventType) override { UpdateUI(); }
    void UpdateEventRushVisual(double remainTime, RushEventType eventType) override;
    void UpdateEventRushVisualWaitingNextEvent(double remainTime, RushEventType eventType) override;
    static void describe(engine::Fields<HomeEventRushItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;
    void UpdateUIVisual() { Show(IsUnlocked(UnlockFeatureType::EventRush)); }
    void UpdateUI();
    void ShowTimeOf(RushEventType eventType, double seconds);

    std::vector<HomeEventRushItem> _items;
};

}  // namespace Runtime
