/*
 * Counts the interval borders between a saved time and now, and switches a feature on once, saving
 * before listeners hear of it.
 */
#include "data/operations/features/FeatureRules.h"

namespace Runtime::FeatureRules {

int64_t IntervalsSince(engine::DateTime time, int64_t interval, int offset) {
    // A time late in interval 10 and a now early in interval 11 give 1, even if they are minutes
    // apart.
    return Clock().NowInInterval(interval, offset) - Clock().GetTimeInInterval(time, interval, offset);
}

int64_t IntervalsSince(engine::DateTime time, int64_t interval, engine::DateTime startPoint) {
    return Clock().NowInIntervalWithStartPoint(interval, startPoint) -
           Clock().GetTimeInIntervalWithStartPoint(time, interval, startPoint);
}

TriggerAnswer Trigger(PlayerTrackingOperation& tracking, UnlockFeatureType feature, bool& isTriggered,
                      engine::DateTime* startTime) {
    if (isTriggered || !tracking.IsReachedWorldDataForUnlock(feature)) return {isTriggered};
    isTriggered = true;
    if (startTime) *startTime = Clock().Now();
    Get<SaveLoadManager>().Save();
    Announce(TriggeredFeatureMessage{feature});
    return {true, true};
}

TriggerAnswer IntroduceOrTrigger(PlayerTrackingOperation& tracking, UnlockFeatureType feature, bool& isTriggered,
                                 engine::DateTime* startTime) {
    if (isTriggered || !tracking.IsReachedWorldDataForIntroduce(feature)) return {isTriggered};
    TriggerAnswer answer = Trigger(tracking, feature, isTriggered, startTime);
    // The introducing stage is reached at this point, so a refusal by Trigger means that the
    // feature shows but stays locked.
    answer.IsIntroducing = !answer.IsTriggered;
    return answer;
}

}  // namespace Runtime::FeatureRules
