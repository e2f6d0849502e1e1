#pragma once
#include "app/world/IClickable.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"

namespace engine {
class ColourAdjust;
class Text;
}  // namespace engine

namespace Runtime {

class CharacterEquipmentHolder;

/// A survivor who stands on the event's map and can be tapped.
class EventOfferFigure : public engine::Component,
                         public IClickable,
                         public IShouldInitialize,
                         public IShouldDeInitialize {
public:
    void DeInitialize() override { _subscriptions.dispose(); }
    bool IsDisplaying() const { return _visual->active(); }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<EventOfferFigure>& f);

protected:
    void Display(bool isShown, int characterId);
    virtual void OnTapped() = 0;

    engine::Subscriptions _subscriptions;

private:
    engine::Ref<engine::Object> _visual, _clickGo;
    engine::Ref<CharacterEquipmentHolder> _model;
};

/// A manager, once owned. That of a stall wears a marker until he runs it: grey while his level is too low for that.
class EventOfferCharacter : public EventOfferFigure {
public:
    void Initialize() override;
    int ManagerId() const { return _managerId; }
    void EnableLevelUp();

    static void describe(engine::Fields<EventOfferCharacter>& f);

private:
    void UpdateUI();
    void OnTapped() override;
    bool WaitsToAutomate() const;

    int _managerId = 0;
    engine::Ref<engine::Object> _markerGO, _particleGo;
    std::vector<engine::Ref<engine::ColourAdjust>> _disableFilters;
};

/// Gives event currency for an ad, now and then.
class EventOfferGiveCurrencyCharacter : public EventOfferFigure, public IEventOfferGiveCurrencyUI {
public:
    void Initialize() override;
    void DeInitialize() override;
    bool CanWatchAds() const;

    void SetupEventOfferGiveCurrencyVisual() override;
    void UpdateEventOfferGiveCurrencyVisual(double remainTime) override;

    static void describe(engine::Fields<EventOfferGiveCurrencyCharacter>& f);

private:
    void UpdateUI();
    void OnTapped() override;

    engine::Ref<engine::Object> _countdownGO, _rewardGO;
    engine::Ref<engine::Text> _remainTimeText, _rewardCoinText;
};

/// The place of the worker who comes with a stall.
class EventOfferStaffSpawnPoint : public StaffPlace {
public:
    /// The worker, or none when the stall isn't built yet.
    engine::Task<engine::Ref<Staff>> Initialize();
    int StallId() const { return _stallId; }

    FIELDS_AND_BASE(EventOfferStaffSpawnPoint, StaffPlace, _stallId, _overridePrefab)

private:
    engine::Task<engine::Ref<Staff>> SpawnStaff(bool fireEvent);

    int _stallId = 1;
    std::string _overridePrefab;  ///< a worker with a model of its own; empty for the usual one
};

}  // namespace Runtime
