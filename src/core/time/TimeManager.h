#pragma once
#include <mutex>
#include <vector>

#include "core/time/IUpdateTime.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct TimeConstant {
    /// What records hold for a time that was never set: the fifth of January 1970, a Monday.
    static const engine::DateTime JAN1St1970;
    static constexpr float SAVE_LOAD_TIME_STEP = 0.25f;
};

/// Publishes a tick about once a second.
class TimeTickSecond : public engine::Component {
public:
    void Initialize();
    void DeInitialize() { _istarterd = false; }
    void onUpdate() override;
    FIELDS(TimeTickSecond)

private:
    static constexpr float INTERVAL = 1;
    bool _istarterd = false;
    float _currentTime = 0;
};

/// The game's one clock and its one per-frame pump. All times are UTC; indices and remaining times are whole numbers,
/// and an interval of 0 answers 0.
class TimeManager : public engine::Component {
public:
    bool HasServerTime = false;
    double ServerTimeDeltaInSeconds = 0;

    engine::DateTime Now() const;
    int64_t NowInSeconds() const;
    int64_t DayInSeconds() const { return _dayInSeconds; }
    int64_t HourInSeconds() const { return _hourInSeconds; }

    int64_t NowInDay() const { return NowInInterval(_dayInSeconds); }
    int64_t NowInInterval(int64_t interval, int offset = 0) const;
    int64_t NowInIntervalWithStartPoint(int64_t interval, engine::DateTime startPoint) const;
    int64_t GetTimeInInterval(engine::DateTime value, int64_t interval, int offset = 0) const;
    int64_t GetTimeInIntervalWithStartPoint(engine::DateTime value, int64_t interval,
                                            engine::DateTime startPoint) const;
    int64_t RemainTimeToNextInterval(int64_t interval, int offset = 0) const;
    int64_t RemainTimeToNextIntervalWithStartPoint(int64_t interval, engine::DateTime startPoint) const;
    engine::DateTime ConverToDateTime(int64_t secondsFromOriginTime) const;
    engine::DateTime GetMidnightTimeOfCurrent() const { return Now().date(); }

    void StartUpdateTime();
    // From any thread; both take effect at the start of the next frame. The pump keeps an object alive until then.
    void RegisterUpdateTime(engine::Ref<IUpdateTime> entry);
    void UnRegisterUpdateTime(engine::Ref<IUpdateTime> entry);
    const std::vector<engine::Ref<IUpdateTime>>& Registered() const { return _timeUpdates; }

    void onUpdate() override;

    FIELDS(TimeManager, _timeTickSecond)

private:
    struct TimeUpdateAction {
        bool isAdd;
        engine::Ref<IUpdateTime> entry;
    };
    void ApplyRequests();
    void TellOfJump();

    engine::Ref<TimeTickSecond> _timeTickSecond;
    engine::DateTime _lastFrame;
    bool _isStart = false;
    int64_t _dayInSeconds = 0;
    int64_t _hourInSeconds = 0;
    std::mutex _queueLock;
    std::vector<TimeUpdateAction> _actionQueue;
    std::vector<engine::Ref<IUpdateTime>> _timeUpdates;
};

}  // namespace Runtime
