/*
 * Pairs the timers of events, quests and the arena with the interfaces of their windows. These
 * classes add no behaviour of their own: what they do comes from FeatureTimerOf, and each
 * interface fixes what a window can be told.
 */
#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Times are seconds that are left.

class IMiniGameEventUI {
public:
    virtual ~IMiniGameEventUI() = default;
    virtual void SetupMiniGameEventVisual() = 0;
    virtual void UpdateMiniGameEventTime(double time) = 0;
    virtual void UpdateCurrentMiniGameEventToResetQuests(double time) = 0;
};

/// What the timers of all mini events have in common.
class IMiniGameEventTimer : public FeatureTimerOf<IMiniGameEventUI> {};

// The mini event timers share one interface, so a window written for it fits any of them. They
// stay separate types so that each can be told apart by type.
class BoatBreakerEventTimer : public IMiniGameEventTimer {};
class EasterEggEventTimer : public IMiniGameEventTimer {};
class SlotMachineEventTimer : public IMiniGameEventTimer {};
class SpecialOfferEventTimer : public IMiniGameEventTimer {};
class ZombieHuntEventTimer : public IMiniGameEventTimer {};
class IntervalTournamentTimer : public IMiniGameEventTimer {};

class IEventRushShopUI {
public:
    virtual ~IEventRushShopUI() = default;
    virtual void SetupUpdateEventRushShopTimer() = 0;
    virtual void UpdateEventRushShopTimer(double time) = 0;
};

class EventRushShopTimer : public FeatureTimerOf<IEventRushShopUI> {};

class IOnboardQuestTimerUI {
public:
    virtual ~IOnboardQuestTimerUI() = default;
    virtual void SetupOnboardQuestVisual() = 0;
    virtual void UpdateCurrentOnboardQuestTime(double time) = 0;
};

class OnboardQuestTimer : public FeatureTimerOf<IOnboardQuestTimerUI> {};

class IIntervalActivityUI {
public:
    virtual ~IIntervalActivityUI() = default;
    virtual void SetupIntervalActivityTimer() = 0;
    // Besides the time it carries a cooldown and whether the event is active, so one call gives a
    // window everything for either state.
    virtual void UpdateIntervalActivityTimer(double time, double cooldown, bool isEventActive) = 0;
};

class IntervalActivityTimer : public FeatureTimerOf<IIntervalActivityUI> {};

class IPVPArenaUI {
public:
    virtual ~IPVPArenaUI() = default;
    virtual void SetUpArenaVisual() = 0;
    virtual void SetUpMasterPoint() = 0;
    // The arena has three separate clocks, for master points, day and season; an update of one
    // says nothing of the others.
    virtual void UpdateMasterPointResetTimer(double time) = 0;
    virtual void UpdateArenaDailyResetTimer(double time) = 0;
    virtual void UpdateArenaSeasonResetTimer(double time) = 0;
};

class PVPArenaTimer : public FeatureTimerOf<IPVPArenaUI> {};

}  // namespace Runtime
