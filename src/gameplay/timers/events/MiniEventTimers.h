/*
 * Declares the clocks of the mini events, which share IMiniGameEventUI as their listener type. The
 * three board events differ only in the id they hand to BoardEventTimer, which finds its operation
 * by it; the offer and the hunt have flows of their own.
 */
#pragma once
#include "core/types/Events.h"
#include "gameplay/timers/events/EventTimers.h"

namespace Runtime {

// All five run from the launch on, also between seasons.

class BoardEventTimer : public IMiniGameEventTimer {
public:
    void CheckAndInitialize() override;

protected:
    // Protected, so that a board clock exists only as a derived class with a fixed id.
    explicit BoardEventTimer(EventId eventId) : _eventId(eventId) {}

private:
    void Tick() override;
    void AwaitSeason();
    void Welcome(IMiniGameEventUI& ui) override;

    EventId _eventId;
    int64_t _season = 0;  ///< that shows; 0: none
    // Looks without a season that still pass before the next load; 0 loads at the next one.
    int _untilNews = 0;
};

class BoatBreakerEventTimer : public BoardEventTimer {
public:
    BoatBreakerEventTimer() : BoardEventTimer(EventId::BoatBreaker) {}
};

class EasterEggEventTimer : public BoardEventTimer {
public:
    EasterEggEventTimer() : BoardEventTimer(EventId::EasterEgg) {}
};

class SlotMachineEventTimer : public BoardEventTimer {
public:
    SlotMachineEventTimer() : BoardEventTimer(EventId::SlotMachine) {}
};

class SpecialOfferEventTimer : public IMiniGameEventTimer {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IMiniGameEventUI& ui) override;

    // As of the last look; a difference redraws the windows.
    bool _isShow = false;
};

/// The only one that adopts the next season while the game runs.
class ZombieHuntEventTimer : public IMiniGameEventTimer {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IMiniGameEventUI& ui) override;
    void PushWaitingTime();

    int64_t _season = 0;
    bool _isShow = false, _isWaiting = false;
};

}  // namespace Runtime
