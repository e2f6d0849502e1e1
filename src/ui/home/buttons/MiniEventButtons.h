#pragma once
#include "core/ids/WindowIds.h"
#include "gameplay/timers/events/EventTimers.h"
#include "ui/home/buttons/HomeButtonControl.h"

namespace Runtime {

class IPlayerMiniGameEventOperation;

/// The picture for one look of an event.
struct DataIdWithObject {
    int32_t dataId = 0;  ///< the visual id
    engine::Ref<engine::Object> content;
    FIELDS(DataIdWithObject, dataId, content)
};

/// The button of a mini event: its season's picture and time. It is grey until mini events open, and between seasons.
class HomeMiniEventControl : public HomeButtonControl, public virtual IMiniGameEventUI {
public:
    void SetupMiniGameEventVisual() override { UpdateUIVisual(); }
    void UpdateMiniGameEventTime(double time) override;
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    FIELDS_AND_BASE(HomeMiniEventControl, HomeButtonControl, _contents, _notiObject, _isNotDisable,
                    _disableWhenNotUnlock)

protected:
    using WindowOfVisual = std::string (*)(int visualId);
    HomeMiniEventControl(EventId eventId, WindowOfVisual window) : _eventId(eventId), _window(window) {}

    engine::Ref<IPlayerMiniGameEventOperation> Operation() const;
    virtual bool CheckPreviousSeasonClaimedRewards() const;
    virtual bool CheckCanShow();
    void OnClick() override;

private:
    std::string Window() const override;
    void SetUp() override;
    void UpdateUIVisual();

    EventId _eventId;
    WindowOfVisual _window;
    std::vector<DataIdWithObject> _contents;
    engine::Ref<engine::Object> _notiObject;
    bool _isNotDisable = false;          ///< it stays between seasons
    bool _disableWhenNotUnlock = false;  ///< it isn't shown before mini events open
    bool _isInitialized = false;         ///< it was seen open and running
};

class HomeBoatBreakerEventControl : public HomeMiniEventControl {
public:
    HomeBoatBreakerEventControl() : HomeMiniEventControl(EventId::BoatBreaker, ModalIds::GetBoatBreakerEvent) {}
    FIELDS_AND_BASE(HomeBoatBreakerEventControl, HomeMiniEventControl)
};

class HomeEasterEggEventControl : public HomeMiniEventControl {
public:
    HomeEasterEggEventControl() : HomeMiniEventControl(EventId::EasterEgg, ModalIds::GetEasterEggEvent) {}
    FIELDS_AND_BASE(HomeEasterEggEventControl, HomeMiniEventControl)
};

class HomeSlotMachineEventControl : public HomeMiniEventControl {
public:
    HomeSlotMachineEventControl() : HomeMiniEventControl(EventId::SlotMachine, ModalIds::GetSlotMachineEvent) {}
    FIELDS_AND_BASE(HomeSlotMachineEventControl, HomeMiniEventControl)
};

class HomeSpecialOfferEvent : public HomeMiniEventControl {
public:
    HomeSpecialOfferEvent() : HomeMiniEventControl(EventId::SpecialOffer, ModalIds::GetSpecialOfferEvent) {}
    FIELDS_AND_BASE(HomeSpecialOfferEvent, HomeMiniEventControl)

private:
    bool CheckPreviousSeasonClaimedRewards() const override { return true; }  // it has no ranks
};

/// Also waits for the stage on which the hunt's first zone opens.
class HomeZombieHuntEventControl : public HomeMiniEventControl, public IZombieHuntEventUI {
public:
    HomeZombieHuntEventControl()
        : HomeMiniEventControl(EventId::ZombieHunt, [](int) { return std::string(ModalIds::ZOMBIE_HUNT_EVENT); }) {}
    void UpdateMiniGameEventTime(double time) override;
    void UpdateZombieHuntVisualWaitingNextEvent(double remainTime) override;
    FIELDS_AND_BASE(HomeZombieHuntEventControl, HomeMiniEventControl, _tutorialObject)

private:
    bool CheckCanShow() override;
    void OnClick() override;

    engine::Ref<engine::Object> _tutorialObject;
};

/// A group of such buttons. One claim button stands in their place while an event owes last season's rewards.
class HomeMiniGameEventContainer : public engine::Component {
public:
    void Initialize();
    void Deinitialize();
    void onDestroy() override { _subscriptions.dispose(); }

    static void describe(engine::Fields<HomeMiniGameEventContainer>& f);

private:
    void CheckAndUpdateUI();
    void OnClaimButtonClicked() const;

    engine::Ref<engine::Object> _content, _rewardContent;
    engine::Ref<engine::Button> _claimButton;
    std::vector<engine::Ref<HomeMiniEventControl>> _listItemControl;
    std::vector<EventId> _eventIdsToCheck;  ///< the first that owes is claimed first
    EventId _currentCanReceiveRewardEventId = EventId::None;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
