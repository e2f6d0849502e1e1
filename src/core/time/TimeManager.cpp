/*
 * Keeps the game's time and calls the registered objects every frame. A frame first applies the
 * queued registrations, then compares the clock with the last frame's, and last calls UpdateTime
 * on each entry. Nothing runs before StartUpdateTime. TimeTickSecond is a separate component that
 * the manager starts, and starts again after a jump of the clock.
 */
#include "core/time/TimeManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/util/TimeExtensions.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/frame/FrameLoop.h"

namespace Runtime {

using engine::DateTime;

COMPONENT(TimeTickSecond);
COMPONENT(TimeManager);

// Seconds between two frames, in either direction, from which the clock counts as having jumped.
static constexpr double SECONDS_OF_A_JUMP = 1;

const DateTime TimeConstant::JAN1St1970 = DateTime::fromUnixSeconds(4 * 86400);

// Zero makes the next update publish at once instead of a second later.
void TimeTickSecond::Initialize() {
    _currentTime = 0;
    _istarterd = true;
}

// The frame that publishes takes nothing off the new interval. With frames of 0.25 s, four frames
// count down and the fifth publishes, so ticks are 1.25 s apart. A long frame still gives one
// tick, not several.
void TimeTickSecond::onUpdate() {
    if (!_istarterd) return;
    if (_currentTime <= 0) {
        _currentTime = INTERVAL;
        WorldMessenger::Publish(DataScope{}, TickSecondMessage{});
    } else {
        _currentTime -= engine::frameTime().delta;
    }
}

// Switching the server time on, or changing its delta, moves this clock too, and by a second or
// more the next frame takes it for a jump.
DateTime TimeManager::Now() const {
    const DateTime now = DateTime::utcNow();
    return HasServerTime ? now + engine::TimeSpan::fromSeconds(ServerTimeDeltaInSeconds) : now;
}

int64_t TimeManager::NowInSeconds() const { return TimeExtensions::TimeInSeconds(Now()); }

int64_t TimeManager::NowInInterval(int64_t interval, int offset) const {
    return interval == 0 ? 0 : (NowInSeconds() + offset) / interval;
}

int64_t TimeManager::NowInIntervalWithStartPoint(int64_t interval, DateTime startPoint) const {
    return GetTimeInIntervalWithStartPoint(Now(), interval, startPoint);
}

int64_t TimeManager::GetTimeInInterval(DateTime value, int64_t interval, int offset) const {
    return interval == 0 ? 0 : TimeExtensions::TimeInSeconds(value, offset) / interval;
}

int64_t TimeManager::GetTimeInIntervalWithStartPoint(DateTime value, int64_t interval, DateTime startPoint) const {
    if (interval == 0) return 0;
    return (TimeExtensions::TimeInSeconds(value) - TimeExtensions::TimeInSeconds(startPoint)) / interval;
}

// With an interval of 86400 and 90000 seconds on the clock, 3600 are used up and 82800 remain.
// Exactly on a boundary the answer is the whole interval, not 0.
int64_t TimeManager::RemainTimeToNextInterval(int64_t interval, int offset) const {
    return interval == 0 ? 0 : interval - (NowInSeconds() + offset) % interval;
}

int64_t TimeManager::RemainTimeToNextIntervalWithStartPoint(int64_t interval, DateTime startPoint) const {
    return interval == 0 ? 0 : interval - (NowInSeconds() - TimeExtensions::TimeInSeconds(startPoint)) % interval;
}

// Counts from the fifth of January: 0 gives that day and 86400 the sixth.
DateTime TimeManager::ConverToDateTime(int64_t secondsFromOriginTime) const {
    return TimeConstant::JAN1St1970 + engine::TimeSpan::fromMicroseconds(secondsFromOriginTime * 1000000);
}

// The lengths of day and hour are 0 until this call, so NowInDay answers 0 before it.
void TimeManager::StartUpdateTime() {
    _isStart = true;
    _dayInSeconds = 86400;
    _hourInSeconds = 3600;
    if (_timeTickSecond) _timeTickSecond->Initialize();
}

void TimeManager::RegisterUpdateTime(engine::Ref<IUpdateTime> entry) {
    std::lock_guard lock(_queueLock);
    _actionQueue.push_back({true, std::move(entry)});
}

void TimeManager::UnRegisterUpdateTime(engine::Ref<IUpdateTime> entry) {
    std::lock_guard lock(_queueLock);
    _actionQueue.push_back({false, std::move(entry)});
}

// The list of entries changes only here, before the loops over it, so an entry may register or
// unregister from within its own UpdateTime.
void TimeManager::ApplyRequests() {
    std::vector<TimeUpdateAction> actions;
    {
        std::lock_guard lock(_queueLock);
        if (_actionQueue.empty()) return;
        // Swapping keeps the lock short, and requests that arrive from now on wait for the next
        // frame.
        actions.swap(_actionQueue);
    }
    // Requests apply in the order they came, so an add followed by a remove leaves the object out.
    // Entries are compared by address, and adding one twice still gives it one call a frame.
    for (TimeUpdateAction& action : actions) {
        const auto same = [&](const auto& entry) { return entry.raw() == action.entry.raw(); };
        const bool known = std::any_of(_timeUpdates.begin(), _timeUpdates.end(), same);
        if (action.isAdd && !known) _timeUpdates.push_back(action.entry);
        if (!action.isAdd && known) std::erase_if(_timeUpdates, same);
    }
}

/// What looks once a second looks at once: a tap must not meet what was over long ago.
void TimeManager::TellOfJump() {
    const DateTime before = std::exchange(_lastFrame, Now());
    // The absolute value also catches a clock that was set back: an hour back gives -3600 and
    // counts as a jump.
    if (std::abs((_lastFrame - before).totalSeconds()) < SECONDS_OF_A_JUMP) return;
    if (_timeTickSecond) _timeTickSecond->Initialize();
    for (const engine::Ref<IUpdateTime>& entry : _timeUpdates) entry.raw()->OnClockJumped();
}

void TimeManager::onUpdate() {
    if (!_isStart) return;
    ApplyRequests();
    TellOfJump();
    const float delta = engine::frameTime().delta;
    for (const engine::Ref<IUpdateTime>& entry : _timeUpdates) {
        // Caught for each entry, so one that throws is logged and the others still get their call
        // in this frame.
        try {
            entry.raw()->UpdateTime(delta);
        } catch (...) {
            // typeid needs the object itself to name its real class; on the pointer it would name
            // IUpdateTime.
            const IUpdateTime& failed = *entry.raw();
            engine::log::exception(engine::typeName(typeid(failed)) + ".UpdateTime");
        }
    }
}

}  // namespace Runtime
