#pragma once
#include "app/ui/WindowLife.h"
#include "features/quests/MilestoneBar.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "gameplay/timers/features/ProgressTimers.h"

namespace Runtime {

class PlayerIntervalActivityEventOperation;

PlayerIntervalActivityEventOperation& ActivityEvents();

/// Keeps a window or button up to date with one of the two activity events, whichever clock that has.
class ActivityView : public BaseWidget, public IIntervalActivityUI, public IEventOfferUI {
public:
    struct Drawing {
        std::function<void()> anew;     ///< at once, and when an event begins or ends
        std::function<void()> changed;  ///< points, claims or premium
        std::function<void(double seconds)> time;
    };

    void Follow(bool isTycoon, Drawing drawing);
    void Stop() { engine::run(EndLife()); }
    /// The way to the next milestone, without the points that haven't landed yet.
    MilestoneStep Step(int64_t inFlight = 0) const;

    FIELDS(ActivityView)

private:
    void SetupIntervalActivityTimer() override { _drawing.anew(); }
    void UpdateIntervalActivityTimer(double time, double, bool) override { _drawing.time(time); }
    void SetupEventOfferVisual(bool, bool) override { _drawing.anew(); }
    void UpdateEventOfferVisual(double remainTime) override { _drawing.time(remainTime); }
    void UpdateEventOfferVisualWaitingNextEvent(double) override {}

    bool _isTycoon = true;
    Drawing _drawing;
};

}  // namespace Runtime
